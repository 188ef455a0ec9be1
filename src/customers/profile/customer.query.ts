import { queryOptions } from '@tanstack/react-query'
import { customersApi } from '@/session/operations'
import { customerKeys } from '@/session/query-keys'

export const customerQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: customerKeys.detail(businessId, id),
    queryFn: async ({ signal }) => {
      const { data } = await customersApi.getBusinessCustomer({ businessId, id }, { signal, skipErrorToast: true })
      return data ?? null
    },
  })
