/*
 * Lists import rows a page at a time, so that a long file does not fill the screen at once. The
 * count of rows shown lives in the component and grows with the button; a caller starts it afresh
 * by changing the key.
 */
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import type { ImportPreviewRow } from './import-rows'

const IMPORT_PREVIEW_PAGE_SIZE = 20

interface ImportRowListProps<Row> {
  title: string
  subtitle: string
  rows: readonly Row[]
  renderAction?: (row: Row) => ReactNode
}

/**
 * Generic, so that renderAction gets the caller's own row type with its extra fields. Row numbers
 * serve as keys and must be unique within the list.
 */
export function ImportRowList<Row extends ImportPreviewRow>({ rows, renderAction, ...texts }: ImportRowListProps<Row>) {
  const { t } = useTranslation('customers')
  // With 45 rows it goes 20, 40, 60; slice allows the overrun, and the button goes once 60 is no
  // longer below 45.
  const [shown, setShown] = useState(IMPORT_PREVIEW_PAGE_SIZE)
  return (
    <FormSection {...texts} className="gap-1">
      <ul className="divide-y divide-hairline">
        {rows.slice(0, shown).map((line) => (
          <li key={line.row} className="flex min-h-13 items-center gap-3 py-1.5">
            <div className="min-w-0 flex-1">
              <p className="truncate font-semibold text-body-2 text-ink">
                {line.name || (!line.phone && t('create.bulk.rowLabel', { row: toPersianDigits(line.row) }))}
              </p>
              {line.phone && (
                <p dir="ltr" className="truncate text-end text-caption text-ink-3">
                  {toPersianDigits(line.phone)}
                </p>
              )}
            </div>
            {renderAction?.(line)}
          </li>
        ))}
      </ul>
      {shown < rows.length && (
        <Button variant="outline" onClick={() => setShown(shown + IMPORT_PREVIEW_PAGE_SIZE)}>
          {t('create.bulk.moreRows')}
        </Button>
      )}
    </FormSection>
  )
}
