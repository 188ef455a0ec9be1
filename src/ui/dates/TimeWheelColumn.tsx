import { type KeyboardEvent, type TouchEvent, useEffect, useId, useLayoutEffect, useRef, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { findRestingIndex } from './time-wheel'

/** All the wheel's measures are in px: in rem, its rows would be higher than this where the browser's font is larger. */
const ROW_HEIGHT = 44
const SETTLE_MS = 80
const PAGE_ROWS = 10

export interface TimeWheelColumnProps {
  items: number[]
  value: number
  onChange: (value: number) => void
  isItemDisabled?: (item: number) => boolean
  formatItem?: (item: number) => string
  'aria-label': string
  /** Which side the numbers lean to: two wheels side by side stand close together. */
  align?: 'start' | 'end'
}

const KEY_STEPS: Record<string, (index: number, last: number) => number> = {
  ArrowDown: (index) => index + 1,
  ArrowUp: (index) => index - 1,
  PageDown: (index) => index + PAGE_ROWS,
  PageUp: (index) => index - PAGE_ROWS,
  Home: () => 0,
  End: (_, last) => last,
}

/** A window that scrolls row by row, and what it does once a hand lets go of it. */
function useWheelScroll(items: number[], value: number, onSettle: (index: number) => void) {
  const wheel = useRef<HTMLDivElement>(null)
  const settling = useRef<number>(undefined)
  const isHeld = useRef(false)
  /**
   * The row that the wheel was sent to, until it rests there, or any, once a hand has turned it: only then does it choose.
   * Without a goal it is left alone, for a screen reader scrolls it to bring each row it reads into sight.
   */
  const goal = useRef<number | 'any'>(undefined)
  const valueIndex = items.indexOf(value)
  const [middle, setMiddle] = useState(valueIndex)

  const scrollToIndex = (index: number, behavior: ScrollBehavior) => {
    if (index < 0) return
    goal.current = index
    wheel.current?.scrollTo({ top: index * ROW_HEIGHT, behavior })
    settleSoon()
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only another row for the value moves the wheel
  useLayoutEffect(() => {
    // A wheel that already rolls towards the value is left to arrive.
    if (goal.current !== valueIndex) scrollToIndex(valueIndex, 'instant')
  }, [valueIndex])
  useEffect(() => () => window.clearTimeout(settling.current), [])

  const findMiddle = () => Math.round((wheel.current?.scrollTop ?? 0) / ROW_HEIGHT)
  const comeToRest = () => {
    // A thumb that rests on the wheel has not let go of it: settling now would pull the wheel from under it.
    if (isHeld.current || goal.current === undefined || !wheel.current) return
    if (goal.current === 'any') return onSettle(findMiddle())
    const top = goal.current * ROW_HEIGHT
    if (Math.abs(wheel.current.scrollTop - top) < 1) goal.current = undefined
    // What was left of a flick has carried it past the row that was tapped meanwhile, or a slow phone stutters.
    else wheel.current.scrollTo({ top, behavior: 'smooth' })
  }
  const settleSoon = () => {
    window.clearTimeout(settling.current)
    settling.current = window.setTimeout(comeToRest, SETTLE_MS)
  }
  const events = {
    onScroll: () => {
      setMiddle(findMiddle())
      settleSoon()
    },
    onTouchStart: () => {
      isHeld.current = true
    },
    onWheel: letGo,
    onTouchEnd: release,
    onTouchCancel: release,
  }
  function letGo() {
    goal.current = 'any'
    settleSoon()
  }
  function release(event: TouchEvent) {
    isHeld.current = event.touches.length > 0
    letGo()
  }
  return { wheel, middle, valueIndex, scrollToIndex, events }
}

export function TimeWheelColumn({
  items,
  value,
  onChange,
  isItemDisabled = () => false,
  formatItem = String,
  'aria-label': label,
  align,
}: TimeWheelColumnProps) {
  const id = useId()
  const choose = (index: number) => {
    const item = items[index]
    if (item === undefined) return
    scrollToIndex(index, 'smooth')
    if (item !== value) onChange(item)
  }
  const settle = (index: number) => {
    const resting = findRestingIndex(items.length, index, (row) => isItemDisabled(items[row] ?? 0))
    if (resting !== undefined) choose(resting)
  }
  const { wheel, middle, valueIndex, scrollToIndex, events } = useWheelScroll(items, value, settle)

  const onKeyDown = (event: KeyboardEvent) => {
    // Left to the browser, it scrolls by a page.
    if (event.key === ' ') event.preventDefault()
    const move = KEY_STEPS[event.key]
    if (!move) return
    event.preventDefault()
    const last = items.length - 1
    const target = Math.min(Math.max(move(valueIndex, last), 0), last)
    const way = target < valueIndex ? -1 : 1
    // Going up, the next free row is the one above.
    for (let index = target; index >= 0 && index <= last; index += way) {
      if (!isItemDisabled(items[index] ?? 0)) return choose(index)
    }
  }

  return (
    <div
      ref={wheel}
      role="listbox"
      aria-label={label}
      aria-activedescendant={`${id}-${value}`}
      tabIndex={0}
      {...events}
      onKeyDown={onKeyDown}
      onMouseDown={(event) => {
        // Safari scrolls what a mouse is dragged across, even where no text can be marked. The wheel still takes the keys.
        event.preventDefault()
        event.currentTarget.focus({ preventScroll: true })
      }}
      className="focus-ring relative h-[220px] select-none snap-y snap-mandatory overflow-y-auto overscroll-contain rounded-control py-[88px] [scrollbar-width:none] [&::-webkit-scrollbar]:hidden"
    >
      {items.map((item, index) => (
        // biome-ignore lint/a11y/useKeyWithClickEvents: the list box around it takes the keys
        <div
          key={item}
          id={`${id}-${item}`}
          role="option"
          tabIndex={-1}
          aria-selected={item === value}
          aria-disabled={isItemDisabled(item)}
          onClick={() => !isItemDisabled(item) && choose(index)}
          className={joinClassNames(
            'flex h-[44px] snap-center',
            align === 'end' ? 'justify-end' : align === 'start' ? 'justify-start' : 'justify-center',
          )}
        >
          <span
            className={joinClassNames(
              'flex w-28 items-center justify-center transition-colors duration-120',
              getRowLook(Math.abs(index - middle), isItemDisabled(item)),
            )}
          >
            {formatItem(item)}
          </span>
        </div>
      ))}
    </div>
  )
}

function getRowLook(distance: number, disabled: boolean): string {
  const size = distance === 0 ? 'text-title-2 font-bold' : distance === 1 ? 'text-title-3' : 'text-body-2'
  return joinClassNames(size, disabled ? 'text-icon-faint' : distance === 0 ? 'text-ink' : 'text-ink-3')
}
