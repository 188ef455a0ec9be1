/*
 * Imports customers from an uploaded file or a list of contacts. Both endpoints bring their input
 * to the same rows and hand them to runImport, which counts what is created, skipped or failed. A
 * real run stores its customers and its summary under an idempotency key; a dry run only counts.
 */
import { z } from 'zod'
import type { ImportPreviewRow } from '@/customers/import/import-rows'
import type { CustomerImportSummary } from '@/shared/lib/api/openapi/records/customers'
import { phoneSchema } from '../endpoints/account'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { invalid } from '../http/refusal'
import { defineTable, newId } from '../salon'
import { readImportEntries } from './import-file'

/** By business and idempotency key. */
const finishedImports = defineTable<{ id: string; summary: CustomerImportSummary }>()

/**
 * The key may be missing only in a dry run.
 */
interface Run {
  dryRun?: boolean
  idempotencyKey?: string | null
}

/** The digits of "9.1212346E+09", which a spreadsheet has rounded, would pass for somebody else's number. */
const readMobile = (text: string): string | undefined =>
  /\p{L}/u.test(text) ? undefined : phoneSchema.safeParse(text).data

function runImport({ salon, business }: BusinessCall, entries: ImportPreviewRow[], run: Run): CustomerImportSummary {
  if (!run.dryRun && !run.idempotencyKey) throw invalid({ idempotencyKey: ['کلید ثبت فرستاده نشده است.'] })
  // The business is part of the id, so two businesses can use the same key without meeting.
  const id = `${business.id} ${run.idempotencyKey}`
  // A repeated key returns the first summary without looking at the rows, even if they differ this
  // time.
  const earlier = !run.dryRun && finishedImports(salon).get(id)
  if (earlier) return earlier.summary

  // Gathered once: every customer that is stored drops the table's indexes.
  const known = new Set(salon.customers.where('businessId', business.id).map(({ phone }) => phone))
  const summary: CustomerImportSummary = { created: 0, skipped: 0, failed: 0, errors: [] }
  const common = { businessId: business.id, createdAt: salon.clock.iso(), isVip: false }
  for (const { row, name, phone: written = '' } of entries) {
    const phone = readMobile(written)
    if (!phone) {
      summary.failed += 1
      summary.errors.push({ row, phone: written, message: written ? 'شماره موبایل معتبر نیست.' : 'شماره ندارد.' })
    } else if (known.has(phone)) {
      summary.skipped += 1
    } else {
      summary.created += 1
      // Done in a dry run too, so a number that appears twice in the list is created once and
      // skipped once in both kinds of run.
      known.add(phone)
      if (!run.dryRun) salon.customers.put({ ...common, id: newId(), name: name || 'مشتری جدید', phone })
    }
  }
  // Stored only after the last row; if the loop throws, the key has no summary and can be sent
  // again.
  if (!run.dryRun) finishedImports(salon).put({ id, summary })
  return summary
}

const contactsSchema = z.object({
  contacts: z
    .array(z.object({ phone: z.string(), name: z.string().trim().default('') }))
    .min(1, 'مخاطبی فرستاده نشده است.')
    .max(500, 'حداکثر ۵۰۰ مخاطب بفرستید.'),
  dryRun: z.boolean().optional(),
  idempotencyKey: z.string().optional(),
})

export const importEndpoints: readonly Endpoint[] = [
  inBusiness('POST /customers/import', 'customer.create', async (call) => {
    // Only the exact text true asks for a dry run; without it the key is required.
    const run = { dryRun: call.query.get('dryRun') === 'true', idempotencyKey: call.query.get('idempotencyKey') }
    return runImport(call, await readImportEntries(call.files('file')[0]), run)
  }),

  inBusiness('POST /customers/import/contacts', 'customer.create', (call) => {
    const { contacts, ...run } = call.read(contactsSchema)
    // Contacts have no heading row, so the first one is row 1.
    const entries = contacts.map((contact, index) => ({ ...contact, row: index + 1 }))
    return runImport(call, entries, run)
  }),
]
