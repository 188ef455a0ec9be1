/*
 * Divides the app's addresses among named areas and turns an address pattern into an address that
 * can be opened. findAreaName gives a pattern to the area with the longest fitting start.
 * fillParameters then fills in the star and the parameters with the help of that area's id
 * sources, which either read a record from the salon as its owner or return a fixed value. A
 * parameter without a source or without a record stops the work with an error that names the
 * pattern.
 */
import { accounts, type Salon } from '../support/journey'

/** Finds a value for a parameter of an address. */
type IdSource = (salon: Salon) => Promise<string | undefined>

export interface SweptArea {
  /** The starts of its addresses. Where two areas fit, the longer start decides. */
  under: string[]
  /**
   * Keyed by the parameter's name without its colon. The same name may have another source in
   * another area, as invoiceId has in payments and finance.
   */
  ids?: Record<string, IdSource>
  isSignedOut?: boolean
}

type Row = Record<string, string>

/** A field of the first record that the owner gets from a list, be it plain or `{ items }`. */
const firstOf =
  (path: string, field = 'id'): IdSource =>
  async (salon) => {
    const list = await salon.call<Row[] | { items: Row[] }>(accounts.owner, 'GET', path)
    // An empty list gives undefined here and no error; fillParameters then reports which pattern
    // lacks its record.
    return (Array.isArray(list) ? list : list.items)[0]?.[field]
  }

const firstInBusiness = (path: string, field?: string) => firstOf(`/business/toranj${path}`, field)

const always =
  (value: string): IdSource =>
  async () =>
    value

export const AREAS: Record<string, SweptArea> = {
  // Every address starts with a slash: what no other area claims is looked at here.
  frame: { under: ['/'], ids: { token: always(accounts.invitationToken) } },

  'sign-in': { under: ['/auth'], isSignedOut: true },

  appointments: {
    under: ['/dashboard', '/appointments', '/maintenance'],
    ids: { appointmentId: firstInBusiness('/appointments') },
  },

  services: { under: ['/services'], ids: { serviceId: firstInBusiness('/services') } },

  team: { under: ['/personnel', '/settings/team'], ids: { personnelId: firstInBusiness('/personnel') } },

  hours: {
    under: [
      '/blocked-time',
      '/blocked-times',
      '/working-hours',
      '/settings/operations',
      '/settings/working-hours',
      '/settings/my-schedule',
    ],
    ids: { blockedTimeId: firstInBusiness('/blocked-times') },
  },

  customers: { under: ['/customers'], ids: { customerId: firstInBusiness('/customers') } },

  sms: {
    under: ['/customers/sms-campaigns', '/settings/sms', '/settings/sms-packages'],
    ids: { campaignId: firstInBusiness('/sms/campaigns') },
  },

  feedback: { under: ['/customers/feedback', '/settings/feedback'] },

  reports: { under: ['/reports'] },

  business: { under: ['/settings/workspace', '/settings/website'] },

  payments: { under: ['/wallet', '/payment'], ids: { invoiceId: firstInBusiness('/invoices') } },

  support: {
    under: ['/tickets', '/notifications', '/r', '/settings/notifications', '/settings/invite-friends'],
    ids: { ticketId: firstOf('/tickets'), code: always('NEGAR') },
  },

  finance: {
    under: ['/finance'],
    ids: {
      invoiceId: always('invoice-odd'),
      requestId: firstInBusiness('/salon-finance/payment-reviews'),
      expenseId: firstInBusiness('/salon-finance/expenses'),
      kind: always('expense'),
      movementId: firstInBusiness('/salon-finance/movements?kind=expense'),
      appointmentId: firstInBusiness('/salon-finance/payment-reviews', 'appointmentId'),
    },
  },
}

export function findAreaName(address: string): string | undefined {
  // The added slash lets a start claim whole segments: /r fits /r/NEGAR but not /reports. The bare
  // slash is let through first, because as "//" it would fit nothing.
  const claims = Object.entries(AREAS).flatMap(([name, { under }]) =>
    under.filter((start) => start === '/' || `${address}/`.startsWith(`${start}/`)).map((start) => ({ name, start })),
  )
  // /customers/sms-campaigns fits both customers and sms, and goes to sms with its 24 characters
  // against 10.
  return claims.sort((a, b) => b.start.length - a.start.length)[0]?.name
}

export const UNKNOWN_PAGE = 'no-such-page'

export async function fillParameters(pattern: string, { ids }: SweptArea, salon: Salon): Promise<string> {
  let address = pattern.replace('*', UNKNOWN_PAGE)
  // The whole match, with its colon and an optional question mark, is what gets replaced; the
  // captured name looks up the source. The loop reads the pattern and not the growing address, so
  // a filled-in value is not searched for parameters.
  for (const [parameter, name = ''] of pattern.matchAll(/:(\w+)\??/g)) {
    const source = ids?.[name]
    if (!source) throw new Error(`${pattern}: say in sweep/areas.ts where its area finds a ${name}.`)
    const id = await source(salon)
    if (!id) throw new Error(`${pattern}: the salon has no ${name}.`)
    address = address.replace(parameter, encodeURIComponent(id))
  }
  return address
}
