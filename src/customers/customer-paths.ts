/**
 * Holds the routes of the customers' area in one place, and builds those that carry an id.
 */
export const CUSTOMER_PATHS = {
  hub: '/customers',
  directory: '/customers/list',
  create: '/customers/create',
  createMany: '/customers/create?mode=multiple',
  importExcel: '/customers/create/bulk/excel',
  importContacts: '/customers/create/bulk/contacts',
  campaigns: '/customers/sms-campaigns',
  newCampaign: '/customers/sms-campaigns/new',
  feedback: '/customers/feedback',
  feedbackPerformance: '/customers/feedback/performance',
} as const

/**
 * The id is percent-encoded so that it stays one segment: `a/b` gives `/customers/a%2Fb`.
 */
export const buildCustomerPath = (customerId: string): string => `/customers/${encodeURIComponent(customerId)}`

export const buildCampaignPath = (campaignId: string): string =>
  `${CUSTOMER_PATHS.campaigns}/${encodeURIComponent(campaignId)}`
