/*
 * Shows the figures of an import run and, folded away below them, the rows that the service
 * refused. The same card serves the dry run and the import itself; isResult changes the titles,
 * the label of the first figure and the note. Refusals pass through isolatePhone and
 * formatImportErrors to become plain lines, which RefusedRows lays out in blocks.
 */
import { useTranslation } from 'react-i18next'
import { isNonBlankText } from '@/session/query-helpers'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber, toPersianDigits } from '@/shared/digits'
import type { CustomerImportSummary } from '@/shared/lib/api/openapi/records/customers'
import { isRecord } from '@/shared/record'
import { FormSection } from '@/ui/fields/FormSection'
import { formatImportErrors } from './import-rules'

interface ImportSummaryCardProps {
  summary: CustomerImportSummary
  /** Of the import itself, not of its dry run. */
  isResult?: boolean
}

/** In a Persian line, the groups of "+98 912 111" would otherwise stand in reverse. */
const isolatePhone = (entry: unknown): unknown =>
  isRecord(entry) && isNonBlankText(entry.phone) ? { ...entry, phone: `\u2066${entry.phone}\u2069` } : entry

export function ImportSummaryCard({ summary, isResult = false }: ImportSummaryCardProps) {
  const { t } = useTranslation('customers')
  const { created, skipped, failed } = summary
  // The errors may be absent. Infinity lifts the formatter's default limit of five, so every line
  // it makes can be scrolled to. Entries without a message yield no line, so there can be fewer
  // lines than the failed figure says.
  const refusals = formatImportErrors((summary.errors ?? []).map(isolatePhone), Number.POSITIVE_INFINITY)
  // In a dry run the created figure means customers who would be added, hence "ready", no settled
  // colour, and a note that depends on whether there are any.
  return (
    <>
      <FormSection title={t(isResult ? 'create.bulk.resultTitle' : 'create.bulk.previewTitle')} className="gap-2">
        <div role="status">
          <dl className="grid grid-cols-3 gap-4">
            <Figure
              label={t(isResult ? 'create.bulk.created' : 'create.bulk.ready')}
              value={created}
              className={isResult && created > 0 && 'text-settled'}
            />
            <Figure label={t('create.bulk.skipped')} value={skipped} />
            <Figure label={t('create.bulk.failed')} value={failed} className={failed > 0 && 'text-danger'} />
          </dl>
        </div>
        {!isResult && (
          <p className="mt-1 text-caption text-ink-3">
            {t(created > 0 ? 'create.bulk.reviewNote' : 'create.bulk.noNewCustomers')}
          </p>
        )}
      </FormSection>
      {refusals.length > 0 && (
        <FormSection title={t('create.bulk.errorsTitle')} collapsible defaultOpen={false}>
          <RefusedRows lines={refusals} />
        </FormSection>
      )}
    </>
  )
}

/**
 * The term precedes its value in the markup, as a description list needs, and the reversed column
 * puts the number on top. A false className lets callers write a bare condition.
 */
function Figure({ label, value, className }: { label: string; value: number; className?: string | false }) {
  return (
    <div className="flex flex-col-reverse">
      <dt className="text-ink-3 text-small">{label}</dt>
      <dd className={joinClassNames('font-bold text-ink text-title-2', className)}>{formatNumber(value)}</dd>
    </div>
  )
}

/**
 * Tied to the 1400px below: 50 lines of 28px each (leading-7 at a 16px root). Change one and the
 * other must follow, or the scrollbar jumps as blocks come into sight.
 */
const LINES_PER_BLOCK = 50

/** A whole file may be refused row by row: the lines come in blocks, of which only those in sight are laid out. */
function RefusedRows({ lines }: { lines: string[] }) {
  const { t } = useTranslation('customers')
  // For 120 lines the starts are 0, 50 and 100, and the last block holds 20.
  const starts = Array.from(
    { length: Math.ceil(lines.length / LINES_PER_BLOCK) },
    (_, block) => block * LINES_PER_BLOCK,
  )
  // The first block is laid out at once, as it is in sight on opening. The line breaks of the
  // joined text show because of whitespace-pre-line.
  return (
    <section
      aria-label={t('create.bulk.errorsTitle')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to be able to scroll it
      tabIndex={0}
      className="focus-ring max-h-80 overflow-y-auto whitespace-pre-line text-caption text-ink-2 leading-7 wrap-anywhere"
    >
      {starts.map((start) => (
        <p
          key={start}
          className={start > 0 ? '[contain-intrinsic-block-size:auto_1400px] [content-visibility:auto]' : undefined}
        >
          {toPersianDigits(lines.slice(start, start + LINES_PER_BLOCK).join('\n'))}
        </p>
      ))}
    </section>
  )
}
