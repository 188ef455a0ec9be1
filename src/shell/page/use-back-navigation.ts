import { useEffect, useEffectEvent, useRef } from 'react'
import {
  type BlockerFunction,
  createPath,
  type Location,
  matchPath,
  type Path,
  parsePath,
  useBlocker,
  useLocation,
  useNavigate,
} from 'react-router'
import { isRecord } from '@/shared/record'
import { useNavigationLeaveGuard } from '@/ui/navigation-leave-guard'
import { notePlace } from '@/ui/screens/ScrollToTop'
import { closeTopLayer, isLayerOpen, useIsLayerOpen } from '@/ui/sheets/overlay-layers'
import { SETTINGS_PATHS } from '../places/settings-paths'
import { useRouteMeta } from './route-meta'
import { useIsWideScreen } from './use-is-wide-screen'
import { isMenuEntry } from './use-menu-drawer'

/**
 * What the browser's history entry keeps: the router's key, the place in the row of entries, and the pages that lie
 * behind, which a reload would forget. Whoever types a "#" behind the address makes an entry without a place.
 */
function readHistoryEntry(newIndex = 0) {
  const state: unknown = window.history.state
  const entry = isRecord(state) ? state : {}
  const pagesBehind: Place[] = Array.isArray(entry.pagesBehind) ? entry.pagesBehind : []
  return { key: entry.key ?? 'default', index: typeof entry.idx === 'number' ? entry.idx : newIndex, pagesBehind }
}

/** A page in the history. */
interface Place extends Path {
  /** As the router counts: from 0 for the page that the app was opened with. */
  index: number
  isMenu: boolean
}

/**
 * Puts a page behind the open one, which the router doesn't hear of: to it nothing has moved. Drawn anew, the open page
 * could lose the next tap.
 */
function putPageBehind(target: string, index: number): Place {
  const { state } = window.history
  const { href } = window.location
  window.history.replaceState({ idx: index, key: `behind${index}` }, '', target)
  const { pathname, search, hash } = window.location
  window.history.pushState(state, '', href)
  return { pathname, search, hash, index, isMenu: false }
}

/**
 * Where a page has to be asked before it is left, the router undoes the phone's step back, which needs a moment. Whatever
 * navigates before that is done would be undone with it.
 */
function whenRestored(location: Location, action: () => void) {
  if (readHistoryEntry().key === location.key) action()
  else window.addEventListener('popstate', action, { once: true })
}

/** A target without a query is content with any: a list comes back with the filters that it was left with. */
function isAtTarget(location: Path, target: string): boolean {
  const { pathname, search } = parsePath(target)
  return location.pathname === pathname && (!search || location.search === search)
}

/**
 * Whether the page asked for is the one that is open: its own tab was pressed, or a second tap came before the first
 * was drawn. Two places in the history would make the phone's back seem to do nothing. With a state, the page is to
 * start anew.
 */
const isOpenAlready = (current: Path, next: Location): boolean =>
  !next.state && createPath(next) === createPath(current)

type Navigation = Parameters<BlockerFunction>[0]

/** Why a navigation is held back: what has to happen first, or in its place. */
type Obstacle = 'isOpen' | 'layer' | 'unsaved' | 'liesBehind' | 'onWayBack' | 'parentFirst'

/** Wires the header's button and the phone's own back to the page's parent, and asks before unsaved work is left. */
export function useBackNavigation() {
  const { back, openedFrom = [] } = useRouteMeta()
  const isWide = useIsWideScreen()
  const navigate = useNavigate()
  const location = useLocation()
  // The pages in the history up to the open one.
  const trail = useRef<Place[]>([])
  // By the header's arrow, whose second press would leave the parent, too.
  const isLeaving = useRef(false)
  const isSheetOpen = useIsLayerOpen()
  const parentOrSelf = back === SETTINGS_PATHS.root ? '/dashboard' : (back ?? createPath(location))
  useEffect(() => {
    isLeaving.current = false
    const last = trail.current.at(-1)
    const { key, index, pagesBehind } = readHistoryEntry(last && last.index + 1)
    if (key !== location.key) return
    const isKnown = last && last.index >= index - 1
    const pages = (isKnown ? trail.current : pagesBehind).filter((page) => page.index < index)
    // With nothing behind it, the phone's back would leave the app in place of closing the sheet. One that was left with
    // its page is gone by now.
    if (isSheetOpen && isLayerOpen() && index <= 0 && !pages.length) pages.push(putPageBehind(parentOrSelf, index - 1))
    window.history.replaceState({ ...window.history.state, idx: index, pagesBehind: pages }, '')
    const { pathname, search, hash, state } = location
    trail.current = [...pages, { pathname, search, hash, index, isMenu: isMenuEntry(state) }]
  }, [location, isSheetOpen, parentOrSelf])

  const getPlaceBehind = () => {
    const place = trail.current.at(-2)
    return place?.isMenu ? undefined : place
  }
  /** The page that this one was opened from, where the route names it, else the declared parent. */
  const findParent = () => {
    const behind = getPlaceBehind()
    return behind && openedFrom.some((page) => matchPath(page, behind.pathname)) ? createPath(behind) : back
  }

  const findObstacle = ({ currentLocation, nextLocation, historyAction }: Navigation): Obstacle | null => {
    // What was held back to become a step back is that step now. Pressed twice, it is still one.
    if (obstacle.current === 'onWayBack') return historyAction === 'POP' ? null : 'onWayBack'
    if (historyAction === 'PUSH' && isOpenAlready(currentLocation, nextLocation)) return 'isOpen'
    const isSystemBack = historyAction === 'POP' && readHistoryEntry().index < (trail.current.at(-1)?.index ?? 0)
    // The menu is closed by the way back itself.
    if (isSystemBack && isLayerOpen() && !isMenuEntry(currentLocation.state)) return 'layer'
    if (nextLocation.pathname === currentLocation.pathname) return null
    if (useNavigationLeaveGuard.getState().active) return 'unsaved'
    const parent = findParent()
    if (historyAction !== 'POP') {
      // A saved form gives way to the list that it was opened from, and every page to its parent. There twice, they would
      // make the way back go round in a circle.
      const givesWay = historyAction === 'REPLACE' || (parent && isAtTarget(nextLocation, parent))
      const behind = givesWay && !nextLocation.state && getPlaceBehind()
      const isThere = behind && isAtTarget(behind, createPath(nextLocation))
      // A "#" asks for a part of the page.
      return isThere && behind.hash === nextLocation.hash ? 'liesBehind' : null
    }
    if (!isSystemBack || isWide || parent === undefined || parent === SETTINGS_PATHS.root) return null
    return isAtTarget(nextLocation, parent) ? null : 'parentFirst'
  }
  const obstacle = useRef<Obstacle | null>(null)
  const blocker = useBlocker((navigation) => {
    notePlace(navigation.currentLocation.key)
    obstacle.current = findObstacle(navigation)
    return obstacle.current !== null
  })

  const askBeforeLeaving = (proceed: () => void, reset: () => void) => {
    isLeaving.current = false
    const { active, pending, setPending } = useNavigationLeaveGuard.getState()
    // Saved in the meantime.
    if (!active) return proceed()
    const stay = () => {
      reset()
      // The menu that led away has no more to do.
      if (isMenuEntry(location.state)) navigate(-1)
    }
    if (!pending) setPending({ proceed, reset: stay })
  }
  const handleBlocked = useEffectEvent(() => {
    if (blocker.state !== 'blocked') return
    if (obstacle.current === 'unsaved') return askBeforeLeaving(blocker.proceed, blocker.reset)
    blocker.reset()
    if (obstacle.current === 'liesBehind') {
      obstacle.current = 'onWayBack'
      navigate(-1)
    } else if (obstacle.current === 'layer') {
      isLeaving.current = false
      // Closing may lead elsewhere.
      whenRestored(location, () => closeTopLayer())
    } else if (obstacle.current === 'parentFirst') whenRestored(location, goBack)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each blocked navigation is answered once
  useEffect(() => handleBlocked(), [blocker])

  const goBack = () => {
    const parent = findParent()
    if (!parent || isLeaving.current) return
    isLeaving.current = true
    const leadsToMenu = parent === SETTINGS_PATHS.root
    // Back to the parent's own place in the history. A second one on top would lead, by its own way back, to the pages
    // in between. What the menu leads to goes back to where the menu was opened.
    const pages = trail.current.slice(0, -1)
    const index = pages.findLastIndex((page) =>
      leadsToMenu ? page.pathname !== location.pathname : !page.isMenu && isAtTarget(page, parent),
    )
    if (index > -1) navigate(index - pages.length)
    else navigate(parentOrSelf, { replace: true })
  }
  // On a wide screen the menu, which is the settings' root, stands beside the page anyway.
  return { back: isWide && back === SETTINGS_PATHS.root ? undefined : back, goBack }
}
