/** The one-based numbers of the first and last item on a page; zeros while there is nothing to show. */
export function getPageRange(page: number, perPage: number, totalItems: number): { from: number; to: number } {
  if (totalItems <= 0 || perPage <= 0) return { from: 0, to: 0 }
  const shownPage = Math.max(1, page)
  return { from: (shownPage - 1) * perPage + 1, to: Math.min(shownPage * perPage, totalItems) }
}
