interface StaffSituation {
  /** The members who can do the whole cart; empty also while nobody knows them. */
  ableIds: readonly string[]
  /** Whom the user has picked. Absent while any free member will do. */
  chosenId: string | undefined
}

/** Who does the visit: the only one who can, else whom the user has picked, as long as that fits the cart. */
export function chooseStaff({ ableIds, chosenId }: StaffSituation): string | undefined {
  if (ableIds.length === 1) return ableIds[0]
  const isFitting = ableIds.length === 0 || (chosenId !== undefined && ableIds.includes(chosenId))
  return isFitting ? chosenId : undefined
}

/**
 * Whether a time that was free while `before` was to do the visit is free for `next` as well. Absent means any member:
 * a time of Mina's is one of the salon's, but a time of the salon's is surely Mina's only if nobody else can do it.
 */
export function isTimeKept(before: string | undefined, next: string | undefined, ableIds: readonly string[]): boolean {
  if (next) return !before && ableIds.length === 1
  return !before || ableIds.includes(before)
}
