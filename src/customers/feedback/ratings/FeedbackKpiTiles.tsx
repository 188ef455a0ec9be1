/*
 * Shows the overview figures as buttons and reports the tab that belongs to the one tapped; the
 * parent decides what opening means. One query feeds all tiles, and a table ties each figure to
 * its tab and icon.
 */
import { MailX, MessageCircleReply, MessageCircleWarning, Star } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { getReadState } from '@/session/read-state'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { joinClassNames } from '@/shared/class-names'
import { Skeleton } from '@/ui/Skeleton'
import { useFeedbackOverviewQuery } from '../data/feedback.query'
import { getOverviewFigures } from './figures'

/**
 * In display order. `figure` does double duty: it picks the value from the computed figures and
 * completes the `kpi` translation key.
 */
const TILES = [
  { figure: 'averageCsat', tab: 'reviews', Icon: Star },
  { figure: 'responseRate', tab: 'unanswered', Icon: MessageCircleReply },
  { figure: 'openComplaints', tab: 'complaints', Icon: MessageCircleWarning },
  { figure: 'dispatchErrors', tab: 'dispatch', Icon: MailX },
] as const

/**
 * Derived from the table, so the tabs a tile can open and the type the hub keeps in its state
 * can't drift apart.
 */
export type FeedbackHubTab = (typeof TILES)[number]['tab']

/** Each figure opens the list behind it. */
export function FeedbackKpiTiles({ onOpen }: { onOpen: (tab: FeedbackHubTab) => void }) {
  const { t } = useTranslation('feedback')
  const overview = useFeedbackOverviewQuery(useBusinessId())
  // Only the number gives way to a skeleton; label and icon stay, and the tile can be tapped
  // before the figures arrive.
  const isLoading = getReadState([overview]) === 'loading'
  // Also called while there is no data. A figure that comes out null or undefined shows the text
  // for empty, whereas a 0 would be shown.
  const figures = getOverviewFigures(overview.data)
  // A count of 0, a null and a missing overview all give false, so the tile is coloured only when
  // complaints are known to be open.
  const hasComplaints = Boolean(overview.data?.unresolvedNegativeCount)
  return (
    <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
      {TILES.map(({ figure, tab, Icon }) => {
        const isWaiting = tab === 'complaints' && hasComplaints
        return (
          <button
            key={figure}
            type="button"
            onClick={() => onOpen(tab)}
            className="flex justify-between gap-2 rounded-card border border-line bg-surface px-card py-3 text-start transition-colors duration-120 focus-ring hover:bg-canvas active:bg-sunken"
          >
            <span className="min-w-0">
              <span
                className={joinClassNames(
                  'flex h-8 items-center font-bold text-title-2',
                  isWaiting ? 'text-waiting' : 'text-ink',
                )}
              >
                {isLoading ? <Skeleton className="h-5 w-12 rounded-small" /> : (figures[figure] ?? t('kpi.empty'))}
              </span>
              <span className="block text-caption text-ink-3">{t(`kpi.${figure}`)}</span>
            </span>
            <Icon aria-hidden strokeWidth={1.75} className="mt-1.5 size-4.5 shrink-0 text-ink-3" />
          </button>
        )
      })}
    </div>
  )
}
