interface StaffSituation {
  /** The members who can do the whole cart. */
  ableIds: readonly string[]
  /** The signed-in member's own record, unless the business is theirs. */
  ownId: string | undefined
  /** Absent while any free member will do. */
  chosenId: string | undefined
}

/** Who does the visit as things stand now: a choice that still fits stays. */
export function chooseStaff({ ableIds, ownId, chosenId }: StaffSituation): string | undefined {
  if (ownId && ableIds.includes(ownId)) return ownId
  if (ableIds.length === 1) return ableIds[0]
  const isFitting = ableIds.length === 0 || (chosenId !== undefined && ableIds.includes(chosenId))
  return isFitting ? chosenId : undefined
}
