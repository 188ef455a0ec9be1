/*
 * Lets a touch device reload a page's data by dragging it down from the top. Touch listeners on
 * the container turn the finger's travel into a damped distance, and letting go past the threshold
 * runs the caller's refresh. The gesture itself lives in variables of the effect, which the
 * handlers read at once; React state only mirrors it for drawing. The container has to be attached
 * by the time the effect runs.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'

const PULL_TO_REFRESH_THRESHOLD_PX = 72
const PULL_TO_REFRESH_MAX_PX = 112
const PULL_TO_REFRESH_RESISTANCE = 0.45
/**
 * While the refresh runs the page rests at 39.6 px, short of the threshold, so isArmed turns false
 * again.
 */
const REFRESHING_PX = PULL_TO_REFRESH_THRESHOLD_PX * 0.55
/** From here on the gesture is a pull, and the page no longer scrolls with it. */
const CLAIM_PX = 8

/** How far the page follows a finger that went down by so much. */
const getPullDistance = (travel: number): number =>
  Math.min(PULL_TO_REFRESH_MAX_PX, travel * PULL_TO_REFRESH_RESISTANCE)

const isPageAtTop = () => (window.scrollY || document.documentElement.scrollTop) <= 1

/**
 * Climbs from the touched element towards the root. One scrolled ancestor is enough: there a
 * downward drag has to scroll the list back first.
 */
function isInsideScrolledContainer(target: EventTarget | null): boolean {
  let element = target instanceof Element ? target : null
  while (element && element !== document.documentElement) {
    const scrolls =
      element.scrollTop > 0 &&
      element.scrollHeight > element.clientHeight + 1 &&
      /auto|scroll|overlay/.test(getComputedStyle(element).overflowY)
    if (scrolls) return true
    element = element.parentElement
  }
  return false
}

const canPullFrom = (target: EventTarget | null) => isPageAtTop() && !isInsideScrolledContainer(target)

interface PullToRefreshOptions {
  onRefresh: () => Promise<unknown>
  enabled?: boolean
}

export function usePullToRefresh({ onRefresh, enabled = true }: PullToRefreshOptions) {
  const containerRef = useRef<HTMLDivElement>(null)
  const [pullDistancePx, setPullDistancePx] = useState(0)
  const [isRefreshing, setIsRefreshing] = useState(false)
  // Calls the latest onRefresh without making it a dependency; otherwise a new callback on a
  // render would tear down the listeners in the middle of a pull.
  const runRefresh = useEffectEvent(onRefresh)

  useEffect(() => {
    const container = containerRef.current
    if (!enabled || !container) return
    let startY: number | null = null
    let distance = 0
    let refreshing = false

    const moveTo = (next: number) => {
      distance = next
      setPullDistancePx(next)
    }
    const reset = () => {
      startY = null
      moveTo(0)
    }
    // The flag is set before the wait, so touches meanwhile start nothing, and a failed refresh
    // lets the page go back as well.
    const refresh = async () => {
      refreshing = true
      setIsRefreshing(true)
      moveTo(REFRESHING_PX)
      try {
        await runRefresh()
      } finally {
        refreshing = false
        setIsRefreshing(false)
        reset()
      }
    }

    const handleStart = ({ touches, target }: TouchEvent) => {
      const [touch, ...others] = touches
      if (refreshing || !touch || others.length > 0 || !canPullFrom(target)) return
      startY = touch.clientY
      distance = 0
    }
    const handleMove = (event: TouchEvent) => {
      const [touch, ...others] = event.touches
      if (startY === null || refreshing || !touch || others.length > 0) return
      const travel = touch.clientY - startY
      // Forgets the start, too: the same touch can't resume the pull, only a new one can.
      if (travel <= 0 || !canPullFrom(event.target)) return reset()
      // A finger 100 px down moves the page 45 px; 160 px reach the threshold, and from about 249
      // px on it stays at 112.
      moveTo(getPullDistance(travel))
      if (distance > CLAIM_PX && event.cancelable) event.preventDefault()
    }
    const handleEnd = () => {
      if (startY === null || refreshing) return
      startY = null
      if (distance >= PULL_TO_REFRESH_THRESHOLD_PX) void refresh()
      else reset()
    }

    const listeners = new AbortController()
    const { signal } = listeners
    container.addEventListener('touchstart', handleStart, { passive: true, signal })
    // Not passive, since preventDefault would be ignored otherwise and the page would scroll along
    // with the pull.
    container.addEventListener('touchmove', handleMove, { passive: false, signal })
    container.addEventListener('touchend', handleEnd, { signal })
    container.addEventListener('touchcancel', handleEnd, { signal })
    return () => {
      listeners.abort()
      setPullDistancePx(0)
    }
  }, [enabled])

  return { containerRef, pullDistancePx, isRefreshing, isArmed: pullDistancePx >= PULL_TO_REFRESH_THRESHOLD_PX }
}
