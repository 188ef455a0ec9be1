/*
 * Sends a selection of customers to the service, as a dry run or as the import itself, and fetches
 * the template file. A selection is either a file or a list of contacts, and sendImport picks the
 * endpoint by which of the two it holds. Both answers are unwrapped to the same summary, and
 * cached customers are touched after a commit alone.
 */
import { mutationOptions, useMutation } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { customersApi } from '@/session/operations'
import { customersQueryKeys } from '@/session/salon/customers-list.query'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import type { CustomerImportSummary } from '@/shared/lib/api/openapi/records/customers'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { uploadRequest } from '@/shared/lib/api/upload-request'
import type { PickedContact } from '@/shell/contacts/contact-picker'
import type { ImportPreviewRow } from './import-rows'
import {
  buildContactsImportBody,
  buildFileImportRequest,
  type ImportPhase,
  toImportContacts,
  toTemplateBlob,
} from './import-rules'

export type NumberedContact = PickedContact & { row: number }

/**
 * Told apart by which property is present, so a variant must never carry both.
 */
export type ImportSelection = { file: File; rows: ImportPreviewRow[] } | { contacts: NumberedContact[] }

export function unwrapImportSummary(answer: ApiEnvelope<CustomerImportSummary>): CustomerImportSummary {
  // An answer without data counts as a failure: thrown inside the mutation, it reaches onError
  // like a failed request.
  if (answer?.success !== true || !answer.data) throw new Error('Missing customer import summary')
  return answer.data
}

function sendImport(businessId: string, selection: ImportSelection, run: ImportPhase) {
  if ('contacts' in selection) {
    // Contacts whose phone yields nothing usable are dropped here, so the service may count fewer
    // than were picked.
    const body = buildContactsImportBody({ ...run, contacts: toImportContacts(selection.contacts) })
    return customersApi.createCustomerImportContacts({ businessId }, body, QUIET)
  }
  const { file } = selection
  // For a file the phase travels in the query and the body holds just the file; for contacts it
  // travels in the body.
  const { query, body } = buildFileImportRequest({ ...run, file })
  return customersApi.createCustomerImport({ businessId, ...query }, body, { ...QUIET, ...uploadRequest([file]) })
}

export function importCustomersMutation(businessId: string) {
  const staleKeys = [customersQueryKeys.all(businessId)]
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, 'importCustomers'),
    mutationFn: async ({ selection, ...run }: ImportPhase & { selection: ImportSelection }) =>
      unwrapImportSummary(await sendImport(businessId, selection, run)),
    retry: false,
    // A dry run stores nothing, so the cached customers still hold.
    onSuccess: (_, { phase }, __, { client }) => {
      if (phase === 'commit') applyWrite(client, { staleKeys })
    },
    // A commit may have been stored even though its answer was lost, so the cached customers
    // cannot simply be kept.
    onError: (error, { phase }, _, { client }) => {
      if (phase === 'commit') readAfterFailure(client, error, staleKeys)
    },
  })
}

export const useDownloadTemplateMutation = (businessId: string) =>
  useMutation({
    mutationKey: businessWriteKey(businessId, 'downloadImportTemplate'),
    mutationFn: async () =>
      toTemplateBlob(await customersApi.getCustomerImport({ businessId }, { ...QUIET, format: 'blob' })),
  })
