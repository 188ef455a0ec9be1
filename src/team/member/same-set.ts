/** Order and repeats don't count. */
export function isSameSet(one: readonly string[], other: readonly string[]): boolean {
  const [first, second] = [new Set(one), new Set(other)]
  return first.size === second.size && one.every((entry) => second.has(entry))
}
