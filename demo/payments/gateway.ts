/*
 * Draws a payment page for one stored attempt and settles it when one of its three buttons is
 * pressed. The attempt is looked up first, then checked for being payable; only then does a POST
 * settle it, while another method draws the choice. Settling stores the result on the attempt
 * before the checkout or the wallet is touched. A settled or unpayable attempt ends in a redirect
 * to its own returnUrl, with the result in the query.
 */
import { formatNumber } from '@/shared/digits'
import type { DemoPage } from '../area'
import type { Salon } from '../salon'
import { attempts, isPayable, type PaymentAttempt } from './attempts'
import { checkouts, markPaid } from './checkouts'
import { creditTopUp } from './wallet'

const STYLE = `
  body { margin: 0; min-height: 100dvh; display: grid; place-items: center; background: #f4f3f7; color: #1b1825;
    font: 15px/1.6 Vazirmatn, Tahoma, sans-serif; text-align: center }
  main { box-sizing: border-box; width: min(100% - 24px, 380px); padding: 28px 16px 16px; border-radius: 16px; background: #fff }
  h1 { margin: 0; font-size: 17px } p { margin: 4px 0; color: #6a6776 }
  .amount { margin: 24px 0; color: inherit; font-size: 28px; font-weight: 700 }
  form { display: grid; gap: 8px }
  button { height: 48px; border: 1px solid #d6d4dd; border-radius: 12px; background: #fff; color: inherit; font: inherit; cursor: pointer }
  button:first-child { border: 0; background: #047857; color: #fff; font-weight: 700 }`

function drawPage(body: string, status = 200): Response {
  const html = `<!doctype html><html lang="fa" dir="rtl"><meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1"><link rel="icon" href="data:,">
    <title>درگاه پرداخت نمایشی</title><style>${STYLE}</style>
    <main><h1>درگاه پرداخت نمایشی</h1>${body}</main></html>`
  // With no-store, going back after a payment asks the server again, so isPayable is checked anew
  // instead of an old choice being shown.
  return new Response(html, { status, headers: { 'content-type': 'text/html', 'cache-control': 'no-store' } })
}

/**
 * Each formaction holds just a query, so the browser posts to the current path and the attempt's
 * id stays in it.
 */
const drawChoice = ({ amount }: PaymentAttempt) =>
  drawPage(`<p>این درگاه نمایشی است و پولی جابه‌جا نمی‌شود.</p>
    <p class="amount">${formatNumber(amount)} ریال</p>
    <form method="post">
      <button formaction="?outcome=pay">پرداخت</button>
      <button formaction="?outcome=fail">پرداخت ناموفق</button>
      <button formaction="?outcome=expire">پایان مهلت پرداخت</button>
    </form>`)

/** Without a reason it is a success. A top-up returns without a checkout. */
function sendBack(salon: Salon, { returnUrl, checkoutId }: PaymentAttempt, reason?: string): Response {
  const address = new URL(returnUrl)
  const checkout = checkouts(salon).get(checkoutId ?? '')
  // Replaces whatever query returnUrl had. An expired top-up gives status=failed and
  // ref=session_expired; an undefined reason or checkout spreads to nothing.
  address.search = String(
    new URLSearchParams({
      status: reason ? 'failed' : 'success',
      ...(reason && { ref: reason }),
      ...(checkout && { checkoutId: checkout.id, checkoutNumber: String(checkout.number) }),
    }),
  )
  // 303 makes the browser follow a POST with a GET.
  return Response.redirect(address, 303)
}

function settle(salon: Salon, attempt: PaymentAttempt, outcome: string | null): Response {
  // Any outcome other than pay and expire, a missing one included, counts as payment_failed.
  const failure = outcome === 'pay' ? undefined : outcome === 'expire' ? 'session_expired' : 'payment_failed'
  // The stored failure is what a later visit to the same attempt is answered with.
  attempts(salon).put({ ...attempt, isUsed: true, failure })
  if (failure) return sendBack(salon, attempt, failure)
  const checkout = checkouts(salon).get(attempt.checkoutId ?? '')
  if (checkout) markPaid(salon, checkout)
  else creditTopUp(salon, attempt.businessId, attempt.amount)
  return sendBack(salon, attempt)
}

export const gatewayPage: DemoPage = ({ salon, method, params, query }) => {
  const attempt = attempts(salon).get(params.id ?? '')
  if (!attempt) return drawPage('<p>چنین پرداختی وجود ندارد.</p>', 404)
  if (!isPayable(salon, attempt)) {
    // A stored failure goes first. A used attempt without one was paid, so paying twice gives
    // already_completed; an unused one is reported as expired.
    return sendBack(salon, attempt, attempt.failure ?? (attempt.isUsed ? 'already_completed' : 'session_expired'))
  }
  return method === 'POST' ? settle(salon, attempt, query.get('outcome')) : drawChoice(attempt)
}
