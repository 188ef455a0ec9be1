/*
 * Loads one member by the id in the address and provides her record to the nested route. An
 * address with an old `tab` parameter is redirected first, and a member who is not found or is
 * forbidden leads back to the list.
 */
import { useEffect } from 'react'
import { Navigate, Outlet, useParams, useSearchParams } from 'react-router'
import { tellUntoldFailure } from '@/session/error-toasts'
import { usePersonnelDetailQuery } from '@/session/salon/personnel.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Loaded } from '@/shell/page/Loaded'
import { PersonnelDetailProvider } from './PersonnelDetailContext'
import { PersonnelDetailSkeleton } from './PersonnelDetailSkeleton'
import { PERSONNEL_PATH, resolveLegacyPersonnelTabPath } from './personnel-detail-paths'

/** Reads the member of the address, for whichever of her tabs is open. */
export function PersonnelDetailLayout() {
  const { personnelId = '' } = useParams()
  const member = usePersonnelDetailQuery(useBusinessId(), personnelId, { refetchOnMount: 'always' })
  // The redirect is decided after the hooks, since React needs the same hooks in the same order on
  // each render.
  const legacyTabPath = resolveLegacyPersonnelTabPath(personnelId, useSearchParams()[0].get('tab'))
  if (legacyTabPath) return <Navigate to={legacyTabPath} replace />

  const backToList = <BackToList reason={member.error} />
  return (
    <Loaded
      query={member}
      size="page"
      placeholder={<PersonnelDetailSkeleton />}
      notFound={backToList}
      forbidden={backToList}
    >
      {(personnel) => (
        // Keyed, so that nothing ticked for one member is saved for the next.
        <PersonnelDetailProvider key={personnel.id} personnel={personnel}>
          <Outlet />
        </PersonnelDetailProvider>
      )}
    </Loaded>
  )
}

/**
 * The failure is told in an effect, so it is told once this element is mounted and not when the
 * layout merely creates it.
 */
function BackToList({ reason }: { reason: unknown }) {
  useEffect(() => tellUntoldFailure(reason), [reason])
  return <Navigate to={PERSONNEL_PATH} replace />
}
