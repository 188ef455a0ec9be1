/*
 * Draws a list row whose content slides sideways to uncover action buttons behind it.
 * `SwipeableRow` sorts the actions into sides and draws a plain block or button when there is
 * nothing to swipe; otherwise `SwipeBox` takes over. Drags, arrow keys, the hint and the
 * surrounding list all move the content through `slideTo`, which writes two CSS variables that the
 * content and both panels read. React state holds the side at rest and whether a drag or hint is
 * under way, while `swipe-rules` decides where a release ends.
 */
import { type KeyboardEvent, type ReactNode, useContext, useEffect, useEffectEvent, useRef, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { prefersReducedMotion } from '../device/media-query'
import { SwipeableListContext } from './SwipeableList'
import { getSwipeDragLimit, resolveSwipeSettle, type SwipeSide, shouldTriggerFullSwipe } from './swipe-rules'
import { useSwipeDrag } from './use-swipe-drag'

export interface SwipeAction {
  /**
   * Serves as the React key, so it must be unique among the actions of one side.
   */
  id: string
  label: ReactNode
  icon?: ReactNode
  onClick: () => void
  variant?: 'default' | 'neutral' | 'destructive'
  className?: string
}

interface SwipeableRowProps {
  children: ReactNode
  className?: string
  contentClassName?: string
  leftActions?: SwipeAction[]
  rightActions?: SwipeAction[]
  /** Actions at the reading direction's start and end; given, they stand in place of the left and right ones. */
  leadingActions?: SwipeAction[]
  trailingActions?: SwipeAction[]
  onClick?: () => void
  disabled?: boolean
  actionWidth?: number
  swipeThreshold?: number
  /**
   * When false, the row comes to rest open on the action's side after it has run.
   */
  closeOnAction?: boolean
  /** Names the row in its `SwipeableList`. */
  itemId?: string
  /** Nudges the row open and shut once, to show that it can be swiped. */
  previewSwipe?: boolean
  /**
   * Called for a row without `itemId` or outside a list; a named row in a list reports to the list
   * instead.
   */
  onPreviewSwipeComplete?: () => void
  /**
   * Also lets the content be dragged beyond its actions; when false, the drag ends at their width.
   */
  fullSwipeTriggersAction?: boolean
  /** Share of the row's width from which a release runs the first action. */
  fullSwipeThreshold?: number
}

type Sides = Record<SwipeSide, SwipeAction[]>

const MAX_ACTIONS = 2
const SLIDE_TIME = 180
const HINT_HOLD = 500

/**
 * Anything but an explicit `ltr` counts as right-to-left, a document without `dir` included.
 */
const isRightToLeft = () => document.documentElement.dir !== 'ltr'

function getSides({ leftActions, rightActions, leadingActions, trailingActions }: SwipeableRowProps): Sides {
  // One filled logical list is enough to set both physical ones aside; empty arrays don't count.
  const isLogical = Boolean(leadingActions?.length || trailingActions?.length)
  const [left, right] = !isLogical
    ? [leftActions, rightActions]
    : isRightToLeft()
      ? [trailingActions, leadingActions]
      : [leadingActions, trailingActions]
  // Further actions are dropped from the end, so the first one, which a full swipe runs, is kept.
  return { left: left?.slice(0, MAX_ACTIONS) ?? [], right: right?.slice(0, MAX_ACTIONS) ?? [] }
}

export function SwipeableRow(props: SwipeableRowProps) {
  const { children, className, contentClassName, onClick, disabled = false } = props
  const sides = getSides(props)
  // Crossing this branch swaps the component and drops its state: a row disabled while open comes
  // back shut.
  if (!disabled && (sides.left.length > 0 || sides.right.length > 0)) return <SwipeBox {...props} sides={sides} />
  if (!onClick) {
    return (
      <div className={joinClassNames('overflow-hidden rounded-control', className)}>
        <div className={joinClassNames('bg-surface', contentClassName)}>{children}</div>
      </div>
    )
  }
  return (
    <button
      type="button"
      disabled={disabled}
      onClick={() => onClick()}
      className={joinClassNames(
        'focus-ring block w-full rounded-control bg-surface text-start transition-colors duration-120 focus-visible:-outline-offset-2 active:bg-canvas disabled:opacity-60',
        className,
        contentClassName,
      )}
    >
      {children}
    </button>
  )
}

function SwipeBox({
  sides,
  children,
  className,
  contentClassName,
  onClick,
  actionWidth = 76,
  swipeThreshold = 40,
  closeOnAction = true,
  itemId,
  previewSwipe = false,
  onPreviewSwipeComplete,
  fullSwipeTriggersAction = true,
  fullSwipeThreshold = 0.5,
}: SwipeableRowProps & { sides: Sides }) {
  const list = useContext(SwipeableListContext)
  const rowRef = useRef<HTMLDivElement>(null)
  const contentRef = useRef<HTMLDivElement>(null)
  const [openSide, setOpenSide] = useState<SwipeSide | null>(null)
  // Anything but `none` keeps the panels visible while no side is open yet; `hint` also refuses
  // drags.
  const [motion, setMotion] = useState<'none' | 'drag' | 'hint'>('none')
  // Two actions of 76 px make 152. A side without actions has width 0, which leaves out its panel
  // and keeps it from opening.
  const widths = { left: sides.left.length * actionWidth, right: sides.right.length * actionWidth }

  // The offset changes with every move of the finger: it lives in the styles, where React need not follow it.
  function slideTo(offset: number, time = SLIDE_TIME) {
    rowRef.current?.style.setProperty('--swipe-offset', `${offset}px`)
    // Set with each offset, since a drag passes 0: with the slide time left in place, the content
    // would trail behind the finger.
    rowRef.current?.style.setProperty('--swipe-time', `${time}ms`)
  }

  function close() {
    slideTo(0)
    setOpenSide(null)
    if (itemId) list?.reportClosed(itemId)
    const { activeElement } = document
    // A shut row's buttons leave the tab order, so focus on one of them moves to the content.
    // Focus elsewhere is left alone, as when the list shuts this row.
    const isInPanel = rowRef.current?.contains(activeElement) && !contentRef.current?.contains(activeElement)
    if (isInPanel) contentRef.current?.focus({ preventScroll: true })
  }

  // Also called for the side that is already open, to bring the content back to its resting place
  // after a drag.
  function open(side: SwipeSide) {
    slideTo(side === 'left' ? widths.left : -widths.right)
    setOpenSide(side)
    if (itemId) list?.reportOpening(itemId)
  }

  // The action runs before the row moves. A full swipe may leave the content far out, and either
  // branch brings it back.
  function run(side: SwipeSide, action: SwipeAction) {
    action.onClick()
    if (closeOnAction) close()
    else open(side)
  }

  function isFullSwipe(offset: number, velocity: number) {
    const release = { offset, velocity, leftWidth: widths.left, rightWidth: widths.right }
    const rowWidth = rowRef.current?.offsetWidth ?? 0
    return fullSwipeTriggersAction && shouldTriggerFullSwipe(release, rowWidth, fullSwipeThreshold)
  }

  const drag = useSwipeDrag({
    getOffset: () => (contentRef.current && motion !== 'hint' ? readOffset(contentRef.current) : null),
    getLimits() {
      const rowWidth = rowRef.current?.offsetWidth ?? 0
      // Dragged back, an open row stops where it is shut: its other side takes a drag of its own.
      return {
        min: openSide === 'left' ? 0 : -getSwipeDragLimit(widths.right, rowWidth, fullSwipeTriggersAction),
        max: openSide === 'right' ? 0 : getSwipeDragLimit(widths.left, rowWidth, fullSwipeTriggersAction),
      }
    },
    onStart: () => setMotion('drag'),
    onMove(offset) {
      slideTo(offset, 0)
      // Arming looks at distance alone. With 76 px of actions on a 366 px row it starts at 84 px,
      // yet a flick released at 50 px and 900 px/s runs the action unarmed.
      rowRef.current?.toggleAttribute('data-armed', isFullSwipe(offset, 0))
    },
    onRelease(offset, velocity) {
      setMotion('none')
      rowRef.current?.removeAttribute('data-armed')
      // An offset of 0 falls to the right side, but triggers nothing there and settles shut.
      const side = offset > 0 ? 'left' : 'right'
      const [first] = sides[side]
      if (first && isFullSwipe(offset, velocity)) return run(side, first)
      const release = { offset, velocity, leftWidth: widths.left, rightWidth: widths.right }
      // The settled offset is either 0 or the full width of the side already chosen, so comparing
      // with 0 is enough.
      if (resolveSwipeSettle(release, swipeThreshold) === 0) close()
      else open(side)
    },
  })

  // The list keeps the callback from registration; the effect event makes it run the latest
  // `close` without registering again on each render.
  const closeFromList = useEffectEvent(close)
  // Taken out so that the effect depends on this function alone, not on the whole context value,
  // which also carries `hintedId`.
  const register = list?.register
  useEffect(() => (itemId ? register?.(itemId, () => closeFromList()) : undefined), [register, itemId])

  // Without the check for `undefined`, a row without a name would match a list whose `hintedId` is
  // undefined.
  const isHinted = previewSwipe || (itemId !== undefined && list?.hintedId === itemId)
  useSwipeHint(isHinted, {
    onStart() {
      // Prefers the side where reading starts, right in right-to-left, and takes the other one if
      // that has no actions.
      const isRightFirst = isRightToLeft() ? widths.right > 0 : widths.left === 0
      setMotion('hint')
      // Half an action shows, 38 px of 76. `openSide` stays null, so the buttons take no taps
      // meanwhile.
      slideTo(isRightFirst ? -actionWidth / 2 : actionWidth / 2)
    },
    onBack: () => slideTo(0),
    onEnd: () => setMotion('none'),
    onComplete: () => (list && itemId ? list.completeHint() : onPreviewSwipeComplete?.()),
  })

  function press() {
    // On an open row the first press only shuts it; `onClick` needs another.
    if (openSide) close()
    else onClick?.()
  }

  function onKeyDown(event: KeyboardEvent) {
    // Keys pressed in a control inside the content bubble up to here and must keep their own
    // meaning.
    if (event.target !== event.currentTarget) return
    // Arrows follow the content's movement, not the reading direction: moving right uncovers the
    // left side.
    const side = event.key === 'ArrowRight' ? 'left' : event.key === 'ArrowLeft' ? 'right' : null
    if (side) {
      // With the right side open, the first ArrowRight shuts the row and a second one opens the
      // left.
      if (openSide && openSide !== side) close()
      else if (widths[side] > 0) open(side)
    } else if (event.key === 'Enter' || event.key === ' ') {
      press()
    } else return
    // Keeps Space and the arrows from scrolling the page; keys not handled above have returned
    // already.
    event.preventDefault()
  }

  return (
    <div
      ref={rowRef}
      data-slot="swipeable-row"
      className={joinClassNames('group/swipe relative overflow-hidden rounded-control', className)}
    >
      {/* biome-ignore lint/a11y/useSemanticElements: the row's content may hold blocks and buttons, which a button can't */}
      <div
        ref={contentRef}
        role="button"
        tabIndex={0}
        aria-expanded={openSide !== null}
        {...drag}
        onClick={press}
        onKeyDown={onKeyDown}
        onDragStart={(event) => event.preventDefault()}
        className={joinClassNames(
          'focus-ring relative z-1 touch-pan-y select-none bg-surface text-start focus-visible:-outline-offset-2',
          'translate-x-(--swipe-offset) transition-[translate] duration-(--swipe-time) ease-linear',
          contentClassName,
        )}
      >
        {children}
      </div>
      {(['left', 'right'] as const).map((side) => (
        <ActionPanel
          key={side}
          side={side}
          actions={sides[side]}
          width={widths[side]}
          isVisible={openSide !== null || motion !== 'none'}
          isOpen={openSide === side}
          onRun={(action) => run(side, action)}
        />
      ))}
    </div>
  )
}

/** Where the content stands at this moment, also in the middle of a slide. */
function readOffset(content: HTMLElement): number {
  // `parseFloat` reads the horizontal part, which comes first; `none` gives NaN and so 0.
  return Number.parseFloat(getComputedStyle(content).translate) || 0
}

interface SwipeHintSteps {
  onStart: () => void
  onBack: () => void
  onEnd: () => void
  onComplete: () => void
}

function useSwipeHint(isHinted: boolean, steps: SwipeHintSteps) {
  // Set on completion, not at the start, so a hint cut short can run again.
  const hasRun = useRef(false)
  const start = useEffectEvent(steps.onStart)
  const back = useEffectEvent(steps.onBack)
  const end = useEffectEvent(steps.onEnd)
  const complete = useEffectEvent(() => {
    hasRun.current = true
    steps.onComplete()
  })
  useEffect(() => {
    if (!isHinted || hasRun.current) return
    // Nothing moves, but completion is still reported, so whoever waits for it can go on.
    if (prefersReducedMotion()) return complete()
    start()
    // The slide out takes 180 ms and the hold 500, so the way back starts at 680 ms and ends at
    // 860.
    const backTimer = setTimeout(() => back(), SLIDE_TIME + HINT_HOLD)
    const endTimer = setTimeout(
      () => {
        end()
        complete()
      },
      SLIDE_TIME + HINT_HOLD + SLIDE_TIME,
    )
    return () => {
      clearTimeout(backTimer)
      clearTimeout(endTimer)
      // Completing may withdraw the hint and bring this cleanup about. Sliding back then could
      // shift a row that has been opened since.
      if (hasRun.current) return
      back()
      end()
    }
  }, [isHinted])
}

/**
 * Without a variant, an action takes `default` on the left and `neutral` on the right.
 */
const ACTION_COLORS = { default: 'bg-accent', neutral: 'bg-ink-2', destructive: 'bg-danger-solid' }

interface ActionPanelProps {
  side: SwipeSide
  actions: SwipeAction[]
  width: number
  isVisible: boolean
  isOpen: boolean
  onRun: (action: SwipeAction) => void
}

function ActionPanel({ side, actions, width, isVisible, isOpen, onRun }: ActionPanelProps) {
  if (width === 0) return null
  // Counted positive towards this panel's side. At an offset of 120 a left panel of 76 px
  // stretches to 120; at -152 it keeps its 76.
  const uncovered = side === 'left' ? 'var(--swipe-offset, 0px)' : 'calc(-1 * var(--swipe-offset, 0px))'
  return (
    <div
      style={{ width: `max(${width}px, ${uncovered})` }}
      className={joinClassNames(
        'absolute inset-y-0 flex transition-[width,opacity] duration-(--swipe-time) ease-linear',
        // Read from the right, the first action stands beside the content on either side.
        side === 'left' ? 'left-0' : 'right-0 flex-row-reverse',
        !isVisible && 'opacity-0',
        !isOpen && 'pointer-events-none',
      )}
    >
      {actions.map((action, index) => (
        <button
          key={action.id}
          type="button"
          // Covered, it is out of reach but for a screen reader, which can't swipe the row.
          tabIndex={isOpen ? 0 : -1}
          onClick={(event) => {
            // Keeps the click from handlers on elements around the row.
            event.stopPropagation()
            onRun(action)
          }}
          className={joinClassNames(
            'focus-ring flex min-w-0 flex-1 flex-col items-center justify-center gap-1 font-semibold text-caption text-white focus-visible:-outline-offset-4 focus-visible:outline-white',
            '[&_svg]:size-5 [&_svg]:stroke-[1.75] [&_svg]:transition-[scale] [&_svg]:duration-120',
            index === 0 && 'group-data-armed/swipe:[&_svg]:scale-125',
            ACTION_COLORS[action.variant ?? (side === 'left' ? 'default' : 'neutral')],
            action.className,
          )}
        >
          {action.icon}
          <span className="max-w-full truncate px-1">{action.label}</span>
        </button>
      ))}
    </div>
  )
}
