/*
 * Maps the addresses for business hours, a member's own schedule and blocked times to pages that
 * load on demand, each with a placeholder. Older addresses stay in the table as redirects, and
 * some take more than one step: /blocked-time leads to /blocked-times, which has a redirecting
 * page of its own.
 */
import { Navigate } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute, RouteHandle } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { WeekSkeleton } from './week/WeekSkeleton'

const weekPlaceholder = (
  <Container>
    <WeekSkeleton />
  </Container>
)

/**
 * One element serves both the create and the edit route. The page tells them apart by the
 * blockedTimeId parameter, which the create address lacks.
 */
const blockedTimeForm = lazyPage(
  () => import('./time-off/BlockedTimeFormPage').then((module) => module.BlockedTimeFormPage),
  <Container>
    <FormSkeleton fields={['textarea', 'textarea', 'field']} />
  </Container>,
)

/**
 * With replace, the old address gives up its place in the history, so going back doesn't land on
 * it and get sent forward again.
 */
const toWorkingHours = <Navigate replace to={SETTINGS_PATHS.workingHours} />

const back = SETTINGS_PATHS.root
/**
 * Shared with the old /working-hours address, so the title and the way back are the same before
 * and after the redirect.
 */
const WORKING_HOURS: RouteHandle = { title: 'settings:menu.businessWorkingHours', back, showBottomNav: false }
/**
 * Each form route spreads this and adds its own title. The returnTo named here is the same search
 * parameter from which the form page works out its return path.
 */
const FORM: RouteHandle = { back, backSearchParam: 'returnTo', showBottomNav: false }

/** When the salon is open, when a member works, and when she is away. */
export const HOURS_ROUTES: AppRoute[] = [
  {
    path: SETTINGS_PATHS.workingHours,
    element: lazyPage(
      () => import('./week/BusinessWorkingHoursPage').then((module) => module.BusinessWorkingHoursPage),
      weekPlaceholder,
    ),
    handle: WORKING_HOURS,
  },
  {
    path: SETTINGS_PATHS.mySchedule,
    element: lazyPage(() => import('./MySchedulePage').then((module) => module.MySchedulePage), weekPlaceholder),
    handle: { title: 'settings:menu.mySchedule', back, showBottomNav: false },
  },
  {
    path: '/blocked-times/create',
    element: blockedTimeForm,
    handle: { ...FORM, title: 'blockedTimes:form.createTitle' },
  },
  {
    path: '/blocked-times/:blockedTimeId/edit',
    element: blockedTimeForm,
    handle: { ...FORM, title: 'blockedTimes:form.editTitle' },
  },

  // Old addresses that links and home screens still hold.
  { path: '/working-hours', element: toWorkingHours, handle: WORKING_HOURS },
  { path: SETTINGS_PATHS.operations, element: toWorkingHours },
  {
    path: '/blocked-times',
    element: lazyPage(
      () => import('./time-off/BlockedTimesRedirect').then((module) => module.BlockedTimesRedirect),
      weekPlaceholder,
    ),
    handle: { title: 'blockedTimes:title', back },
  },
  { path: '/blocked-time', element: <Navigate replace to="/blocked-times" /> },
]
