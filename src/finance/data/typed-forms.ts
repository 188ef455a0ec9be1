import { WRITES_PREFIX } from '@/session/writes/press-notes'
import { isSameValue, pickChanges } from '@/shared/same-value'
import { getSessionNumber } from '@/shared/token-store'
import { findUnsettled, type IntentChoice, runIdempotent, tellApart, UnsettledIntent } from './idempotency'

interface SentForm<Body> {
  body: Body
  session: number
}

/** Stands in for a session storage that the browser refuses. */
const remembered = new Map<string, unknown>()

function readSent<Body>(key: string): SentForm<Body>[] {
  try {
    const sent: unknown = remembered.get(key) ?? JSON.parse(sessionStorage.getItem(key) ?? '[]')
    return Array.isArray(sent) ? sent : []
  } catch {
    return []
  }
}

/** What she has sent and is not known to be booked, the latest first. A reload keeps it, and a sign-out doesn't. */
function keepSent<Body>(key: string) {
  const list = (): Body[] =>
    readSent<Body>(key)
      .filter(({ session }) => session === getSessionNumber())
      .map(({ body }) => body)
  const listOthers = (body: Body) => list().filter((other) => !isSameValue(other, body))
  function keep(bodies: Body[]): void {
    const sent = bodies.map((body): SentForm<Body> => ({ body, session: getSessionNumber() }))
    remembered.set(key, sent)
    try {
      sessionStorage.setItem(key, JSON.stringify(sent))
    } catch {
      // They then last as long as the page.
    }
  }
  return {
    list,
    note: (body: Body) => keep([body, ...listOthers(body)]),
    forget: (body: Body) => keep(listOthers(body)),
  }
}

/**
 * `runIdempotent` for the forms of one kind. After a lost answer and a reload a form is typed again, and not always to
 * the letter: `mayRepeat` tells whether the `later` one may be the earlier one. Asked at every further form, the user
 * would soon answer without reading.
 */
export function typedOnce<Body extends object>(operation: string, mayRepeat: (earlier: Body, later: Body) => boolean) {
  async function findRepeated(businessId: string, sent: Body[], later: Body) {
    const countChanges = (earlier: Body) => Object.keys(pickChanges(later, earlier)).length
    // The most alike comes first, or she would tell the wrong one apart and send this one twice.
    const earlier = [...sent].sort((one, other) => countChanges(one) - countChanges(other))
    for (const body of earlier) {
      const intent = await findUnsettled(businessId, operation, body)
      if (intent && mayRepeat(body, later)) return new UnsettledIntent(intent, body)
    }
    return undefined
  }

  return async <Answer>(
    businessId: string,
    body: Body,
    write: Parameters<typeof runIdempotent<Answer>>[3],
    choice?: IntentChoice,
  ): Promise<Answer> => {
    const sent = keepSent<Body>(`${WRITES_PREFIX}${operation}:${businessId}`)
    const repeated = choice && (await findRepeated(businessId, sent.list(), body))
    if (repeated && choice === 'ask') throw repeated
    if (repeated && choice === 'separate') await tellApart(businessId, operation, repeated.payload)
    sent.note(body)
    try {
      return await runIdempotent(businessId, operation, body, write, choice)
    } finally {
      // What nobody will be asked about any more leaves no words behind.
      for (const noted of sent.list()) if (!(await findUnsettled(businessId, operation, noted))) sent.forget(noted)
    }
  }
}
