import { createContext, use } from 'react'

export const PageBusinessContext = createContext<string | null>(null)

/**
 * The business of the page. It never changes under a page: for another business the page starts anew.
 * The frame, and pages that also show without a business, ask `useWorkspace` instead.
 */
export function useBusinessId(): string {
  const businessId = use(PageBusinessContext)
  if (businessId === null) throw new Error('useBusinessId is for the pages of a business')
  return businessId
}
