import type { Salon } from '../salon'

/** What the control asked to go wrong with the next calls of a path. */
export interface Fault {
  method?: string
  /** A path, an endpoint's own pattern (`/v1/business/:businessId`), or the beginning of either before a `*`. */
  path: string
  /** How many calls are still to meet it. */
  times: number
  /** Milliseconds that the answer keeps waiting. */
  delay?: number
  refuse?: { status: number; code: string; message: string }
  /** Does the work all the same, and refuses then. */
  afterWork?: boolean
  /** Somebody on the way answers with a page of their own; the service hears nothing. */
  foreignPage?: boolean
  /** Hangs up without doing the work, or after it. */
  hangUp?: 'before' | 'after'
  /** What goes wrong from then on: a line that is lost with an answer, and not before. */
  next?: Fault
}

const matches = (pattern: string, path: string | null): boolean =>
  path !== null && (pattern.endsWith('*') ? path.startsWith(pattern.slice(0, -1)) : path === pattern)

export function takeFault(salon: Salon, method: string, path: string, endpoint: string | null): Fault | undefined {
  const fault = salon.faults.find(
    (fault) =>
      (!fault.method || fault.method === method) && (matches(fault.path, path) || matches(fault.path, endpoint)),
  )
  if (fault) {
    fault.times -= 1
    if (fault.times <= 0) salon.faults = salon.faults.flatMap((other) => (other === fault ? (fault.next ?? []) : other))
  }
  return fault
}
