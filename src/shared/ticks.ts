/** What a user has ticked or unticked in a set of ids or codes. The rest of the set stays whatever others make of it. */
export type Ticks = Readonly<Record<string, boolean>>

export const layTicksOver = (set: readonly string[], ticks: Ticks): string[] => [
  ...set.filter((entry) => ticks[entry] !== false),
  ...Object.keys(ticks).filter((entry) => ticks[entry] && !set.includes(entry)),
]

/** The ticks that make the one set into the other. */
export const findTicks = (from: readonly string[], to: readonly string[]): Ticks =>
  Object.fromEntries([
    ...from.filter((entry) => !to.includes(entry)).map((entry) => [entry, false]),
    ...to.filter((entry) => !from.includes(entry)).map((entry) => [entry, true]),
  ])
