import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { useAssignableStaff } from '@/appointments/free-times/assignable-staff.query'
import { useAuth } from '@/session/account/AuthContext'
import { isErrorWithoutData } from '@/session/query-helpers'
import { resolveDraftPersonnelId, useAppointmentDraftStore } from '@/session/salon/appointment-draft.store'
import { usePersonnelContext } from '@/session/salon/PersonnelContext'
import { useBusinessPersonnelListQuery } from '@/session/salon/personnel-list.query'
import { invalidateAssignableStaff } from '@/session/shared-queries'
import type { BusinessId } from '@/session/workspace/business-query-gate'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { chooseStaff } from './staff-choice'

/** Who does what may have changed since the same cart was last asked about. */
function useFreshAnswerForEachCart(cart: string): void {
  const cache = useQueryClient()
  const lastCart = useRef('')
  useEffect(() => {
    if (cart && lastCart.current && cart !== lastCart.current) void invalidateAssignableStaff(cache)
    lastCart.current = cart
  }, [cache, cart])
}

function useOwnPersonnel(businessId: BusinessId) {
  const { user } = useAuth()
  const { currentContext } = usePersonnelContext()
  const canReadTeam = useHasPermission(PERMISSIONS.PERSONNEL_READ)
  const team = useBusinessPersonnelListQuery(businessId, { listFilters: { isActive: true, limit: 100 } })
  const isOwner = currentContext?.type === 'salon_manager'
  const own = team.data?.items.find(({ member, owner }) => (member ?? owner)?.id === user?.id)
  return {
    isOwner,
    canReadTeam,
    ownId: isOwner ? undefined : own?.id,
    isTeamSettled: !canReadTeam || !team.isPending,
    hasMultiplePersonnel: (team.data?.items.length ?? 0) > 1,
  }
}

/** The members for the cart, and the one who does it. */
export function useCartStaff(businessId: BusinessId, serviceIds: string[]) {
  const { isOwner, canReadTeam, ownId, isTeamSettled, hasMultiplePersonnel } = useOwnPersonnel(businessId)
  const chosenId = useAppointmentDraftStore(resolveDraftPersonnelId)
  const cart = [...serviceIds].sort().join()
  const query = useAssignableStaff(businessId, { serviceIds, enabled: canReadTeam })
  useFreshAnswerForEachCart(cart)

  // Only the first answer for a cart is waited for; a later refresh, even one that fails, takes nothing away.
  const isLoadingAssignableStaff = query.isFetching && !(query.isFetchedAfterMount && query.data)
  /** Undefined while nobody knows: then no service is greyed out and no choice refused. */
  const cartAssignableStaff = isLoadingAssignableStaff ? undefined : query.data
  const isUnread = isErrorWithoutData(query)
  const [invalidatedCart, setInvalidatedCart] = useState<string>()
  /** Who was chosen because nobody else can do the cart. */
  const [onlyId, setOnlyId] = useState<string>()
  const isPicked = chosenId !== undefined && chosenId !== onlyId

  useEffect(() => {
    if (!(cartAssignableStaff || isUnread) || !isTeamSettled) return
    const ableIds = cartAssignableStaff?.map(({ id }) => id) ?? []
    const isOnlyOne = ableIds.length === 1
    // Who was chosen for an earlier cart must not stay unseen, where nobody could choose otherwise.
    const mayStay = isOwner && !(isUnread && !isPicked)
    const nextId = chooseStaff({ ableIds, ownId, chosenId: mayStay ? chosenId : undefined })
    if (!isOnlyOne) setOnlyId(undefined)
    if (nextId === chosenId) return
    const { selectedSlotStartAt, setPersonnelId, setSelectedSlotStartAt } = useAppointmentDraftStore.getState()
    setPersonnelId(nextId ?? '')
    if (!nextId) setInvalidatedCart(cart)
    if (isOnlyOne) setOnlyId(nextId)
    // The times of the only one who can do it are everybody's, so the one that was chosen holds.
    if (!isPicked && (isOnlyOne || !nextId)) setSelectedSlotStartAt(selectedSlotStartAt)
  }, [cartAssignableStaff, isUnread, isTeamSettled, isOwner, ownId, chosenId, isPicked, cart])

  const showPersonnelSelect = isOwner && (cartAssignableStaff?.length ?? 0) > 1
  return {
    cartAssignableStaff,
    effectivePersonnelId: chosenId,
    showPersonnelSelect,
    showAssignableStaffLoading: isOwner && isLoadingAssignableStaff,
    personnelInvalidatedNotice: showPersonnelSelect && invalidatedCart === cart && !chosenId,
    hasMultiplePersonnel,
    personnelListSettled: isTeamSettled,
  }
}
