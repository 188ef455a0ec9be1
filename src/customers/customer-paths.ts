export const CUSTOMER_PATHS = {
  hub: '/customers',
  directory: '/customers/list',
  create: '/customers/create',
  createMany: '/customers/create?mode=multiple',
  importExcel: '/customers/create/bulk/excel',
  importContacts: '/customers/create/bulk/contacts',
} as const

export const buildCustomerPath = (customerId: string): string => `/customers/${encodeURIComponent(customerId)}`
