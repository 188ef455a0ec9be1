import { queryOptions } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { customersApi } from '@/session/operations'
import { customerKeys } from '@/session/query-keys'
import { customersQueryKeys } from '@/session/salon/customers-list.query'
import { getHttpStatus } from '@/shared/lib/api/api-errors'

/** The profile reads its customer at every opening. What its placeholder asked for a moment ago still counts. */
const FRESH_FOR_ONE_OPENING_MS = 5000

export const customerQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: customerKeys.detail(businessId, id),
    queryFn: async ({ signal, client }) => {
      try {
        const { data } = await customersApi.getBusinessCustomer({ businessId, id }, quietly(signal))
        return data ?? null
      } catch (error) {
        // A colleague has removed her; the list that led here still shows her.
        if (getHttpStatus(error) === 404)
          void client.invalidateQueries({ queryKey: customersQueryKeys.all(businessId) })
        throw error
      }
    },
    staleTime: FRESH_FOR_ONE_OPENING_MS,
    refetchOnWindowFocus: true,
  })
