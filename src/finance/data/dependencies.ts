/** The reads that a write makes stale, each by the first word of its key: `invoice` means the invoice of any visit. */
export type Dependencies = readonly string[]

export const ledgerDependencies: Dependencies = ['ledger-summary', 'movements', 'report-v2']

export const paymentDependencies: Dependencies = [
  ...ledgerDependencies,
  'ledger-invoices',
  'ledger-invoice',
  'invoice',
  'report-collections',
  'reviews',
  'instructions',
]

export const earningsDependencies: Dependencies = [...ledgerDependencies, 'earnings', 'report-earnings']
