/*
 * Maps the checkout, payment and wallet addresses to their screens. A gateway return lands on
 * PAYMENT_RETURN_PATH, where a small component copies a few query parameters and moves on to
 * PAYMENT_RESULT_PATH, so the result page does not get the rest of the address. The screens are
 * passed to lazyPage as dynamic imports that pick one named export. The handles carry the title
 * key and the way back.
 */
import { Navigate, useSearchParams } from 'react-router'
import { lazyPage } from '@/shell/page/lazy-page'
import type { AppRoute } from '@/shell/page/route-handle'
import { DEFAULT_CHECKOUT_RETURN_PATH } from './checkout/checkout-product'
import { PAYMENT_RESULT_PATH, PAYMENT_RETURN_PATH } from './gateway/payment-return-destination'

/** Of all that the gateway puts into the address, the result page gets what it reads. */
function PaymentReturnRedirect() {
  const [returned] = useSearchParams()
  const query = new URLSearchParams()
  // Absent and empty values are both dropped: ?status=failed&ref=&x=1 goes on as ?status=failed.
  for (const name of ['status', 'ref', 'checkoutId', 'checkoutNumber']) {
    const value = returned.get(name)
    if (value) query.set(name, value)
  }
  // Replacing the history entry matters: with a pushed one, going back from the result would land
  // here and be sent forward again.
  return <Navigate to={{ pathname: PAYMENT_RESULT_PATH, search: String(query) }} replace />
}

/**
 * Shared by the new checkout and the redirect.
 */
const checkoutHandle = {
  title: 'payment:checkout.title',
  back: DEFAULT_CHECKOUT_RETURN_PATH,
  backSearchParam: 'returnTo',
} as const

/** What the salon pays for the app's services, and with what. */
export const PAYMENT_ROUTES: AppRoute[] = [
  {
    path: '/payment/checkouts/new',
    element: lazyPage(() => import('./checkout/CheckoutRoute').then((module) => module.CheckoutRoute)),
    handle: checkoutHandle,
  },
  { path: PAYMENT_RETURN_PATH, element: <PaymentReturnRedirect />, handle: checkoutHandle },
  { path: '/payment/checkout', element: <Navigate to={DEFAULT_CHECKOUT_RETURN_PATH} replace /> },
  {
    path: PAYMENT_RESULT_PATH,
    element: lazyPage(() => import('./payment-result/PaymentResultPage').then((module) => module.PaymentResultPage)),
    handle: { title: 'payment:return.title', back: '/dashboard' },
  },
  {
    path: '/wallet',
    element: lazyPage(() => import('./wallet/WalletPage').then((module) => module.WalletPage)),
    handle: { title: 'wallet:title', back: '/settings', showBottomNav: true },
  },
  {
    path: '/wallet/invoices',
    element: lazyPage(() => import('./wallet/invoices/WalletInvoicesPage').then((module) => module.WalletInvoicesPage)),
    handle: { title: 'wallet:invoices.title', back: '/wallet', showBottomNav: true },
  },
  {
    path: '/wallet/invoices/:invoiceId',
    element: lazyPage(() =>
      import('./wallet/invoices/WalletInvoiceDetailPage').then((module) => module.WalletInvoiceDetailPage),
    ),
    handle: { title: 'wallet:invoices.detail.title', back: '/wallet/invoices', showBottomNav: true },
  },
]
