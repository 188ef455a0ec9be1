/*
 * Gathers the finance endpoints, the seeds, the listeners and the expiry of requests into one
 * `area` record. It holds no rules of its own: a visit that changes status and a customer who is
 * removed reach the books through `on`, and the declare control is called by the tests under
 * `/__demo`.
 */
import type { Area } from '../area'
import { customerPaymentEndpoints } from './customer-payments'
import { earningEndpoints } from './earnings'
import { invoiceEndpoints } from './invoices'
import { ledgerEndpoints } from './ledger'
import { reportEndpoints } from './reports'
import { declareControl, expireRequests } from './requests'
import { reviewEndpoints } from './reviews'
import { seedInvoices } from './seed'
import { seedBooks } from './seed-books'
import { settingsEndpoints } from './settings'
import { followRemoval, followVisit, visitInvoiceEndpoints } from './visit-invoices'

/** The salon's books. They are kept whether or not the app is built with the finance desk. */
export const area: Area = {
  endpoints: [
    ...invoiceEndpoints,
    ...visitInvoiceEndpoints,
    ...customerPaymentEndpoints,
    ...reviewEndpoints,
    ...settingsEndpoints,
    ...earningEndpoints,
    ...ledgerEndpoints,
    ...reportEndpoints,
  ],
  seed: (records, plan) => {
    seedInvoices(records, plan)
    seedBooks(records, plan)
  },
  catchUp: expireRequests,
  on: { visitStatusChanged: followVisit, customerRemoved: followRemoval },
  controls: { '/finance/declare': declareControl },
}
