/*
 * Picks the tour that suits the page and leads the user through it, while rendering nothing
 * itself. The choice comes from the address, permissions, signals and stored tour records; one
 * effect then searches for the step's anchor and hands it to the highlighter. The popover's
 * buttons write to the records, and that write renders the runner again with the next step, so
 * progress lives in the records and outlasts a change of page. A second effect closes the
 * highlighter and gives up the stage when the scene ends.
 */
import '@/texts/tours'
import { use, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useWorkspaceStore } from '@/session/workspace.store'
import { toPersianDigits } from '@/shared/digits'
import { i18n } from '@/texts'
import { PageHeldContext, useIsLayerOpen } from '@/ui/sheets/overlay-layers'
import { useVersionNews } from '../changelog/seen-version'
import { useTourStage } from '../page/tour-stage'
import type { TourAnchor } from '../places/tour-anchors'
import { findVisibleAnchor, searchAnchor } from './find-anchor'
import type { Highlight, Highlighter } from './highlighter'
import type { TourStep } from './tour-catalogue'
import { type ActiveTour, findShowableStep, getPassedIntroPath, pickActiveTour, type TourMemory } from './tour-choice'
import { countTourWrites, getTourRecord, setTourRecord, subscribeTourRecords } from './tour-record'
import { getTourSignals, subscribeTourSignals } from './tour-signals'

/**
 * Routes are compared by equality, so '/tickets/' has to become '/tickets'. The lookbehind wants a
 * character before the slashes, which leaves a plain '/' as it is.
 */
const withoutClosingSlash = (path: string) => path.replace(/(?<=.)\/+$/, '')

/** The tour that the page should show now; the same object until it says something new. */
function useActiveTour(pathname: string, memory: Omit<TourMemory, 'getRecord'>): ActiveTour | null {
  const { search } = useLocation()
  const { permissions, hasPermission } = usePermissions()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const signals = useSyncExternalStore(subscribeTourSignals, getTourSignals)
  // The count itself isn't used: its change renders the hook again, and getRecord below then reads
  // the records afresh.
  useSyncExternalStore(subscribeTourRecords, countTourWrites)
  // Without a business, or while the list of permissions is empty, no tour is chosen.
  const active =
    businessId && permissions.length > 0
      ? pickActiveTour(
          { businessId, pathname, search, hasPermission, signals },
          { getRecord: (tourId) => getTourRecord(businessId, tourId), ...memory },
        )
      : null
  const [kept, setKept] = useState(active)
  // The choice is built anew on each render. Handing back the kept object while the content is
  // equal stops the runner's effect from starting its search over; the same comparison ends the
  // extra render that setKept brings.
  if (JSON.stringify(kept) === JSON.stringify(active)) return kept
  setKept(active)
  return active
}

/** Which intro page the user has gone past the first step of; forgotten as soon as the page is left. */
function usePassedIntro(pathname: string) {
  const [passedIntroPath, setPassedIntroPath] = useState<string | null>(null)
  const [lastPathname, setLastPathname] = useState(pathname)
  // Reset while rendering and not in an effect, so that no tour is shown on the new page by the
  // old page's memory.
  if (lastPathname !== pathname) {
    setLastPathname(pathname)
    // A path that already names the new page stays, so one set just ahead of the navigation isn't
    // lost.
    if (passedIntroPath !== pathname) setPassedIntroPath(null)
  }
  return [passedIntroPath, setPassedIntroPath] as const
}

/**
 * Called once an anchor is found, so driver.js isn't loaded for a page that has no step to show.
 */
const loadHighlighter = () => import('./highlighter')
const isVisible = (anchor: TourAnchor) => findVisibleAnchor(anchor) !== undefined

/** Shows the tours of the page that it stands beside, one at a time. */
export function TourRunner({ hasTyped }: { hasTyped: boolean }) {
  const navigate = useNavigate()
  const pathname = withoutClosingSlash(useLocation().pathname)
  const [passedIntroPath, setPassedIntroPath] = usePassedIntro(pathname)
  const active = useActiveTour(pathname, { passedIntroPath, hasTyped })
  const isPageHeld = use(PageHeldContext)
  const isLayerOpen = useIsLayerOpen()
  const areNewsTold = useVersionNews((news) => news.isTold)
  // While news is untold, the page is held or a layer is open, the tour leaves the stage. Its
  // record stays as it was, so the tour can return at the same step.
  const onStage = areNewsTold && !isPageHeld && !isLayerOpen ? active : null
  // Remembers the direction of the last move, so that a missing step is passed the same way.
  const wentBack = useRef(false)
  const highlighter = useRef<Highlighter>(null)

  const moveTo = (tour: ActiveTour, index: number | null) => {
    const { businessId, tourId, steps } = tour
    const step = index === null ? undefined : steps[index]
    // No index, or one without a step, means that the tour has run out and is complete.
    if (!step) return setTourRecord(businessId, tourId, 'completed', null)
    setPassedIntroPath(getPassedIntroPath(tour, step, pathname))
    // Recorded before navigating, so that the tour can be taken up at this step on the page that
    // opens.
    setTourRecord(businessId, tourId, 'in_progress', step.id)
    if (step.route !== pathname) navigate(step.route)
  }

  /** A begun tour never waits for something that isn't there: it would hold back all others. */
  const passMissingStep = useEffectEvent((tour: ActiveTour) => {
    // Going back turns forwards when nothing showable lies behind. The flag is then cleared, or
    // the next missing step would be searched for backwards again.
    const back = wentBack.current ? findShowableStep(tour, 'backwards', pathname, isVisible) : null
    const next = back ?? findShowableStep(tour, 'forwards', pathname, isVisible)
    wentBack.current = back !== null
    const hasBegun = getTourRecord(tour.businessId, tour.tourId).status === 'in_progress'
    const isHere = next !== null && tour.steps[next]?.route === pathname
    // Nobody is led to another page by a tour that they have not seen yet.
    if (hasBegun || isHere) moveTo(tour, next)
  })

  // As an effect event it reads the current pathname without making the effect below depend on it.
  const startStep = useEffectEvent((tour: ActiveTour, step: TourStep, element: Element): Highlight => {
    const { businessId, tourId, steps, index } = tour
    const find = (direction: 'forwards' | 'backwards') => findShowableStep(tour, direction, pathname, isVisible)
    const move = (direction: 'forwards' | 'backwards') => {
      wentBack.current = direction === 'backwards'
      moveTo(tour, find(direction))
    }
    // A tour counts as begun only here, when its step is about to be shown. An unchanged record
    // isn't written again, since each write renders the runner anew.
    const record = getTourRecord(businessId, tourId)
    if (record.status !== 'in_progress' || record.stepId !== step.id) {
      setTourRecord(businessId, tourId, 'in_progress', step.id)
    }
    // The index counts from zero, so index 1 of 4 steps is told as 2 of 4.
    return {
      element,
      side: step.side,
      align: step.align,
      allowInteraction: step.allowInteraction,
      title: i18n.t(`tours:${step.titleKey}`),
      description: i18n.t(`tours:${step.descriptionKey}`),
      progress: i18n.t('tours:progress', {
        current: toPersianDigits(index + 1),
        total: toPersianDigits(steps.length),
      }),
      isLast: find('forwards') === null,
      // The search runs again at the click, because anchors may have come or gone since the step
      // was shown. If none is left, moveTo gets null and completes the tour.
      onNext: () => move('forwards'),
      onBack: find('backwards') === null ? undefined : () => move('backwards'),
      onLater: () => setTourRecord(businessId, tourId, 'dismissed', null),
      // Both ways out dismiss the tour, but Escape keeps the step's id in the record, while the
      // button for later clears it.
      onEscape: () => setTourRecord(businessId, tourId, 'dismissed', step.id),
    }
  })

  useEffect(() => {
    const step = onStage?.steps[onStage.index]
    if (!onStage || !step) return
    // stopSearch ends the timer but can't call back a module that is still loading. This flag
    // drops an element whose step has been left in the meantime.
    let isOver = false
    const stopSearch = searchAnchor(step.anchor, {
      onFound: async (element) => {
        // Without a connection the tour shows another time.
        const module = await loadHighlighter().catch(() => null)
        if (isOver || !module) return
        useTourStage.setState({ isShown: true })
        // One highlighter serves all steps of a scene, which lets the page stay dimmed between
        // them.
        highlighter.current ??= module.createHighlighter()
        highlighter.current.show(startStep(onStage, step, element))
      },
      onMissing: () => passMissingStep(onStage),
    })
    return () => {
      isOver = true
      stopSearch()
    }
  }, [onStage])

  // The stage is kept from step to step of a page: given up in between, it would flash and let a sheet cut in.
  const scene = onStage && `${onStage.businessId} ${onStage.tourId} ${pathname}`
  // The scene is a string and is compared by value, so the new object for the next step on the
  // same page doesn't run this cleanup. Another business, tour or page does, as does leaving the
  // stage.
  useEffect(() => {
    if (!scene) return
    return () => {
      highlighter.current?.close()
      // Emptied so that the next scene creates its own highlighter instead of reusing a closed
      // one.
      highlighter.current = null
      useTourStage.setState({ isShown: false })
    }
  }, [scene])

  return null
}
