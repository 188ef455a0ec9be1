/*
 * Offsets run along the row: positive when the content stands to the right of its place and uncovers the left side.
 * Speeds are in pixels per second, with the same sign.
 */

export type SwipeSide = 'left' | 'right'

export interface SwipeRelease {
  /** Where the content stands, not how far the finger went: a row may have been open when the drag began. */
  offset: number
  velocity: number
  /** The width of each side's actions, 0 without any. */
  leftWidth: number
  rightWidth: number
}

const OPEN_SPEED = 520
const CLOSE_SPEED = 280
const OPEN_SHARE = 0.45
const CLOSE_SHARE_OF_THRESHOLD = 0.55
const FULL_SWIPE_OVERSHOOT = 1.1
const FLICK_SHARE = 0.65
const FLICK_SPEED = 900
const DRAG_SHARE_OF_ROW = 0.95

/** The uncovered side, with distance and speed counted towards it. */
function readLean({ offset, velocity, leftWidth, rightWidth }: SwipeRelease) {
  return offset > 0
    ? { side: 'left' as const, width: leftWidth, distance: offset, speed: velocity }
    : { side: 'right' as const, width: rightWidth, distance: -offset, speed: -velocity }
}

/** The offset at which a released row comes to rest. */
export function resolveSwipeSettle(release: SwipeRelease, threshold: number): number {
  const { side, width, distance, speed } = readLean(release)
  // Flicked back: whoever does that wants the row shut, wherever it stood.
  if (distance === 0 || width === 0 || speed < -OPEN_SPEED) return 0
  const isOpened = distance > threshold || speed > OPEN_SPEED || distance > OPEN_SHARE * width
  const isShut = distance < CLOSE_SHARE_OF_THRESHOLD * threshold && speed < CLOSE_SPEED
  if (!isOpened && isShut) return 0
  return side === 'left' ? width : -width
}

/** Whether a release runs the first action of the uncovered side at once. */
export function shouldTriggerFullSwipe(release: SwipeRelease, rowWidth: number, rowShare: number): boolean {
  const { width, distance, speed } = readLean(release)
  if (width === 0) return false
  const reach = rowShare * (rowWidth || 4 * width)
  return (
    distance >= FULL_SWIPE_OVERSHOOT * width ||
    // On a narrow row the actions alone may reach past the share: an open row must not run one when it is touched.
    (reach > width && distance >= reach) ||
    (distance >= FLICK_SHARE * width && speed >= FLICK_SPEED)
  )
}

/** How far the content can be dragged towards a side. */
export function getSwipeDragLimit(sideWidth: number, rowWidth: number, hasFullSwipe: boolean): number {
  if (!hasFullSwipe || sideWidth === 0) return sideWidth
  return Math.max(sideWidth, rowWidth ? DRAG_SHARE_OF_ROW * rowWidth : 3 * sideWidth)
}
