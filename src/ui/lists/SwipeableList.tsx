/*
 * Coordinates the rows of a list that can be swiped open, so that opening one closes another, and
 * shows a one-time hint on the first row. Rows reach the controller through the context: they
 * register a way to close themselves and report when they open or close. Which row is open is kept
 * in refs, so swiping doesn't render the list again; only the hint goes through state. The hint
 * waits for a first row and for the list to be in view, and ends when `completeHint` is called.
 */
import { createContext, type ReactNode, type RefObject, useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import { prefersReducedMotion } from '../device/media-query'

/**
 * Anything but a stored `true` counts as not seen.
 */
export function getHintSeen(hintId: string): boolean {
  return jsonLocalStorage.get(STORAGE_KEYS.swipeHintSeenPrefix + hintId) === true
}

export function setHintSeen(hintId: string) {
  jsonLocalStorage.set(STORAGE_KEYS.swipeHintSeenPrefix + hintId, true)
}

export interface SwipeableListController {
  /** A row with actions takes part until the returned function is called. */
  register: (id: string, close: () => void) => () => void
  /**
   * Must be called as a row opens, since this is what closes the one open before.
   */
  reportOpening: (id: string) => void
  reportClosed: (id: string) => void
  closeAll: () => void
  isAnyOpen: () => boolean
  /** The row that shall show that it can be swiped. */
  hintedId: string | null
  /**
   * Stores the hint as seen and takes the name back; until then `hintedId` stays set.
   */
  completeHint: () => void
}

export const SwipeableListContext = createContext<SwipeableListController | null>(null)

interface HintOptions {
  hintId?: string
  enableHint?: boolean
}

/** One row is open at a time, and none after a press elsewhere, Escape or scrolling. */
function useSwipeableListController(
  listRef: RefObject<HTMLElement | null>,
  hint: HintOptions,
): SwipeableListController {
  // Ids must differ within a list, or one row would replace the other's closer. The map keeps the
  // order of registration, which decides who is next as first row.
  const closers = useRef(new Map<string, () => void>())
  const openId = useRef<string | null>(null)
  const [firstId, setFirstId] = useState<string | null>(null)
  const { hintedId, completeHint } = useListHint(listRef, firstId, hint)

  const rows = useMemo(() => {
    const closeAll = () => {
      if (openId.current !== null) closers.current.get(openId.current)?.()
    }
    return {
      register(id: string, close: () => void) {
        closers.current.set(id, close)
        setFirstId((first) => first ?? id)
        return () => {
          closers.current.delete(id)
          if (openId.current === id) openId.current = null
          // The row must be out of the map by now, or it could be chosen as its own successor.
          setFirstId((first) => (first === id ? (closers.current.keys().next().value ?? null) : first))
        }
      },
      reportOpening(id: string) {
        // With a open and b opening, a is told to close and b is noted.
        if (openId.current !== id) closeAll()
        openId.current = id
      },
      reportClosed(id: string) {
        // A late report from a must not wipe out b, which may be open by then.
        if (openId.current === id) openId.current = null
      },
      closeAll,
      isAnyOpen: () => openId.current !== null,
    }
  }, [])

  useEffect(() => {
    const onPress = (event: Event) => {
      // Presses within the list are left to the rows.
      if (!(event.target instanceof Node && listRef.current?.contains(event.target))) rows.closeAll()
    }
    const onKey = (event: KeyboardEvent) => {
      if (event.key === 'Escape') rows.closeAll()
    }
    // Scrolling does not bubble, but on its way down it passes here, whichever scroller around the list it is.
    const onScroll = (event: Event) => {
      // Only a scroller that holds the list, or the list itself, counts; scrolling elsewhere, or
      // inside a row, closes nothing.
      if (event.target instanceof Node && event.target.contains(listRef.current)) rows.closeAll()
    }
    const options = { capture: true, passive: true }
    document.addEventListener('pointerdown', onPress, options)
    document.addEventListener('keydown', onKey, options)
    document.addEventListener('scroll', onScroll, options)
    return () => {
      document.removeEventListener('pointerdown', onPress, options)
      document.removeEventListener('keydown', onKey, options)
      document.removeEventListener('scroll', onScroll, options)
    }
  }, [rows, listRef])

  // Changes identity only with the hint, so the rows reading the context aren't drawn again when
  // one opens.
  return useMemo(() => ({ ...rows, hintedId, completeHint }), [rows, hintedId, completeHint])
}

const HINT_DELAY = 400
const HINT_VISIBLE_SHARE = 0.15

/** Names the first row once, when the list has come into view on a device that has not seen the hint. */
function useListHint(
  listRef: RefObject<HTMLElement | null>,
  firstId: string | null,
  { hintId, enableHint = false }: HintOptions,
) {
  // Without a `hintId` there is nowhere to remember it, so the hint counts as seen.
  const [isSeen, setSeen] = useState(() => !hintId || getHintSeen(hintId))
  // Never returns to false: one sight of the list is enough, and the observer is then dropped.
  const [isVisible, setVisible] = useState(false)
  const [hintedId, setHintedId] = useState<string | null>(null)
  const isPending = enableHint && !isSeen

  const completeHint = useCallback(() => {
    if (hintId) setHintSeen(hintId)
    setSeen(true)
    setHintedId(null)
  }, [hintId])

  useEffect(() => {
    const list = listRef.current
    if (!isPending || isVisible || !list) return
    const observer = new IntersectionObserver(
      ([entry]) => {
        // The observer also calls back right after it starts, so the share is checked: a list
        // 400px tall must show 60px.
        if (entry && entry.intersectionRatio >= HINT_VISIBLE_SHARE) setVisible(true)
      },
      { threshold: HINT_VISIBLE_SHARE },
    )
    observer.observe(list)
    return () => observer.disconnect()
  }, [isPending, isVisible, listRef])

  useEffect(() => {
    if (!isPending || !isVisible || firstId === null) return
    // With reduced motion the hint is marked as seen without being shown.
    if (prefersReducedMotion()) return completeHint()
    const timer = setTimeout(() => setHintedId(firstId), HINT_DELAY)
    // If the first row changes within the 400 ms, the wait starts over for the new one.
    return () => clearTimeout(timer)
  }, [isPending, isVisible, firstId, completeHint])

  return { hintedId, completeHint }
}

interface SwipeableListProps extends HintOptions {
  children: ReactNode
  className?: string
}

export function SwipeableList({ children, className, hintId, enableHint }: SwipeableListProps) {
  const listRef = useRef<HTMLDivElement>(null)
  const controller = useSwipeableListController(listRef, { hintId, enableHint })
  return (
    <div ref={listRef} className={className}>
      <SwipeableListContext value={controller}>{children}</SwipeableListContext>
    </div>
  )
}
