import { useState } from 'react'
import type { Dependencies } from './dependencies'
import { type IntentChoice, UnsettledIntent } from './idempotency'
import { useFinanceMutation } from './use-finance-mutation'

/** Asks the user whether a write repeats an equal one whose outcome nobody knows. */
export interface IntentQuestion<Body = unknown> {
  startedAt: string
  /** What was sent then. */
  sent: Body
  takeOver: () => void
  recordSeparately: () => void
  dismiss: () => void
}

type Sent<Answer, Body> = { answer: Answer } | { unsettled: UnsettledIntent<Body> }

/** The write of a form. While its outcome is unknown the fields are locked and the form only sends the same again. */
export function useFinanceForm<Answer, Body>(
  operation: (businessId: string, body: Body, choice?: IntentChoice) => Promise<Answer>,
  dependencies: Dependencies,
  onDone?: (answer: Answer) => void,
) {
  const write = useFinanceMutation(
    (businessId, { body, choice }: { body: Body; choice?: IntentChoice }): Promise<Sent<Answer, Body>> =>
      operation(businessId, body, choice).then(
        (answer) => ({ answer }),
        (error) => (error instanceof UnsettledIntent ? { unsettled: error } : Promise.reject(error)),
      ),
    dependencies,
  )
  const [asked, setAsked] = useState<{ body: Body; unsettled: UnsettledIntent<Body> } | null>(null)
  const isOutcomeOpen = write.error?.unknown === true

  function send(body: Body, choice?: IntentChoice) {
    setAsked(null)
    void write.send({ body, choice }, (sent) =>
      'answer' in sent ? onDone?.(sent.answer) : setAsked({ body, ...sent }),
    )
  }

  /** Takes what the form holds now, or null while that is not valid. */
  function submit(body: Body | null): void {
    const last = write.variables
    if (isOutcomeOpen && last) send(last.body, typeof last.choice === 'object' ? last.choice : undefined)
    // A second Enter may come before the question shows.
    else if (body !== null && !asked) send(body, 'ask')
  }

  const question: IntentQuestion<Body> | null = asked && {
    startedAt: asked.unsettled.intent.startedAt,
    sent: asked.unsettled.payload,
    takeOver: () => send(asked.unsettled.payload, asked.unsettled.intent),
    recordSeparately: () => send(asked.body, 'separate'),
    dismiss: () => setAsked(null),
  }

  return {
    submit,
    reset: write.reset,
    isPending: write.isPending,
    isRunning: write.isRunning,
    withdraw: write.withdraw,
    failure: write.error,
    locked: write.isPending || isOutcomeOpen,
    question,
    answer: write.data && 'answer' in write.data ? write.data.answer : undefined,
  }
}

export type FinanceForm = ReturnType<typeof useFinanceForm>
