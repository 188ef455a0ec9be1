/*
 * Sends a visitor of this address on to where blocked times are now found. It waits for the user's
 * own personnel record, then hands the query string's tab and location, with her rights, to
 * resolveBlockedTimesRedirect, which picks the destination.
 */
import { Navigate, useSearchParams } from 'react-router'
import { useSelfPersonnel } from '@/session/salon/personnel.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { WeekSkeleton } from '../week/WeekSkeleton'
import { useBlockedTimeRights } from './blocked-time-rights'
import { resolveBlockedTimesRedirect } from './scheduling-routes'

/** Blocked times once had a page of their own; now they stand with the schedule that they belong to. */
export function BlockedTimesRedirect() {
  const [address] = useSearchParams()
  const rights = useBlockedTimeRights()
  // An owner passes both checks below without holding the permissions. While businessMeta is
  // missing, the strict comparison gives false.
  const isOwner = useWorkspace().businessMeta?.isOwner === true
  // A null record still redirects, only with hasPersonnelRecord false.
  const self = useSelfPersonnel(useBusinessId())
  // With replace, going back doesn't land here and redirect again.
  return (
    <Container>
      <Loaded query={self} size="page" placeholder={<WeekSkeleton />}>
        {(record) => (
          <Navigate
            replace
            to={resolveBlockedTimesRedirect({
              tab: address.get('tab'),
              locationId: address.get('locationId'),
              hasPersonnelRecord: record !== null,
              canManageStaffSchedule: isOwner || rights.canManageOwnBlocks,
              canManageLocationBlocks: isOwner || rights.canManageBusinessBlocks,
            })}
          />
        )}
      </Loaded>
    </Container>
  )
}
