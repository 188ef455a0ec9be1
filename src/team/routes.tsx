/*
 * Declares the routes of the team area, with most pages loaded lazily and a skeleton shown until
 * their code is there. The member's tabs are children of one frame, and their segments must agree
 * with the paths built in `personnel-detail-paths`. Code is asked for ahead along the usual way:
 * the directory preloads the member frame, and the frame's loader preloads the overview. Two older
 * addresses merely redirect.
 */
import { Navigate, useParams } from 'react-router'
import { lazyPage, preloadPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { PersonnelDetailSkeleton, PersonnelTabSkeleton } from './member/PersonnelDetailSkeleton'
import { PERSONNEL_INVITE_PATH, PERSONNEL_PATH, personnelDetailPath } from './member/personnel-detail-paths'

/** A member is edited on her overview. */
function PersonnelEditRedirect() {
  // Without an id in the address the redirect goes to the directory. It replaces the history
  // entry; otherwise going back would land on the redirect and be sent forward again.
  const { personnelId } = useParams()
  return <Navigate to={personnelId ? personnelDetailPath(personnelId) : PERSONNEL_PATH} replace />
}

/**
 * A route pattern, not an address: it serves as the member route's path and as the `back` of her
 * tabs. '/personnel/invite' fits it too, but React Router ranks a fixed segment above a parameter,
 * so the invitation wins wherever it stands in the list.
 */
const MEMBER = '/personnel/:personnelId'

/**
 * A constant of its own, since both the frame's loader and the index route need the same lazy
 * page.
 */
const overview = lazyPage(
  () => import('./member/overview/PersonnelOverviewTab').then((module) => module.PersonnelOverviewTab),
  <PersonnelDetailSkeleton />,
)

const memberFrame = lazyPage(
  () => {
    // Else its code would be asked for only once the member has been read.
    preloadPage(overview)
    // Not held up by the preload above, which isn't awaited; the two pieces of code load side by
    // side.
    return import('./member/PersonnelDetailLayout').then((module) => module.PersonnelDetailLayout)
  },
  <PersonnelDetailSkeleton />,
)

/** Who works here: the directory, the invitation, and each member with her tabs. */
export const TEAM_ROUTES: AppRoute[] = [
  { path: '/settings/team', element: <Navigate to={PERSONNEL_PATH} replace /> },
  {
    path: PERSONNEL_PATH,
    element: lazyPage(async () => {
      // The member frame is preloaded after this import has arrived, so it doesn't compete with
      // the page the user is waiting for.
      const { PersonnelListPage } = await import('./directory/PersonnelListPage')
      preloadPage(memberFrame)
      return PersonnelListPage
    }),
    handle: { title: 'business:personnel', back: '/settings' },
  },
  {
    path: PERSONNEL_INVITE_PATH,
    element: lazyPage(
      () => import('./invite/PersonnelInviteWizardPage').then((module) => module.PersonnelInviteWizardPage),
      <Container className="pb-3">
        <FormSkeleton fields={4} />
      </Container>,
    ),
    handle: { title: 'personnel:inviteWizard.pageTitle', back: PERSONNEL_PATH },
  },
  {
    path: MEMBER,
    element: memberFrame,
    handle: { title: 'personnel:detail.pageTitle', back: PERSONNEL_PATH },
    children: [
      { index: true, element: overview },
      { path: 'edit', element: <PersonnelEditRedirect />, handle: { back: MEMBER } },
      {
        path: 'performance',
        element: lazyPage(
          () => import('./member/performance/PersonnelPerformanceTab').then((module) => module.PersonnelPerformanceTab),
          <PersonnelTabSkeleton />,
        ),
        handle: { title: 'personnel:detail.tabs.performance', back: MEMBER },
      },
      {
        path: 'assignments',
        element: lazyPage(
          () => import('./member/assignments/PersonnelAssignmentsTab').then((module) => module.PersonnelAssignmentsTab),
          <PersonnelTabSkeleton />,
        ),
        handle: { title: 'personnel:detail.overview.assignmentsRow', back: MEMBER },
      },
      {
        path: 'schedule',
        element: lazyPage(
          () => import('./hours/PersonnelScheduleTab').then((module) => module.PersonnelScheduleTab),
          <PersonnelTabSkeleton />,
        ),
        handle: { title: 'personnel:detail.tabs.workingTimes', back: MEMBER },
      },
      {
        path: 'access',
        element: lazyPage(
          () => import('./member/access/PersonnelAccessTab').then((module) => module.PersonnelAccessTab),
          <PersonnelTabSkeleton />,
        ),
        handle: { title: 'personnel:detail.tabs.access', back: MEMBER },
      },
    ],
  },
]
