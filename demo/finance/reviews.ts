import { atDesk, MAY } from './desk'
import { reconciliations, requests } from './entries'
import { isDeclared, newestFirst, requestedOf } from './figures'
import { toRequest } from './requests'

export const reviewEndpoints = [
  atDesk('GET /payment-reviews', MAY.review, ({ salon, business, query }) => {
    const status = query.get('status')
    const fits = (name: string, value: number) => !query.has(name) || Number(query.get(name)) === value
    const items = requests(salon)
      .where('businessId', business.id)
      .filter((request) => (status ? request.status === status : isDeclared(request)))
      .filter(
        (request) => fits('requestedAmountRials', requestedOf(request)) && fits('suffixToman', request.suffixToman),
      )
      .sort(newestFirst('createdAt'))
    return { items: items.map((request) => toRequest(salon, request)) }
  }),

  atDesk('GET /reconciliations', MAY.review, ({ salon, business }) =>
    reconciliations(salon)
      .where('businessId', business.id)
      .filter(({ outcome }) => !outcome)
      .sort(newestFirst('createdAt')),
  ),
]
