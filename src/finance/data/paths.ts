export const invoicePath = (invoiceId: string) => `/finance/invoices/${encodeURIComponent(invoiceId)}`

export const receiptPath = (invoiceId: string) => `${invoicePath(invoiceId)}/receipt`

export const reviewPath = (requestId: string) => `/finance/reviews/${encodeURIComponent(requestId)}`

/** The visit's own page, scrolled to its invoice. */
export const visitInvoicePath = (appointmentId: string) => `/appointments/${encodeURIComponent(appointmentId)}#factor`

/** The page's way back then leads to `returnTo`, not to its usual parent. */
export const withReturnTo = (path: string, returnTo: string) =>
  `${path}${path.includes('?') ? '&' : '?'}${new URLSearchParams({ returnTo })}`

/** The list with nothing but this transfer: its rows don't say whose money they are about. */
export const reconciliationPath = (request: string) => `/finance/reconciliations?${new URLSearchParams({ request })}`

export const expensePath = (expenseId: string) => `/finance/expenses/${encodeURIComponent(expenseId)}`
