let lastInLine: Promise<unknown> = Promise.resolve()

/**
 * For writes that replace members' lists of services, from a member's page or from a service's. One after the other: side
 * by side, each would store the lists as it has read them, without what the other has changed.
 */
export function takeTurnAtAssignments<Answer>(replace: () => Promise<Answer>): Promise<Answer> {
  const turn = lastInLine.then(replace)
  lastInLine = turn.catch(() => {})
  return turn
}
