/*
 * Shows the chosen week and moves it by arrow, swipe, picker or the shortcut to the current week.
 * The week itself is the caller's, so a move is only a call of onChange and shows once a new
 * weekStart comes back. Arrows, swipes and the picker pass through moveTo, which refuses past
 * weeks; the shortcut goes straight to onChange.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type TouchEvent, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { LateSheet } from '@/shell/page/LateSheet'
import { Button } from '@/ui/Button'
import { toast } from '@/ui/toasts/toast'
import { addDays, getCurrentWeekStart, isAfterCurrentWeek, isBeforeCurrentWeek } from '../visit/salon-days'
import { formatWeekLabel } from './week-label'

/**
 * Declared outside the component, so LateSheet gets the same function at each drawing. The import
 * starts only when it is called.
 */
const loadPicker = () => import('./WeekPicker')

/**
 * The least sideways travel in CSS pixels: 48 counts, 47 doesn't.
 */
const SWIPE_PX = 48

interface WeekSelectorProps {
  weekStart: Date
  onChange: (weekStart: Date) => void
}

/** Steps, swipes or jumps from week to week; what has passed stands in the history. */
export function WeekSelector({ weekStart, onChange }: WeekSelectorProps) {
  const { t } = useTranslation('appointments')
  const [isPickerOpen, setIsPickerOpen] = useState(false)
  const isLater = isAfterCurrentWeek(weekStart)
  // The picker gets this too, as its onMove, so a week that comes from the sheet meets the same
  // test. A refused week leaves the selection as it is and shows a toast.
  const moveTo = (target: Date) => {
    if (isBeforeCurrentWeek(target)) toast.error(t('weekSelector.pastWeekBlocked'))
    else onChange(target)
  }
  const goToPrevious = () => moveTo(addDays(weekStart, -7))
  const goToNext = () => moveTo(addDays(weekStart, 7))
  // To the right is back, as the chevrons point. Without isLater, a swipe back from the current
  // week would raise the error toast, while the arrow for the same move is merely disabled.
  const swipe = useSwipe({ onRight: () => isLater && goToPrevious(), onLeft: goToNext })

  return (
    <>
      <div {...swipe} className="flex touch-pan-y flex-col items-center px-1.5">
        <div className="flex w-full items-center justify-between">
          <Button
            variant="ghost"
            icon
            disabled={!isLater}
            aria-label={t('weekSelector.previousWeek')}
            onClick={goToPrevious}
            className="text-ink-2 not-aria-busy:disabled:text-icon-faint"
          >
            <ChevronRight aria-hidden />
          </Button>
          <Button
            variant="ghost"
            aria-label={t('weekSelector.openPicker')}
            aria-haspopup="dialog"
            onClick={() => setIsPickerOpen(true)}
            className="min-w-0 shrink whitespace-normal px-3 text-body-2 text-ink leading-5 max-[360px]:px-0 max-[360px]:text-caption"
          >
            {formatWeekLabel(weekStart)}
          </Button>
          <Button
            variant="ghost"
            icon
            aria-label={t('weekSelector.nextWeek')}
            onClick={goToNext}
            className="text-ink-2"
          >
            <ChevronLeft aria-hidden />
          </Button>
        </div>
        {isLater && (
          <Button variant="ghost" size="xs" onClick={() => onChange(getCurrentWeekStart())}>
            {t('weekSelector.todayShortcut')}
          </Button>
        )}
      </div>
      {/* Not among the above: a finger that moves in the sheet must not turn the weeks. */}
      <LateSheet load={loadPicker} open={isPickerOpen} onOpenChange={setIsPickerOpen}>
        {({ WeekPicker }, sheet) => (
          <WeekPicker {...sheet} weekStart={weekStart} isEarliest={!isLater} onMove={moveTo} />
        )}
      </LateSheet>
    </>
  )
}

/** A finger that scrolls the page drifts sideways too: only a stroke that is mostly level counts. */
function useSwipe({ onLeft, onRight }: { onLeft: () => void; onRight: () => void }) {
  // A ref, because noting where the finger came down needs no new drawing.
  const start = useRef<{ x: number; y: number } | null>(null)
  return {
    onTouchStart: ({ touches }: TouchEvent) => {
      const touch = touches[0]
      start.current = touch ? { x: touch.clientX, y: touch.clientY } : null
    },
    onTouchEnd: ({ changedTouches }: TouchEvent) => {
      // The lifted finger is no longer in touches when the touch ends, only in changedTouches.
      const touch = changedTouches[0]
      if (!touch || !start.current) return
      const [x, y] = [touch.clientX - start.current.x, touch.clientY - start.current.y]
      // From (200, 300) to (140, 320) is x = -60, y = 20: far and level enough, so onLeft runs. To
      // (140, 380) is y = 80, steeper than it is wide, and is dropped. An exact diagonal still
      // counts.
      if (Math.abs(x) < SWIPE_PX || Math.abs(x) < Math.abs(y)) return
      if (x > 0) onRight()
      else onLeft()
    },
  }
}
