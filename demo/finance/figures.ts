import { formerMembers, type Records } from '../salon'
import {
  fixedWages,
  invoices,
  payments,
  type StoredInvoice,
  type StoredLine,
  type StoredPayment,
  type StoredRequest,
} from './entries'

const STAFF_SHARE_PERCENT = 40

export const sumOf = <Item>(items: readonly Item[], rials: (item: Item) => number): number =>
  items.reduce((sum, item) => sum + rials(item), 0)

/** Rounded down; the product may be too large for a number. */
export const shareOf = (rials: number, part: number, whole: number): number =>
  whole === 0 ? 0 : Number((BigInt(rials) * BigInt(part)) / BigInt(whole))

/** Nobody can pay out single rials. */
const toWholeToman = (rials: number): number => rials - (rials % 10)

export const amountOf = ({ unitRials, quantity }: StoredLine): number => unitRials * quantity

export const subtotalOf = ({ lines }: Pick<StoredInvoice, 'lines'>): number => sumOf(lines, amountOf)

export const finalOf = (invoice: StoredInvoice): number => subtotalOf(invoice) - invoice.discountRials

/**
 * What transfers have brought beyond the price, each payment covering in its turn what was open. Such a transfer has to
 * be reversed; what was taken at the desk on top is left to the customer's credit.
 */
function transferExcessOf(received: readonly StoredPayment[], final: number): number {
  let open = final
  return sumOf(received, ({ amountRials, requestId }) => {
    const allocated = Math.min(amountRials, open)
    open -= allocated
    return requestId ? amountRials - allocated : 0
  })
}

/** Always: final + excess = paid + open. */
export function balanceOf(records: Records, invoice: StoredInvoice) {
  const counted = payments(records)
    .where('invoiceId', invoice.id)
    .filter(({ reversedAt }) => !reversedAt)
  const final = finalOf(invoice)
  const paid = sumOf(counted, ({ amountRials }) => amountRials)
  const deposit = sumOf(counted, ({ kind, amountRials }) => (kind === 'deposit' ? amountRials : 0))
  const [open, excess] = [Math.max(0, final - paid), Math.max(0, paid - final)]
  return { final, paid, deposit, open, excess, transferExcess: transferExcessOf(counted, final) }
}

/** What the customer still owes: nothing once the invoice is cancelled. */
export const dueOf = (records: Records, invoice: StoredInvoice): number =>
  invoice.cancellation ? 0 : balanceOf(records, invoice).open

/** What she paid too much. The money of a cancelled invoice is kept or refunded whole instead. */
export const creditOf = (records: Records, invoice: StoredInvoice): number =>
  invoice.cancellation ? 0 : balanceOf(records, invoice).excess

export function statusOf(records: Records, invoice: StoredInvoice): string {
  if (invoice.cancellation) return invoice.cancellation.state
  const { open, deposit } = balanceOf(records, invoice)
  if (open === 0) return 'settled'
  return deposit > 0 ? 'deposit_received' : 'unpaid'
}

export function documentStatusOf({ cancellation, appointmentId, closedAt, recognizedAt }: StoredInvoice) {
  if (cancellation) return 'voided'
  return (appointmentId ? closedAt : recognizedAt) ? 'finalized' : 'draft'
}

/** Each line with its part of the discount and what its member earns by it, in whole toman. */
export function splitLines(records: Records, invoice: StoredInvoice) {
  let [discountLeft, amountLeft] = [invoice.discountRials, subtotalOf(invoice)]
  return invoice.lines.map((line) => {
    const share = toWholeToman(shareOf(discountLeft, amountOf(line), amountLeft))
    amountLeft -= amountOf(line)
    // What has no room in the lines that follow stays here, so the last one also takes odd rials.
    const discount = Math.max(share, discountLeft - amountLeft)
    discountLeft -= discount
    const discounted = amountOf(line) - discount
    const earning =
      fixedWages(records).get(line.personnelId ?? '')?.rials ??
      toWholeToman(shareOf(discounted, STAFF_SHARE_PERCENT, 100))
    return { line, discount, discounted, earning, overflows: earning > discounted }
  })
}

/** Income as it is recognised: an invoice's final amount, or the deposit that was kept of a cancelled visit. */
export function listIncome(records: Records, businessId: string) {
  return invoices(records)
    .where('businessId', businessId)
    .flatMap((invoice) => {
      const { cancellation, recognizedAt } = invoice
      if (cancellation?.state === 'deposit_kept') {
        return [{ invoice, occurredAt: cancellation.at, amountRials: balanceOf(records, invoice).paid }]
      }
      return recognizedAt && !cancellation ? [{ invoice, occurredAt: recognizedAt, amountRials: finalOf(invoice) }] : []
    })
}

export const requestedOf = ({ baseRials, suffixToman }: StoredRequest): number => baseRials + suffixToman * 10

/** The customer says that she has paid, and nobody has matched it against the bank yet. */
export const isDeclared = ({ status }: StoredRequest): boolean =>
  status === 'awaiting_confirmation' || status === 'additional_information_needed'

export const isActionable = (request: StoredRequest): boolean => request.status === 'open' || isDeclared(request)

export const customerNameOf = (records: Records, { customerId, customerName }: StoredInvoice): string | null =>
  records.customers.get(customerId ?? '')?.name ?? customerName

/** Also of a member who has left. */
export function staffNameOf(records: Records, personnelId: string | null): string {
  const member = records.members.get(personnelId ?? '') ?? formerMembers(records).get(personnelId ?? '')
  return records.users.get(member?.userId ?? '')?.name ?? ''
}

export const newestFirst =
  <Field extends string>(field: Field) =>
  (a: Record<Field, string>, b: Record<Field, string>): number =>
    Date.parse(b[field]) - Date.parse(a[field])
