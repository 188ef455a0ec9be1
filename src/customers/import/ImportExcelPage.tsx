/*
 * Lets the user pick a customer file, reads its rows in the browser and hands them to the import
 * flow, which checks them by a dry run at once. The hook from useCustomerImport owns the selection
 * and both runs; the page adds the reading state and the toasts for files that never become a
 * selection. A pick travels from the hidden input through read to flow.choose, and comes back as
 * flow.selection, from which the file name and the row list are drawn.
 */
import { Download, FileSpreadsheet, Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useStay, useWrite } from '@/session/writes/use-write'
import { formatNumber } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { saveFile } from '@/ui/device/save-file'
import { FormSection } from '@/ui/fields/FormSection'
import { toast } from '@/ui/toasts/toast'
import { CustomerImportScreen } from './CustomerImportScreen'
import { ImportRowList } from './ImportRowList'
import { useDownloadTemplateMutation } from './import-customers'
import { CUSTOMER_IMPORT_ACCEPT, CUSTOMER_IMPORT_TEMPLATE_FILE, isAcceptedImportFile } from './import-rules'
import { MissingReaderError, readImportFile } from './read-import-file'
import { useCustomerImport } from './use-customer-import'

/** Brings in the customers of a workbook or a CSV file. */
export function ImportExcelPage() {
  const { t } = useTranslation('customers')
  const flow = useCustomerImport()
  const beginStay = useStay()
  const [isReading, setIsReading] = useState(false)
  // The flow also takes picked contacts, which have no file, and before the first choice it has no
  // selection. Both cases give null here, so neither a file name nor a row list is drawn.
  const chosen = flow.selection && 'file' in flow.selection ? flow.selection : null

  async function read(file: File) {
    // Refused by its ending before any state changes: "a.xls" gives a toast, and an earlier
    // selection stays as it was.
    if (!isAcceptedImportFile(file)) return void toast.error(t('create.bulk.invalidFile'))
    // Begun before the await, because hasStayed is asked after it. A file whose reading ends once
    // she has gone must not start a check.
    const hasStayed = beginStay()
    setIsReading(true)
    try {
      const selection = await readImportFile(file)
      // A sheet with a header and nothing below it has no rows. It is not passed on, so the former
      // selection survives.
      if (selection.rows.length === 0) toast.error(t('create.bulk.noFileRows'))
      else if (hasStayed()) flow.choose(selection)
    } catch (error) {
      // A reader that could not be fetched is a matter of the connection, and another try may
      // help. Other errors, such as a quote that never closes, are put down to the file.
      const isReaderMissing = error instanceof MissingReaderError
      toast.error(t(isReaderMissing ? 'create.bulk.connectionError' : 'create.bulk.unreadableFile'))
    }
    // Success, an empty file and a caught error all come through here, so the button does not keep
    // loading.
    setIsReading(false)
  }

  // The list is keyed by the idempotency key: a new selection gets a new key and starts again at
  // its first rows, while a repeated check or a failed commit keeps the key and the rows already
  // unfolded.
  return (
    <CustomerImportScreen
      flow={flow}
      isReading={isReading}
      source={<FileSource file={chosen?.file} isReading={isReading} disabled={flow.isBusy} onChoose={read} />}
      rows={
        chosen && (
          <ImportRowList
            key={flow.idempotencyKey}
            title={t('create.bulk.fileTitle')}
            subtitle={t('create.bulk.rowCount', { total: formatNumber(chosen.rows.length) })}
            rows={chosen.rows}
          />
        )
      }
    />
  )
}

interface FileSourceProps {
  file: File | undefined
  isReading: boolean
  disabled: boolean
  onChoose: (file: File) => void
}

function FileSource({ file, isReading, disabled, onChoose }: FileSourceProps) {
  const { t } = useTranslation('customers')
  const chooser = useRef<HTMLInputElement>(null)
  // A write of its own, apart from the flow: fetching the template neither disables the chooser
  // nor counts as an import.
  const template = useWrite(useDownloadTemplateMutation(useBusinessId()))
  const downloadTemplate = () =>
    template.send(undefined, {
      onDone: (content) => saveFile(content, CUSTOMER_IMPORT_TEMPLATE_FILE),
      onFailed: () => toast.error(t('create.bulk.templateError')),
    })
  return (
    <FormSection title={t('create.bulk.excel.sourceTitle')} subtitle={t('create.bulk.excel.guide')}>
      {file && (
        <p className="flex items-center gap-2 font-semibold text-body-2 text-ink">
          <FileSpreadsheet aria-hidden strokeWidth={1.75} className="size-5 shrink-0 text-ink-3" />
          <bdi className="truncate">{file.name}</bdi>
        </p>
      )}
      <input
        ref={chooser}
        type="file"
        accept={CUSTOMER_IMPORT_ACCEPT}
        hidden
        onChange={({ target }) => {
          // Taken out first, since emptying the input also clears its list of files.
          const picked = target.files?.[0]
          // Emptied, the chooser tells of the same file again.
          target.value = ''
          // A chooser closed without a file changes nothing.
          if (picked) onChoose(picked)
        }}
      />
      <div className="grid grid-cols-2 gap-2 *:px-2">
        <Button
          variant={file ? 'outline' : 'default'}
          loading={isReading}
          disabled={disabled}
          onClick={() => chooser.current?.click()}
        >
          <Upload aria-hidden />
          {t(file ? 'create.bulk.replaceFile' : 'create.bulk.chooseFile')}
        </Button>
        <Button variant="outline" loading={template.isPending} onClick={downloadTemplate}>
          <Download aria-hidden />
          {t('create.bulk.downloadTemplate')}
        </Button>
      </div>
    </FormSection>
  )
}
