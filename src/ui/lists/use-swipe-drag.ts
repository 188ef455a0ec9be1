import { type MouseEvent, type PointerEvent, useRef } from 'react'

const DIRECTION_LOCK = 4
const VELOCITY_WINDOW = 100

interface Drag {
  startX: number
  startY: number
  startOffset: number
  offset: number
  isSideways: boolean
  /** The latest positions of the finger, from which its speed is read. */
  trail: { x: number; time: number }[]
}

interface SwipeDragOptions {
  /** Where the content stands when the finger comes down; null refuses the drag. */
  getOffset: () => number | null
  getLimits: () => { min: number; max: number }
  onStart: () => void
  onMove: (offset: number) => void
  onRelease: (offset: number, velocity: number) => void
}

/** A sideways drag by finger, pen or mouse. The browser keeps the vertical ones for scrolling (`touch-action: pan-y`). */
export function useSwipeDrag({ getOffset, getLimits, onStart, onMove, onRelease }: SwipeDragOptions) {
  const drag = useRef<Drag | null>(null)
  const hasDragged = useRef(false)

  function release(event: PointerEvent, isCancelled: boolean) {
    const { current } = drag
    drag.current = null
    if (current?.isSideways) onRelease(current.offset, isCancelled ? 0 : readVelocity(current, event))
  }

  return {
    onPointerDown(event: PointerEvent) {
      hasDragged.current = false
      const offset = event.isPrimary && event.button === 0 ? getOffset() : null
      if (offset === null) return
      drag.current = {
        startX: event.clientX,
        startY: event.clientY,
        startOffset: offset,
        offset,
        isSideways: false,
        trail: [],
      }
    },
    onPointerMove(event: PointerEvent) {
      const { current } = drag
      if (!current || !event.isPrimary) return
      const movedX = event.clientX - current.startX
      const movedY = event.clientY - current.startY
      if (!current.isSideways) {
        if (Math.max(Math.abs(movedX), Math.abs(movedY)) < DIRECTION_LOCK) return
        // A mouse that left the row before it moved this far may have been released elsewhere.
        if (Math.abs(movedY) > Math.abs(movedX) || event.buttons === 0) {
          drag.current = null
          return
        }
        current.isSideways = true
        hasDragged.current = true
        event.currentTarget.setPointerCapture(event.pointerId)
        onStart()
      }
      const { min, max } = getLimits()
      current.offset = Math.min(max, Math.max(min, current.startOffset + movedX))
      current.trail = [...keepRecent(current.trail, event.timeStamp), { x: event.clientX, time: event.timeStamp }]
      onMove(current.offset)
    },
    onPointerUp: (event: PointerEvent) => release(event, false),
    onPointerCancel: (event: PointerEvent) => release(event, true),
    /** A mouse ends its drag with a click, which nobody meant. Keys click as well, without a count of presses. */
    onClickCapture(event: MouseEvent) {
      if (!hasDragged.current || event.detail === 0) return
      hasDragged.current = false
      event.stopPropagation()
      event.preventDefault()
    },
  }
}

function keepRecent(trail: Drag['trail'], now: number) {
  return trail.filter(({ time }) => now - time <= VELOCITY_WINDOW)
}

/** Pixels per second over the last moments; a finger that rested before it left has no speed. */
function readVelocity({ trail }: Drag, event: PointerEvent): number {
  const [first] = keepRecent(trail, event.timeStamp)
  const elapsed = first ? event.timeStamp - first.time : 0
  return first && elapsed > 0 ? ((event.clientX - first.x) / elapsed) * 1000 : 0
}
