import { mutationOptions } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { reportsApi } from '@/session/operations'
import { TRIED_ONCE } from '@/session/query-client'
import { isPhoneShell } from '@/shared/device/phone-shell'
import type { ReportExportRequest } from '@/shared/lib/api/openapi/records/reports'
import { saveFile, tellIfDoubtful } from '@/ui/device/save-file'
import { readExportAnswer } from './report-export'

export const EXPORT_FORMAT_NAMES = { pdf: 'PDF', excel: 'Excel' }

/** False when the browser blocks the window: some seconds after the press it no longer counts as asked for. */
async function openAddress({ href }: URL): Promise<boolean> {
  if (isPhoneShell()) {
    await (await import('@capacitor/browser')).Browser.open({ url: href })
    return true
  }
  // With `noopener` the answer is always null, and a blocked window could not be told from an open one.
  const opened = window.open(href, '_blank')
  if (opened) opened.opener = null
  return opened !== null
}

/** What came of an export: a file that was saved or opened, the address of one that waits for a press, or nothing. */
type ExportEnd = { kind: 'done' | 'nothing' } | { kind: 'waits'; address: string }

export const exportReportMutation = (businessId: string) =>
  mutationOptions({
    mutationFn: async (request: ReportExportRequest): Promise<ExportEnd> => {
      const { data } = await reportsApi.exportBusinessReport({ businessId }, request, QUIET)
      const file = readExportAnswer(data)
      if (!file) return { kind: 'nothing' }
      if (file instanceof URL && !(await openAddress(file))) return { kind: 'waits', address: file.href }
      if (file instanceof File) saveFile(file, file.name)
      else tellIfDoubtful()
      return { kind: 'done' }
    },
    // An export changes nothing, and a download that began by itself an hour later would only startle.
    ...TRIED_ONCE,
    meta: { connectionToast: false },
  })
