/*
 * Offers the report on the screen as a PDF or Excel file. A press builds a request from the page's
 * scope and sends it through the export mutation, whose result is one of three: done, nothing, or
 * a file that waits at an address. The last one brings up a link under the buttons, because the
 * browser did not let the window open by itself.
 */
import { useMutation } from '@tanstack/react-query'
import { Download, FileDown, FileSpreadsheet } from 'lucide-react'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import type { ReportExportFormat } from '@/shared/lib/api/openapi/enumerations'
import type { ReportExportRequest } from '@/shared/lib/api/openapi/records/reports'
import { isSameValue } from '@/shared/same-value'
import { Button } from '@/ui/Button'
import { isSavingCertain, tellIfDoubtful } from '@/ui/device/save-file'
import { SectionGroup } from '@/ui/SectionGroup'
import { toast } from '@/ui/toasts/toast'
import { buildExportRequest, type ExportScope } from './report-export'
import { EXPORT_FORMAT_NAMES, exportReportMutation } from './report-export.mutations'

const FORMATS = [
  { format: 'pdf', icon: FileDown, color: 'text-danger-solid' },
  { format: 'excel', icon: FileSpreadsheet, color: 'text-settled' },
] as const

/**
 * Everything but the flag is the scope of the report, and both the request and the later
 * comparison are built from it.
 */
export function ReportExportCard({ hasExport, ...scope }: ExportScope & { hasExport: boolean }) {
  const exporting = useMutation(exportReportMutation(useBusinessId()))
  const { send, isPending, variables } = useWrite(exporting)
  const exportAs = (format: ReportExportFormat) =>
    void send(buildExportRequest(format, scope), {
      success: ({ kind }) => {
        // Success is only claimed where saving is certain. A waiting file gets no message here, as
        // its link appears below.
        if (kind === 'done' && isSavingCertain()) return `فایل ${EXPORT_FORMAT_NAMES[format]} با موفقیت دانلود شد`
        // An answer without a file still counts as a successful write, so the error has to be
        // raised by hand.
        if (kind === 'nothing') toast.error('فایلی برای دانلود دریافت نشد. لطفا دوباره تلاش کنید.')
        return undefined
      },
      failure: 'خطا در دانلود گزارش. لطفا دوباره تلاش کنید.',
    })
  // This return comes after the hooks, which have to run in the same order on every render.
  if (!hasExport) return null
  // Once another period is chosen, the file that waits is not about what is on the screen.
  const isOfThisReport = (asked: ReportExportRequest) => isSameValue(asked, buildExportRequest(asked.format, scope))
  // Both buttons are locked during an export, but only the one whose format was sent shows as
  // loading.
  return (
    <SectionGroup title="خروجی و اشتراک‌گذاری" icon={<Download aria-hidden />} color="neutral">
      <div className="grid grid-cols-2 gap-3">
        {FORMATS.map(({ format, icon: Icon, color }) => (
          <Button
            key={format}
            variant="outline"
            disabled={isPending}
            loading={isPending && variables?.format === format}
            busyLabel={EXPORT_FORMAT_NAMES[format]}
            onClick={() => exportAs(format)}
            className="h-18 flex-col gap-1 rounded-card border-line text-caption"
          >
            <Icon aria-hidden className={color} />
            {EXPORT_FORMAT_NAMES[format]}
          </Button>
        ))}
      </div>
      {exporting.data?.kind === 'waits' && variables && isOfThisReport(variables) && (
        <Button asChild className="mt-3 w-full">
          <a href={exporting.data.address} target="_blank" rel="noopener noreferrer" onClick={tellIfDoubtful}>
            {`باز کردن فایل ${EXPORT_FORMAT_NAMES[variables.format]}`}
          </a>
        </Button>
      )}
    </SectionGroup>
  )
}
