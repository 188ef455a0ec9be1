import type { Area } from '../area'
import { customerPaymentEndpoints } from './customer-payments'
import { invoiceEndpoints } from './invoices'
import { declareControl, expireRequests } from './requests'
import { reviewEndpoints } from './reviews'
import { seedInvoices } from './seed'
import { settingsEndpoints } from './settings'
import { followVisit, visitInvoiceEndpoints } from './visit-invoices'

/** The salon's books. They are kept whether or not the app is built with the finance desk. */
export const area: Area = {
  endpoints: [
    ...invoiceEndpoints,
    ...visitInvoiceEndpoints,
    ...customerPaymentEndpoints,
    ...reviewEndpoints,
    ...settingsEndpoints,
  ],
  seed: seedInvoices,
  catchUp: expireRequests,
  on: { visitStatusChanged: followVisit },
  controls: { '/finance/declare': declareControl },
}
