import {
  endHaste,
  isRefusingTaps,
  isScreenShielded,
  isShield,
  notePress,
  type Place,
  REACH_PX,
  raiseShield,
  SHIELD_MS,
} from './press-shield'

/** So long after a press its place is watched. Whoever is impatient presses again, and so begins anew. */
const WATCH_MS = 3000
/** Whoever leafs through a list, or takes something back, presses again before she has seen what came up in its place. */
const HASTE_MS = 1200
const PAGER = '[data-slot=pagination]'
const HASTY_PLACES = `${PAGER}, [data-slot=take-back]`

const THINGS = 'a, button, input, textarea, label, [role=button], [role=switch], [role=checkbox]'
/** Wheels, charts and maps: what is in them moves under the finger by design. */
const MOVING_THINGS = '[role=listbox], [role=application], .leaflet-container'

/** A second tap in this time is half of a double tap. */
const DOUBLE_TAP_MS = 500
/**
 * What a press switches, so that the second half of a double tap would switch it back. A calendar's days are left out:
 * pressed twice, a day is a range of its own.
 */
const TOGGLES = 'label, [role=switch], [role=checkbox], [aria-expanded], [aria-pressed]:not([data-day])'

/** What a press would meet: a thing, and the words that say what it does. */
interface Ground {
  thing: Element | null
  words: string | null
}

interface Watch extends Place {
  ground: Ground
  /** What was pressed, whatever has come to lie there since. */
  pressed: Ground
  /** When it was tapped last, also in vain: a burst ends with its last tap. */
  pressedAt: number
  isInHaste: boolean
  /** It began on a grey button, which may wake before the click comes. */
  isOnGrey: boolean
  /** A click has come since the finger did: on a busy phone that of the tap before. */
  isOvertaken: boolean
  /** Where the last press lay that got through. It may have brought up the pane that refuses the next ones. */
  burstAt: Place | null
  /** Refused by that pane where the burst began, so the next tap may follow. Whoever taps elsewhere is held up no longer. */
  isInBurst: boolean
}

/** Also what takes no tap until it has settled: unseen meanwhile, it would count as new after that. */
function findTop({ x, y }: Place): Element | undefined {
  const settling = document.querySelectorAll<HTMLElement>('[data-settling]')
  for (const place of settling) place.removeAttribute('data-settling')
  const top = document.elementsFromPoint(x, y).find((element) => !isShield(element))
  for (const place of settling) place.dataset.settling = ''
  return top
}

function findGround(place: Place): Ground {
  const top = findTop(place)
  const moving = top?.closest(MOVING_THINGS)
  if (moving) return { thing: moving, words: null }
  const thing = top?.closest(THINGS) ?? null
  return { thing, words: thing && (thing.getAttribute('aria-label') ?? thing.textContent) }
}

/**
 * Whether this tap would switch back what the one before has switched. By touch only: who clicks twice with a mouse has
 * seen what it did.
 */
const isDoubleTap = ({ pointerType, timeStamp }: PointerEvent, { thing }: Ground, last: Watch): boolean =>
  pointerType === 'touch' &&
  timeStamp - last.pressedAt < DOUBLE_TAP_MS &&
  thing === last.pressed.thing &&
  thing?.matches(TOGGLES) === true

const toPlace = ({ clientX, clientY }: MouseEvent): Place => ({ x: clientX, y: clientY })

const isNear = (one: Place, other: Place) =>
  Math.abs(one.x - other.x) <= REACH_PX && Math.abs(one.y - other.y) <= REACH_PX

/**
 * What comes under a finger that has just pressed takes no press for a moment: a second tap was meant for what lay there
 * before, whether that has moved, left, turned into its opposite or led to another page. Elsewhere on the screen work
 * goes on at once.
 */
export function guardPresses(): void {
  let watch: Watch | null = null
  let isRefusing = false

  /** Shields the place if something else lies there now, or nothing: a touch finds a button that is merely close. */
  const hasChanged = (watched: Watch): boolean => {
    const before = watched.ground
    watched.ground = findGround(watched)
    const { thing, words } = watched.ground
    if (isScreenShielded() || (thing === before.thing && words === before.words)) return false
    // Where a page turns in its place, "next" is back at once, and who presses it again means it.
    if (thing?.closest(PAGER) && words === watched.pressed.words) {
      endHaste()
      return false
    }
    raiseShield({ at: watched, forMs: watched.isInHaste ? HASTE_MS : undefined })
    return true
  }
  const keepLooking = (watched: Watch, endsAt: number) => {
    requestAnimationFrame(() => {
      if (watch !== watched) return
      if (performance.now() > endsAt) {
        watch = null
        return
      }
      hasChanged(watched)
      keepLooking(watched, endsAt)
    })
  }
  const listen = <Type extends keyof WindowEventMap>(type: Type, listener: (event: WindowEventMap[Type]) => void) =>
    window.addEventListener(type, listener, { capture: true, passive: type === 'wheel' })
  const refuse = (event: Event) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  // A busy phone hands over the second tap before it has drawn what the first one did, or even before its click.
  listen('pointerdown', (event) => {
    if (!event.isPrimary) return
    notePress(event)
    const place = toPlace(event)
    isRefusing = watch !== null && isNear(watch, place) && hasChanged(watch)
    const ground = findGround(place)
    if (watch && isDoubleTap(event, ground, watch)) {
      watch = { ...watch, pressedAt: event.timeStamp }
      isRefusing = true
      refuse(event)
      return
    }
    const isShielded = isRefusingTaps()
    const burstAt = isShielded ? (watch?.burstAt ?? null) : place
    watch = {
      ...place,
      ground,
      pressed: ground,
      pressedAt: event.timeStamp,
      isInHaste: Boolean(ground.thing?.closest(HASTY_PLACES)),
      isOnGrey: ground.thing?.matches(':disabled') === true,
      isOvertaken: false,
      burstAt,
      isInBurst: isShielded && burstAt !== null && isNear(burstAt, place),
    }
    if (isRefusing) refuse(event)
    // What begins here may become a drag, so only what makes it a tap is refused.
    else isRefusing = isShielded
  })
  listen('mousedown', (event) => {
    if (isRefusingTaps() || watch?.isOnGrey || (watch?.isOvertaken && hasChanged(watch))) isRefusing = true
    if (isRefusing) refuse(event)
  })
  listen('click', (event) => {
    // Keys and programs click, too.
    if (event.detail === 0) return
    if (isRefusing || isRefusingTaps()) {
      refuse(event)
      if (watch?.isInBurst) raiseShield({ forMs: SHIELD_MS })
    } else if (watch) watch.isOvertaken = true
    isRefusing = false
  })
  /** Whoever swipes or types has seen what came up: her next press is meant. */
  const stopWatching = () => {
    watch = null
    endHaste()
  }
  listen('pointerup', (event) => {
    if (watch && isNear(watch, toPlace(event))) keepLooking(watch, performance.now() + WATCH_MS)
    else stopWatching()
  })
  for (const type of ['pointercancel', 'wheel', 'keydown'] as const) listen(type, stopWatching)
}
