import type { ImportContact, ImportContactsRequest, ImportRun } from '@/shared/lib/api/openapi/records/customers'
import { sanitizePhoneNumber } from '@/shared/phone'
import { isRecord } from '@/shared/record'

export const CUSTOMER_IMPORT_TEMPLATE_FILE = 'customers-import-template.csv'

/** What the file chooser offers. */
export const CUSTOMER_IMPORT_ACCEPT =
  '.csv,.xlsx,text/csv,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

/** Phones name the type of a spreadsheet in many ways, so the ending decides. */
export const isAcceptedImportFile = ({ name }: Pick<File, 'name'>): boolean => /\.(csv|xlsx)$/i.test(name)

export const toImportContacts = (contacts: readonly { name: string; phone: string }[]): ImportContact[] =>
  contacts.flatMap((contact) => {
    const phone = sanitizePhoneNumber(contact.phone)
    return phone ? [{ phone, name: contact.name.trim() || undefined } satisfies ImportContact] : []
  })

/** First a dry run, which only counts; then the import itself, under a key that makes a repeat harmless. */
export type ImportPhase = { phase: 'preview' } | { phase: 'commit'; idempotencyKey: string }

export function buildFileImportRequest(run: ImportPhase & { file: File }): { query: ImportRun; body: { file: File } } {
  const query: ImportRun = run.phase === 'preview' ? { dryRun: 'true' } : { idempotencyKey: run.idempotencyKey }
  return { query, body: { file: run.file } }
}

export function buildContactsImportBody(run: ImportPhase & { contacts: ImportContact[] }): ImportContactsRequest {
  const { contacts } = run
  return run.phase === 'preview' ? { contacts, dryRun: true } : { contacts, idempotencyKey: run.idempotencyKey }
}

const isShown = (part: unknown) => typeof part === 'number' || (typeof part === 'string' && part.trim() !== '')

/** A line for each row that the service refused: its number, its phone, and why. */
export function formatImportErrors(errors: readonly unknown[], limit = 5): string[] {
  const lines = errors.flatMap((entry) => {
    if (!isRecord(entry) || typeof entry.message !== 'string' || !entry.message.trim()) return []
    const place = [entry.row, entry.phone].filter(isShown).join(' · ')
    return [`${place && `${place}: `}${entry.message.trim()}`]
  })
  return lines.slice(0, limit)
}

export function toTemplateBlob(answer: unknown): Blob {
  if (answer instanceof Blob) return answer
  const content = isRecord(answer) && typeof answer.data === 'string' ? answer.data : answer
  const text = typeof content === 'string' ? content : JSON.stringify(content ?? '')
  return new Blob([text], { type: 'text/csv;charset=utf-8' })
}
