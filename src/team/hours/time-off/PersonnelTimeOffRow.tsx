/*
 * Draws one blocked time as a swipeable row with its title, date, hours, member and description.
 * The row changes nothing itself: a tap or a swipe calls back to the list, which holds the
 * navigation and the deletion. The date and time texts come from the shared formatters, so a
 * repeating block reads here as it does elsewhere they are used.
 */
import { CalendarOff, ChevronLeft, Pencil, Trash2 } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { Badge } from '@/ui/Badge'
import { SwipeableRow } from '@/ui/lists/SwipeableRow'
import { formatBlockedTimeDateText, formatBlockedTimeTimeText } from './blocked-time-texts'

interface PersonnelTimeOffRowProps {
  /** A member's; those of the whole business stand in nobody's list. */
  block: BlockedTime
  /**
   * Called by a tap on the row and by the left swipe action alike, so both lead to the same form.
   */
  onEdit: () => void
  /**
   * Reached by the right swipe action alone. The row expects the caller to ask for confirmation,
   * as it asks nothing itself.
   */
  onDelete: () => void
}

/**
 * The description is left out when empty. The line above it joins the parts that exist, so a block
 * without a personnelName shows just the text for all locations, with no dangling dot.
 */
export function PersonnelTimeOffRow({ block, onEdit, onDelete }: PersonnelTimeOffRowProps) {
  const { t } = useTranslation(['schedule', 'blockedTimes'])
  // Undefined for an inactive block, whose second lines then inherit the normal colour. Those rows
  // are already at 60% opacity, and a lighter ink on top of that would fade them twice.
  const quiet = block.isActive ? 'text-ink-3' : undefined
  return (
    <SwipeableRow
      itemId={block.id}
      className="rounded-none"
      onClick={onEdit}
      leftActions={[{ id: 'edit', label: t('timeOff.actions.edit'), icon: <Pencil aria-hidden />, onClick: onEdit }]}
      rightActions={[
        {
          id: 'delete',
          label: t('timeOff.actions.delete'),
          icon: <Trash2 aria-hidden />,
          variant: 'destructive',
          onClick: onDelete,
        },
      ]}
    >
      {/* A faded row keeps all its text in ink, so that it stays readable. */}
      <div
        className={joinClassNames(
          'flex cursor-pointer items-center gap-3 px-card py-3',
          !block.isActive && 'opacity-60',
        )}
      >
        <span className="flex size-10 shrink-0 items-center justify-center self-start rounded-control bg-sunken text-ink-2">
          <CalendarOff aria-hidden className="size-5" strokeWidth={1.75} />
        </span>
        <div className="min-w-0 flex-1 text-caption">
          <div className="flex items-center gap-1.5">
            <span className="truncate font-semibold text-body-2">{block.title}</span>
            <Badge variant="secondary" size="sm" className="text-ink">
              {t('blockedTimes:scope.personal')}
            </Badge>
            {!block.isActive && (
              <Badge variant="outline" size="sm" className="text-ink">
                {t('timeOff.list.inactive')}
              </Badge>
            )}
          </div>
          {/* Between the year and the hour, a dot would be read as a Persian zero. */}
          <p>
            {formatBlockedTimeDateText(block)}،{' '}
            <span className="whitespace-nowrap">{formatBlockedTimeTimeText(block)}</span>
          </p>
          <p className={joinClassNames('truncate', quiet)}>
            {[t('blockedTimes:list.allLocations'), block.personnelName].filter(Boolean).join(' · ')}
          </p>
          {block.description && (
            <p className={joinClassNames('line-clamp-2 wrap-anywhere', quiet)}>{block.description}</p>
          )}
        </div>
        <ChevronLeft aria-hidden className="size-5 shrink-0 text-icon-faint" strokeWidth={1.75} />
      </div>
    </SwipeableRow>
  )
}
