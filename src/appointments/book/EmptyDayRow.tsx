/*
 * Shows a day without visits as a single row that can be pressed, with a short text that depends
 * on why the day is empty. The caller decides the `kind`; the row turns it into a text and, for
 * `today_empty`, into the badge and the accent.
 */
import { ChevronLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Badge } from '@/ui/Badge'
import { type EmptyDayKind, formatDayLabel } from '../visit/salon-days'

/**
 * `satisfies` makes a new `EmptyDayKind` without a text a type error, while `as const` keeps the
 * exact keys for `t`. Two kinds share one text on purpose of wording only; they remain separate
 * entries.
 */
const TEXT_KEYS = {
  holiday: 'dayStatus.closed',
  today_empty: 'todaySummary.empty',
  past_empty: 'dayStatus.noAppointments',
  empty: 'dayStatus.noAppointments',
} as const satisfies Record<EmptyDayKind, string>

interface EmptyDayRowProps {
  day: Date
  kind: EmptyDayKind
  isSelected: boolean
  onSelect: () => void
}

export function EmptyDayRow({ day, kind, isSelected, onSelect }: EmptyDayRowProps) {
  const { t } = useTranslation('appointments')
  // Taken from `kind` and not from the date, so the mark and the text cannot disagree.
  const isToday = kind === 'today_empty'
  return (
    <button
      type="button"
      onClick={onSelect}
      className={joinClassNames(
        'focus-ring flex w-full items-center justify-between gap-3 rounded-card border border-line bg-surface px-card py-2.5 text-start transition-colors duration-120 hover:bg-canvas active:bg-sunken',
        isToday && 'border-accent-edge bg-accent-glow',
        isSelected && 'ring-2 ring-accent-edge',
      )}
    >
      <span>
        <span className="flex items-center gap-2 font-semibold text-body-2 text-ink">
          {formatDayLabel(day)}
          {isToday && <Badge>{t('timeline.today')}</Badge>}
        </span>
        <span className="block text-caption text-ink-3">{t(TEXT_KEYS[kind])}</span>
      </span>
      <ChevronLeft aria-hidden strokeWidth={1.75} className="size-5 shrink-0 text-icon-faint" />
    </button>
  )
}
