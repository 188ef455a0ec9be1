/*
 * Serves the endpoints that list, create, read, change and delete the times at which a member or
 * the whole business is closed to bookings. Reading, changing and deleting one block go through
 * `findOwnBlockedTime`, which checks the caller's right to it. Creating and changing both end in
 * `storeBlockedTime`, which checks the order of the times and adds the member's name to the
 * answer.
 */
import { z } from 'zod'
import { BlockedTimeKind, BlockedTimeRecurrence } from '@/shared/lib/api/openapi/enumerations'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { created } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { invalid, notAllowed } from '../http/refusal'
import { newId, type Salon, type StoredBlockedTime } from '../salon'

/**
 * Any offset is accepted and turned into UTC, so `2026-05-10T10:00:00+03:30` becomes
 * `2026-05-10T06:30:00.000Z`. With one form for all, moments can be compared as text.
 */
const moment = z.iso
  .datetime({ offset: true, message: 'زمان معتبر نیست.' })
  .transform((text) => new Date(text).toISOString())
/**
 * These are the fields that a change may touch. Member and recurrence are added only for creation,
 * so a later change can't move a block to somebody else.
 */
const blockedTimeSchema = z.object({
  type: z.enum(BlockedTimeKind),
  title: z.string().trim().min(1, 'عنوان را وارد کنید.').max(255),
  description: z.string().trim().max(2000).optional(),
  startsAt: moment,
  endsAt: moment,
})

/**
 * `businessId` stays out of the answer. A block for the whole business has no member, and its
 * `personnelName` is undefined.
 */
function toBlockedTime(salon: Salon, { businessId, ...block }: StoredBlockedTime): BlockedTime {
  const member = salon.members.get(block.personnelId ?? '')
  return { ...block, personnelName: salon.users.get(member?.userId ?? '')?.name }
}

const BLOCKING_RIGHTS = ['personnel.blocked_time.self_manage', 'personnel.update', 'business.settings.update'] as const

/** One's own time, a colleague's and the whole business's each take a right of their own. */
function requireHold({ member, can }: BusinessCall, { personnelId }: { personnelId?: string | null }): void {
  // Who holds only the right to her own time passes for her own id alone. Who may update personnel
  // passes for any member, herself included, and a block without a member takes the right to the
  // business settings.
  const isOwn = personnelId === member.id && can('personnel.blocked_time.self_manage')
  if (!isOwn && !can(personnelId ? 'personnel.update' : 'business.settings.update')) throw notAllowed()
}

function storeBlockedTime({ salon }: BusinessCall, block: StoredBlockedTime): BlockedTime {
  // Checked on the whole block and not in the schema: a change may send only `startsAt`, which
  // then has to be held against the stored `endsAt`. Equal times are refused too.
  if (block.startsAt >= block.endsAt) throw invalid({ endsAt: ['پایان باید پس از شروع باشد.'] })
  return toBlockedTime(salon, salon.blockedTimes.put(block))
}

function findOwnBlockedTime(call: BusinessCall): StoredBlockedTime {
  const block = call.find(call.salon.blockedTimes)
  requireHold(call, block)
  return block
}

export const blockedTimeEndpoints: readonly Endpoint[] = [
  // Everybody sees when the business is closed; a colleague's time off is for those who plan the team.
  inBusiness('GET /blocked-times', BLOCKING_RIGHTS, ({ salon, business, member, can, query }) => {
    // Without this parameter, blocks of every recurrence are listed.
    const mode = query.get('recurrenceMode')
    return salon.blockedTimes
      .where('businessId', business.id)
      .filter(({ recurrenceMode }) => !mode || mode === recurrenceMode)
      .filter(({ personnelId }) => !personnelId || personnelId === member.id || can('personnel.update'))
      .map((block) => toBlockedTime(salon, block))
  }),

  inBusiness('POST /blocked-times', BLOCKING_RIGHTS, (call) => {
    const { salon, business, find } = call
    const schema = blockedTimeSchema.extend({
      recurrenceMode: z.enum(BlockedTimeRecurrence),
      personnelId: z.string().optional(),
    })
    const block = call.read(schema)
    if (block.personnelId) find(salon.members, block.personnelId)
    requireHold(call, block)
    // The fields set here come after the spread, so they win over anything of the same name in the
    // request.
    return created(storeBlockedTime(call, { ...block, id: newId(), businessId: business.id, isActive: true }))
  }),

  inBusiness('GET /blocked-times/:id', BLOCKING_RIGHTS, (call) => toBlockedTime(call.salon, findOwnBlockedTime(call))),

  inBusiness('PATCH /blocked-times/:id', BLOCKING_RIGHTS, (call) =>
    storeBlockedTime(call, { ...findOwnBlockedTime(call), ...call.read(blockedTimeSchema.partial()) }),
  ),

  inBusiness('DELETE /blocked-times/:id', BLOCKING_RIGHTS, (call) => {
    // Finding the block first also checks the right to it, so nothing is deleted when that check
    // throws.
    call.salon.blockedTimes.delete(findOwnBlockedTime(call).id)
  }),
]
