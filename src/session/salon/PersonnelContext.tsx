/*
 * Derives from the signed-in user, the workspace and the permission codes as whom the user works
 * and what they may do with personnel. Pure functions do the mapping, and the provider joins their
 * results into one memoised value that the hook hands out. Nothing is stored here: switching
 * context goes through the workspace's `selectBusiness`, and the new context comes back by way of
 * `currentBusinessId`.
 */
import { createContext, type ReactNode, useContext, useMemo } from 'react'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { useAuth } from '../account/AuthContext'
import { usePermissions } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import { useWorkspace, type WorkspaceState } from '../workspace/WorkspaceContext'

interface BusinessContext {
  type: 'salon_manager' | 'salon_staff'
  role: 'owner' | 'staff'
  businessId: string
  businessName: string
  salonId: string
  salonName: string
  locationIds: string[]
  /** The signed-in user's id; only in the context of the selected business. */
  personnelId?: string
}

/** As whom the user works: for a salon, or on their own. */
export type PersonnelWorkContext = BusinessContext | { type: 'independent'; locationIds: string[] }

export interface PersonnelContextValue {
  currentContext: PersonnelWorkContext | null
  availableContexts: PersonnelWorkContext[]
  hasMultipleContexts: boolean
  switchContext: (context: PersonnelWorkContext) => void
  canManagePersonnel: boolean
  canDeletePersonnel: boolean
  canAssignServices: boolean
  canAssignLocations: boolean
  canManageAccessRules: boolean
  canViewAllPersonnel: boolean
  /** The codes that the member may hand on: nobody gives what they lack. */
  grantablePermissionKeys: string[]
  /**
   * The type admits nothing but an empty array.
   */
  availableLocations: never[]
  isLoading: boolean
}

const UNNAMED_BUSINESS = 'کسب‌وکار من'

/**
 * The salon fields repeat the business's id and name, so either pair identifies the same business.
 * A name of only spaces counts as missing and gets the fallback.
 */
export function businessToPersonnelContext({ id, name, isOwner }: BusinessSummary): BusinessContext {
  const businessName = name.trim() || UNNAMED_BUSINESS
  return {
    ...(isOwner ? { type: 'salon_manager', role: 'owner' } : { type: 'salon_staff', role: 'staff' }),
    businessId: id,
    businessName,
    salonId: id,
    salonName: businessName,
    locationIds: [],
  }
}

type Workspace = Pick<WorkspaceState, 'businessList' | 'currentBusinessId' | 'status'>

/**
 * Null means that no context is known, which differs from `independent`: that one is given only
 * once the status is `empty`. Testing the list's length instead would show a salon's member as
 * independent while the list loads.
 */
export function findCurrentContext(
  userId: string | undefined,
  { businessList, currentBusinessId, status }: Workspace,
): PersonnelWorkContext | null {
  if (!userId) return null
  // A list that is still to come, or could not be read, is empty too.
  if (status === 'empty') return { type: 'independent', locationIds: [] }
  // An id that is null or not in the list finds nothing, and the context is then null.
  const current = businessList.find(({ id }) => id === currentBusinessId)
  // This is a new object with `personnelId` added, so it never equals an entry of
  // `availableContexts` by reference; compare the two by `businessId`.
  return current ? { ...businessToPersonnelContext(current), personnelId: userId } : null
}

/**
 * Holds the codes of this app's catalogue, so that a code it doesn't list is never offered for
 * granting.
 */
export const KNOWN_PERMISSION_CODES: ReadonlySet<string> = new Set(Object.values(PERMISSIONS))

/**
 * Some rights follow from either of two codes. With `PERSONNEL_UPDATE` alone, managing, assigning
 * services and access rules are allowed, while deleting and viewing all personnel stay false,
 * since each needs its own code.
 */
export function getPersonnelRights(permissions: readonly string[]) {
  const canAny = (...codes: string[]) => codes.some((code) => permissions.includes(code))
  return {
    canManagePersonnel: canAny(PERMISSIONS.PERSONNEL_UPDATE),
    canDeletePersonnel: canAny(PERMISSIONS.PERSONNEL_DELETE),
    canAssignServices: canAny(PERMISSIONS.PERSONNEL_ASSIGN, PERMISSIONS.PERSONNEL_UPDATE),
    canAssignLocations: false,
    canManageAccessRules: canAny(PERMISSIONS.STAFF_MANAGE, PERMISSIONS.PERSONNEL_UPDATE),
    canViewAllPersonnel: canAny(PERMISSIONS.PERSONNEL_READ),
    grantablePermissionKeys: permissions.filter((code) => KNOWN_PERMISSION_CODES.has(code)),
  }
}

/**
 * The default value is complete, so a component outside the provider gets refusals and empty lists
 * instead of an exception.
 */
export const PersonnelContext = createContext<PersonnelContextValue>({
  currentContext: null,
  availableContexts: [],
  hasMultipleContexts: false,
  switchContext: () => {},
  ...getPersonnelRights([]),
  availableLocations: [],
  isLoading: false,
})

export function PersonnelContextProvider({ children }: { children: ReactNode }) {
  const { user, isAuthenticated } = useAuth()
  const { permissions } = usePermissions()
  const { currentBusinessId, businessList, selectBusiness, status } = useWorkspace()
  // Signing out clears the id even if a user object is still held, and with it the current and
  // available contexts.
  const userId = isAuthenticated ? user?.id : undefined
  // The value keeps its identity until a dependency changes, which spares consumers a render
  // whenever the provider renders for another reason.
  const value = useMemo(
    (): PersonnelContextValue => ({
      currentContext: findCurrentContext(userId, { businessList, currentBusinessId, status }),
      availableContexts: userId ? businessList.map(businessToPersonnelContext) : [],
      hasMultipleContexts: Boolean(userId) && businessList.length > 1,
      // Only the id is taken from the given context. The business itself is looked up in the
      // present list, so a context kept from an older list can't select an entry that is gone. An
      // independent context gives null, matches nothing and leaves the selection as it is.
      switchContext: (context) => {
        const id = context.type === 'independent' ? null : context.businessId || context.salonId
        const business = businessList.find((one) => one.id === id)
        if (business) selectBusiness(business)
      },
      ...getPersonnelRights(permissions),
      availableLocations: [],
      isLoading: status === 'loading' || status === 'idle',
    }),
    [userId, businessList, currentBusinessId, selectBusiness, permissions, status],
  )
  return <PersonnelContext value={value}>{children}</PersonnelContext>
}

/** Outside of the provider nothing is allowed. */
export const usePersonnelContext = (): PersonnelContextValue => useContext(PersonnelContext)
