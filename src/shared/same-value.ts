const isPlain = (value: object): boolean => Object.getPrototypeOf(value) === Object.prototype || Array.isArray(value)

/** Compares what records and forms are made of. Files and functions are the same only if they are the same one. */
export function isSameValue(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false
  if (one instanceof Date && other instanceof Date) return Object.is(one.getTime(), other.getTime())
  if (!isPlain(one) || !isPlain(other) || Array.isArray(one) !== Array.isArray(other)) return false
  // A field that is undefined is none.
  const names = new Set([...Object.keys(one), ...Object.keys(other)])
  return [...names].every((name) => isSameValue(Reflect.get(one, name), Reflect.get(other, name)))
}

/** The fields of `values` that differ from those of `base`. */
export function pickChanges<Values extends object>(values: Partial<Values>, base: Partial<Values>): Partial<Values> {
  const changes = Object.entries(values).filter(([name, value]) => !isSameValue(value, Reflect.get(base, name)))
  // The entries come from `values`, so each has the type of its name.
  return Object.fromEntries(changes) as Partial<Values>
}
