import { mutationOptions } from '@tanstack/react-query'
import { reportsApi } from '@/session/operations'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { saveFile } from '@/shared/device/save-file'
import type { ReportExportRequest } from '@/shared/lib/api/openapi/records/reports'
import { toast } from '@/ui/toasts/toast'
import { readExportAnswer } from './report-export'

export const EXPORT_FORMAT_NAMES = { pdf: 'PDF', excel: 'Excel' }

async function openAddress({ href }: URL): Promise<void> {
  if (isPhoneShell()) return (await import('@capacitor/browser')).Browser.open({ url: href })
  // With `noopener` the answer is always null, and a blocked window could not be told from an open one.
  const opened = window.open(href, '_blank')
  if (!opened) throw new Error('The window was blocked')
  opened.opener = null
}

/** Answers whether a file came. */
export const exportReportMutation = (businessId: string) =>
  mutationOptions({
    mutationFn: async (request: ReportExportRequest) => {
      const { data } = await reportsApi.exportBusinessReport({ businessId }, request, { skipErrorToast: true })
      const file = readExportAnswer(data)
      if (file instanceof URL) await openAddress(file)
      else if (file) saveFile(file, file.name)
      return file !== null
    },
    onSuccess: (hasCome, { format }) => {
      if (hasCome) toast.success(`فایل ${EXPORT_FORMAT_NAMES[format]} با موفقیت دانلود شد`)
      else toast.error('فایلی برای دانلود دریافت نشد. لطفا دوباره تلاش کنید.')
    },
    onError: () => toast.error('خطا در دانلود گزارش. لطفا دوباره تلاش کنید.'),
    // An export changes nothing, and a download that began by itself an hour later would only startle.
    networkMode: 'always',
    retry: false,
    meta: { connectionToast: false },
  })
