/*
 * Offers two CSV files for the range on the page: the collections, and the ledger report that is
 * chosen at the moment. Each entry in the list carries its own way to fetch the text, so one
 * download function serves both buttons. One shared piece of state lets a single download run at a
 * time. Those who may not export see a note in place of the buttons.
 */
import { Download } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Button } from '@/ui/Button'
import { saveFile } from '@/ui/device/save-file'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { toast } from '@/ui/toasts/toast'
import { exportCollectionReport, exportFinanceReportV2 } from '../data/calls'
import { canExportFinance, useFinancePermissions } from '../data/permissions'
import type { FinanceReportKind } from './report-kinds'
import type { FinanceReportWindow } from './report-window'

export function FinanceCsvExportCard({ kind, since, until, v2To }: FinanceReportWindow & { kind: FinanceReportKind }) {
  const { t } = useTranslation('finance')
  const businessId = useBusinessId()
  // Name of the file being fetched, or null. Any name disables both buttons, but only the button
  // of that name shows the spinner.
  const [running, setRunning] = useState<string | null>(null)
  if (!canExportFinance(useFinancePermissions()))
    return <Section title={t('reports.csv')} subtitle={t('reports.csvDenied')} />

  // The name is React key, mark of the running download and file name in one, so the two must
  // differ. They do, as no report kind is called "collections".
  const files = [
    {
      name: 'collections',
      label: t('reports.collections'),
      read: () => exportCollectionReport(businessId, since, until),
    },
    {
      name: kind,
      label: t(`reports.kinds.${kind}`),
      // The ledger report ends at `v2To`, where the collections end at `until`; the two calls
      // don't take the same end.
      read: () => exportFinanceReportV2(businessId, kind, { from: since, to: v2To }),
    },
  ]

  // A failed fetch and a failed save both end in the same message. The catch lets nothing through,
  // so the reset after it runs either way and the buttons come back.
  async function download({ name, read }: (typeof files)[number]) {
    setRunning(name)
    try {
      saveFile(new Blob([await read()], { type: 'text/csv;charset=utf-8' }), `${name}.csv`)
    } catch {
      toast.error(t('reports.exportFailed'))
    }
    setRunning(null)
  }

  return (
    <SectionGroup title={t('reports.csv')}>
      <div className="grid grid-cols-2 gap-3">
        {files.map((file) => (
          <Button
            key={file.name}
            variant="outline"
            disabled={running !== null}
            loading={running === file.name}
            busyLabel={file.label}
            onClick={() => void download(file)}
            className="h-18 flex-col gap-1 rounded-card border-line px-2 text-caption"
          >
            <Download aria-hidden />
            {file.label}
          </Button>
        ))}
      </div>
    </SectionGroup>
  )
}
