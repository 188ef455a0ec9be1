import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useMemo, useRef } from 'react'
import { useAssignableStaff } from '@/appointments/free-times/assignable-staff.query'
import { useBusinessPersonnelListQuery } from '@/session/salon/personnel-list.query'
import { invalidateAssignableStaff } from '@/session/shared-queries'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useAppointmentDraftStore } from '../appointment-draft.store'
import { chooseStaff, isTimeKept } from './staff-choice'

function useTeam(businessId: string) {
  const canReadTeam = useHasPermission(PERMISSIONS.PERSONNEL_READ)
  const team = useBusinessPersonnelListQuery(businessId, { listFilters: { isActive: true, limit: 100 } })
  return {
    canReadTeam,
    isTeamSettled: !canReadTeam || !team.isPending,
    hasMultiplePersonnel: (team.data?.items.length ?? 0) > 1,
  }
}

/** Tells of each change, with the value that was there before. */
function useChange<Value>(value: Value, tell: (before: Value) => void): void {
  const last = useRef(value)
  const tellNow = useEffectEvent(tell)
  useEffect(() => {
    const before = last.current
    last.current = value
    if (before !== value) tellNow(before)
  }, [value])
}

/** The members who can do the whole cart. */
function useAbleStaff(businessId: string, serviceIds: string[], enabled: boolean) {
  const cache = useQueryClient()
  const { data, isFetching, isFetchedAfterMount } = useAssignableStaff(businessId, { serviceIds, enabled })
  useChange([...serviceIds].sort().join(), (before) => {
    // Who does what may have changed since the same cart was last asked about.
    if (before && serviceIds.length > 0) void invalidateAssignableStaff(cache)
  })
  // The cache still has what was read before the right was withdrawn.
  const answer = enabled ? data : undefined
  // Only the first answer for a cart is waited for; a later refresh, even one that fails, takes nothing away.
  const isLoading = isFetching && !(isFetchedAfterMount && answer)
  return {
    isLoading,
    /** Undefined while nobody knows: then no service is greyed out and no choice refused. */
    staff: isLoading ? undefined : answer,
    ableIds: answer?.map(({ id }) => id) ?? [],
  }
}

/** The members for the cart, and the one who does it. Only whom the user has picked is stored; the rest follows. */
export function useCartStaff(businessId: string, serviceIds: string[]) {
  const { canReadTeam, isTeamSettled, hasMultiplePersonnel } = useTeam(businessId)
  const { staff, ableIds, isLoading } = useAbleStaff(businessId, serviceIds, canReadTeam)
  const pickedId = useAppointmentDraftStore((draft) => (canReadTeam && draft.personnelId) || undefined)
  const memberId = chooseStaff({ ableIds, chosenId: pickedId })
  const ableCount = staff?.length ?? 0
  const showPersonnelSelect = ableCount > 1

  const doer = useMemo(() => ({ serviceIds, memberId }), [serviceIds, memberId])
  useChange(doer, (before) => {
    // With another cart the time was dropped already, or was put back with its cart.
    if (before.serviceIds !== serviceIds || isTimeKept(before.memberId, memberId, ableIds)) return
    useAppointmentDraftStore.getState().setSelectedSlotStartAt(null)
  })

  return {
    cartAssignableStaff: staff,
    effectivePersonnelId: memberId,
    showPersonnelSelect,
    /** Also the only one who can do it is named, unless the owner works alone. */
    showStaff: showPersonnelSelect || (ableCount === 1 && hasMultiplePersonnel),
    showAssignableStaffLoading: isLoading,
    personnelInvalidatedNotice: showPersonnelSelect && pickedId !== undefined && !memberId,
    hasMultiplePersonnel,
    personnelListSettled: isTeamSettled,
  }
}
