export type PaginationMeta = { page: number; perPage: number; totalPages: number; totalItems: number }

/** `total` comes from older answers. */
export type ListMeta = { page: number; limit: number; totalPages: number; totalItems?: number; total?: number }

export function toPaginationMeta({ page, limit, totalPages, totalItems, total }: ListMeta): PaginationMeta {
  return { page, perPage: limit, totalPages, totalItems: totalItems ?? total ?? 0 }
}

/** A page of a list that is paged on the device. One that has run empty gives way to the last one that hasn't. */
export function takePage<Item>(
  all: readonly Item[],
  wanted: number,
  perPage: number,
): { items: Item[]; pagination: PaginationMeta } {
  const totalPages = Math.max(1, Math.ceil(all.length / perPage))
  const page = Math.min(wanted, totalPages)
  return {
    items: all.slice((page - 1) * perPage, page * perPage),
    pagination: { page, perPage, totalPages, totalItems: all.length },
  }
}
