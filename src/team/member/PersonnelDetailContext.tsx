import { createContext, type ReactNode, useContext, useMemo, useState } from 'react'
import { useAuth } from '@/session/account/AuthContext'
import { getPersonnelTitle } from '@/session/salon/personnel-names'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import { getMemberRights, type MemberRights } from './member-rights'
import { useAwaitedMember } from './use-awaited-member'

/** What every tab of a member starts from. Its other reads, and its writes, are the tab's own. */
interface PersonnelDetailContextValue extends MemberRights {
  businessId: string
  personnelId: string
  personnel: BusinessPersonnel
  fullName: string
  /**
   * The moment at which her reports end. It stands still, so that the overview and the performance tab share one
   * answer.
   */
  openedAt: Date
}

const PersonnelDetailContext = createContext<PersonnelDetailContextValue | null>(null)

export function PersonnelDetailProvider({
  personnel,
  children,
}: {
  personnel: BusinessPersonnel
  children: ReactNode
}) {
  const businessId = useBusinessId()
  const userId = useAuth().user?.id
  const { permissions } = usePermissions()
  const [openedAt] = useState(() => new Date())
  const value = useMemo(
    () => ({
      ...getMemberRights(personnel, { userId, permissions }),
      businessId,
      personnelId: personnel.id,
      personnel,
      fullName: getPersonnelTitle(personnel),
      openedAt,
    }),
    [personnel, userId, permissions, businessId, openedAt],
  )
  return <PersonnelDetailContext value={value}>{children}</PersonnelDetailContext>
}

export function usePersonnelDetail(): PersonnelDetailContextValue {
  const value = useContext(PersonnelDetailContext)
  if (!value) throw new Error('usePersonnelDetail must be used within PersonnelDetailProvider')
  return value
}

/** Her record with what is still being saved of it. */
export function useAwaitedPersonnel(): BusinessPersonnel {
  const { businessId, personnel } = usePersonnelDetail()
  return useAwaitedMember(businessId, personnel)
}
