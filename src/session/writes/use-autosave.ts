import { type MutationKey, type UseMutationOptions, useMutation, useQueryClient } from '@tanstack/react-query'
import { useDeferredValue, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isRefusal } from '@/shared/lib/api/api-errors'
import { pickChanges } from '@/shared/same-value'
import { tellUntoldFailure } from '../error-toasts'
import { useSessionStore } from '../session.store'
import {
  drop,
  dropStored,
  type Entries,
  enter,
  getUnsent,
  keepTyped,
  leaveFields,
  NO_ENTRIES,
  pickNames,
  putBack,
} from './entries'
import { findReplaced, readChangesUnderWay, useChangesUntilShown, useRunningChanges } from './under-way'
import { useWrite } from './use-write'
import { withdrawWaiting } from './withdrawal'

const TYPING_PAUSE_MS = 600

export interface AutosaveOptions<Values extends object, Answer> {
  /** The record as the service holds it, as far as is known by now. */
  stored: Values
  /**
   * Lays the changes that it gets over the stored record. Its key names the record, and its scope lets one write run at a
   * time: side by side, two that send the whole would undo each other. Its `onSuccess` puts the answer into the cache, or
   * the screen would fall back to the old values until they are read again.
   */
  mutation: UseMutationOptions<Answer, Error, NoInfer<Partial<Values>>> & { mutationKey: MutationKey }
  /** What can be sent of the changes, and in which form; the rest waits on the screen until it is right. */
  pickValid?: (changes: Partial<Values>, values: Values) => Partial<Values>
  /** The toast of a success, for a change that needs one. */
  success?: (changes: Partial<Values>, answer: Answer) => string | undefined
  /** The page's own way to tell of a failure. */
  onFailed?: (error: unknown) => void
}

type SavingFields<Values> = Partial<Record<keyof Values, boolean>>

/**
 * A stored record that saves itself while it is being changed. It shows the record, over that what is on its way, and
 * over that what the user is entering. So a page that is opened again shows what she entered, and a colleague's changes
 * show in every other field.
 */
export function useAutosave<Values extends object, Answer>({
  stored,
  mutation,
  pickValid = (changes) => changes,
  success,
  onFailed = tellUntoldFailure,
}: AutosaveOptions<Values, Answer>) {
  const { mutationKey } = mutation
  const cache = useQueryClient()
  const saving = useMutation({ ...mutation, meta: { ...mutation.meta, savesItself: !success } })
  const write = useWrite(saving)
  // Drawn a moment later: a field that is disabled at once would refuse the focus that is just coming from another one.
  const running = useDeferredValue(useRunningChanges<Partial<Values>>(mutationKey))
  const underWay = useChangesUntilShown<Partial<Values>>(mutationKey)
  // Read in the very press that changes it, before the page is drawn again.
  const entries = useRef<Entries<Values>>(NO_ENTRIES)
  const [shown, show] = useState<Partial<Values>>({})
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)

  function keep(next: Entries<Values>) {
    entries.current = next
    show(next.shown)
  }

  const readUnderWay = (): Partial<Values> => Object.assign({}, ...readChangesUnderWay(cache, mutationKey))
  // With what was on its way when the page was drawn: a press on it means another value than the one that was seen.
  const readAwaited = (): Values => Object.assign({}, stored, ...underWay, readUnderWay())

  useLayoutEffect(() => {
    const open = dropStored(entries.current, stored, Object.assign({}, ...underWay))
    if (open !== entries.current) keep(open)
  })
  // Not if its answer was lost, and the record shows that it was carried out.
  const hasFailed = Object.keys(pickChanges<Values>(saving.variables ?? {}, stored)).length > 0

  /** Returns what is left to send: a change that has never left the phone needs no other one to undo it. */
  function takeBackReplaced(news: Partial<Values>): Partial<Values> {
    const replaced = findReplaced(cache, mutationKey, news)
    const isUndone = withdrawWaiting(cache, (write) => replaced.includes(write)) && replaced.length > 0
    return isUndone ? pickChanges(news, { ...stored, ...readUnderWay() }) : news
  }

  /** Returns what needs no further sending; its values are on their way, or the record's own. */
  function send(changes: Partial<Values>, { isTyped }: { isTyped: boolean }): Partial<Values> {
    const awaited = readAwaited()
    const valid = pickValid(changes, { ...awaited, ...changes })
    const news = pickChanges(valid, awaited)
    if (Object.keys(news).length === 0) return valid
    const unsent = takeBackReplaced(news)
    if (Object.keys(unsent).length === 0) return valid
    void write.send(unsent, {
      success: success && ((answer) => success(unsent, answer)),
      onFailed: (error) => {
        const failed = isTyped ? pickNames(changes, unsent) : {}
        keep(putBack(entries.current, failed, { isRefused: isRefusal(error), underWay: readUnderWay() }))
        onFailed(error)
      },
    })
    return valid
  }

  /** Sends what was entered. What fails stays on the screen; it goes along with the next, unless it was refused. */
  const save = () => {
    clearTimeout(pause.current)
    keep(drop(leaveFields(entries.current), send(getUnsent(entries.current), { isTyped: true })))
  }
  const saveTyped = useEffectEvent(() =>
    keep(keepTyped(entries.current, send(getUnsent(entries.current), { isTyped: true }))),
  )

  // Who leaves the page in the middle of a word has changed it all the same. Who signs out has taken the page away
  // herself, and the next user would send it.
  const leave = useEffectEvent(() => useSessionStore.getState().isAuthenticated && save())
  useLayoutEffect(() => () => void leave(), [])

  return {
    values: Object.assign({}, stored, ...underWay, shown) as Values,
    /** On its way, from whichever page. While it only waits for the connection, all can be changed. */
    isSaving: running.length > 0,
    /** What to draw as busy: a field that goes busy with another one loses the press that has just left that one. */
    savingFields: Object.fromEntries(running.flatMap(Object.keys).map((name) => [name, true])) as SavingFields<Values>,
    /** Why the last save from this page has failed, until the next one begins. */
    error: hasFailed ? saving.error : null,
    save,
    /** For a field that is saved when it is left: call `save` then. */
    edit: (change: Partial<Values>) => {
      clearTimeout(pause.current)
      keep(enter(entries.current, change, readAwaited()))
    },
    /** For text that is saved when the typing pauses. Call `save` when the field is left. */
    type: (change: Partial<Values>) => {
      keep(enter(entries.current, change, readAwaited()))
      clearTimeout(pause.current)
      pause.current = setTimeout(() => saveTyped(), TYPING_PAUSE_MS)
    },
    /** For a switch or a list: saved at once, and back as it was if that fails. */
    choose: (change: Partial<Values>) => {
      const entered = enter(entries.current, change, readAwaited())
      keep(drop(entered, send(change, { isTyped: false })))
    },
  }
}
