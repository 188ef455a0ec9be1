/**
 * Builds the paths of the team pages, and translates the tab names of older links into them. The
 * member's paths all grow from one function, so the id is encoded in a single place.
 */
export const PERSONNEL_PATH = '/personnel'
export const PERSONNEL_INVITE_PATH = '/personnel/invite'

/**
 * Encoding keeps an id one path segment: 'a/b' becomes 'a%2Fb'.
 */
export const personnelDetailPath = (id: string) => `${PERSONNEL_PATH}/${encodeURIComponent(id)}`
export const personnelPerformancePath = (id: string) => `${personnelDetailPath(id)}/performance`
export const personnelAssignmentsPath = (id: string) => `${personnelDetailPath(id)}/assignments`
export const personnelSchedulePath = (id: string) => `${personnelDetailPath(id)}/schedule`
export const personnelAccessPath = (id: string) => `${personnelDetailPath(id)}/access`

/** Older links name the tab in the query: `?tab=roles`. */
export function resolveLegacyPersonnelTabPath(id: string, tab: string | null): string | undefined {
  // A null tab falls through to the default. Undefined tells the caller that there is nowhere to
  // redirect to.
  switch (tab?.trim().toLowerCase()) {
    case 'general':
    case 'settings':
      return personnelDetailPath(id)
    case 'reports':
    case 'performance':
      return personnelPerformancePath(id)
    case 'working-times':
      return personnelSchedulePath(id)
    case 'roles':
    case 'access':
      return personnelAccessPath(id)
    default:
      return undefined
  }
}
