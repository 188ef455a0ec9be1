/**
 * Turns a list's meta into the pagination shape: `limit` becomes `perPage`, and the count is
 * `totalItems`, else `total`, else 0.
 */
export type PaginationMeta = { page: number; perPage: number; totalPages: number; totalItems: number }

/** `total` comes from older answers. */
export type ListMeta = { page: number; limit: number; totalPages: number; totalItems?: number; total?: number }

export function toPaginationMeta({ page, limit, totalPages, totalItems, total }: ListMeta): PaginationMeta {
  return { page, perPage: limit, totalPages, totalItems: totalItems ?? total ?? 0 }
}
