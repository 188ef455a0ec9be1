/*
 * Joins the endpoints for members and invitations into one area and, for a busy salon alone, seeds
 * some absence and some open invitations.
 */
import type { Area } from '../area'
import { DAY_MS, toIso } from '../clock'
import type { Records } from '../salon'
import { MAIN } from '../seed/businesses'
import { INVITE_LIFE_MS, invitationEndpoints } from './invitations'
import { memberEndpoints } from './members'

const ON_LEAVE = ['member-colleague-4', 'member-colleague-12', 'member-colleague-20']
const INVITED = ['یاسمن نادری', 'آیدا فروزنده', 'نازنین‌زهرا میرمحمدصادقی تهرانی‌اصل']

/** In a large team somebody is always away, and somebody about to come. */
function addComingAndGoing(records: Records, now: number): void {
  // An id without a member turns into an empty list and is skipped, so no half-filled record is
  // written.
  for (const member of ON_LEAVE.flatMap((id) => records.members.get(id) ?? [])) {
    records.members.put({ ...member, isActive: false })
  }
  // Sent 3, 4 and 5 days ago. With a life of 14 days they have 11, 10 and 9 days left, so all
  // three can still be accepted.
  INVITED.forEach((displayName, index) => {
    const sentAt = now - (index + 3) * DAY_MS
    records.invites.put({
      id: `invite-colleague-${index + 1}`,
      businessId: MAIN,
      token: `${MAIN}-invites-colleague-${index + 1}`,
      phone: `0912555${2001 + index}`,
      displayName,
      message: null,
      serviceIds: [`${MAIN}-haircut`],
      createdAt: toIso(sentAt),
      expiresAt: toIso(sentAt + INVITE_LIFE_MS),
      isActive: true,
      acceptedAt: null,
    })
  })
}

export const area: Area = {
  endpoints: [...memberEndpoints, ...invitationEndpoints],
  // Changes members that must already be in the records; on an empty table it would add the
  // invitations alone.
  seed: (records, { kind, now }) => {
    if (kind === 'busy') addComingAndGoing(records, now)
  },
}
