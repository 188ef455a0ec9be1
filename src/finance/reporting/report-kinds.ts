/**
 * Holds what sets the ledger reports apart: their kinds, the columns to use when an answer brings
 * none, and the chart that belongs to a kind. The types are derived from the lists, so that the
 * lists can also check values at run time, as the address hook does with kinds and the parser with
 * formats. A new kind won't compile until it has default columns.
 */
export const FINANCE_REPORT_KINDS = [
  'receivables',
  'payables',
  'refunds',
  'advances',
  'cash-variances',
  'expenses',
  'changes',
] as const

export type FinanceReportKind = (typeof FINANCE_REPORT_KINDS)[number]

/**
 * The parser drops any column whose format is not in this list.
 */
export const COLUMN_FORMATS = ['rial', 'text', 'date', 'status'] as const

export interface FinanceReportColumn {
  /** The row's field. */
  key: string
  /**
   * Key of a text, not the text itself. The defaults below use keys such as
   * `reports.columns.open`; an answer may bring keys of another form.
   */
  labelKey: string
  format: (typeof COLUMN_FORMATS)[number]
}

/**
 * `column('openRials', 'open', 'rial')` reads the field `openRials` under the label
 * `reports.columns.open`. Without a third argument the value is shown as text.
 */
const column = (key: string, label: string, format: FinanceReportColumn['format'] = 'text'): FinanceReportColumn => ({
  key,
  labelKey: `reports.columns.${label}`,
  format,
})

/**
 * Columns that several reports share. The reports hold the same objects, so a change to one of
 * these reaches all of them.
 */
const CUSTOMER = column('customerName', 'customer')
const AMOUNT = column('amountRials', 'amount', 'rial')
const STATUS = column('status', 'status', 'status')
const CREATED = column('createdAt', 'created', 'date')

/** The columns of a report whose answer names none. */
export const FINANCE_REPORT_DEFAULT_COLUMNS: Record<FinanceReportKind, readonly FinanceReportColumn[]> = {
  receivables: [
    CUSTOMER,
    column('openRials', 'open', 'rial'),
    column('recognizedOn', 'recognized', 'date'),
    column('bucket', 'bucket'),
  ],
  payables: [CUSTOMER, column('balanceRials', 'balance', 'rial')],
  refunds: [CUSTOMER, AMOUNT, STATUS, column('method', 'method'), CREATED],
  advances: [column('personnelName', 'personnel'), AMOUNT, STATUS, CREATED],
  'cash-variances': [
    STATUS,
    column('differenceRials', 'difference', 'rial'),
    column('countedRials', 'counted', 'rial'),
    column('expectedRials', 'expected', 'rial'),
    column('classificationTarget', 'target'),
    column('accountantReview', 'note'),
    column('openedAt', 'opened', 'date'),
  ],
  expenses: [
    column('category', 'category'),
    AMOUNT,
    column('payee', 'payee'),
    STATUS,
    column('occurredAt', 'occurred', 'date'),
  ],
  changes: [column('action', 'action'), column('entityType', 'entity'), column('reason', 'reason'), CREATED],
}

/**
 * Names the field under `charts` in the answer that feeds the donut. A kind that isn't listed has
 * no donut, even if the answer brings charts.
 */
export const FINANCE_REPORT_CHART_KEYS: Partial<Record<FinanceReportKind, string>> = {
  receivables: 'receivablesByAging',
  expenses: 'expensesByCategory',
}
