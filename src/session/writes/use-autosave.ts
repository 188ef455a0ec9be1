import { type MutationKey, type UseMutationOptions, useMutation, useQueryClient } from '@tanstack/react-query'
import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { pickChanges } from '@/shared/same-value'
import { readChangesUnderWay, useChangesUnderWay, usePendingWrites } from './under-way'
import { useWrite } from './use-write'

const TYPING_PAUSE_MS = 600

interface AutosaveOptions<Values extends object, Answer> {
  /** The record as the service holds it, as far as is known by now. */
  stored: Values
  /**
   * Lays the changes that it gets over the stored record. Its key names the record, and its scope lets one write run at a
   * time: side by side, two that send the whole would undo each other.
   */
  mutation: UseMutationOptions<Answer, Error, Partial<Values>> & { mutationKey: MutationKey }
  /** What can be sent of the changes as they stand; the rest waits on the screen until it is right. */
  pickValid?: (changes: Partial<Values>, values: Values) => Partial<Values>
  /** The page's own way to tell of a failure. */
  onFailed?: (error: unknown) => void
}

/**
 * A stored record that saves itself while it is being changed. It shows the record, over that what is on its way, and
 * over that what the user is entering. So a page that is opened again shows what she entered, and a colleague's changes
 * show in every other field.
 */
export function useAutosave<Values extends object, Answer>({
  stored,
  mutation,
  pickValid = (changes) => changes,
  onFailed,
}: AutosaveOptions<Values, Answer>) {
  const cache = useQueryClient()
  const write = useWrite(useMutation(mutation))
  const writes = usePendingWrites({ mutationKey: mutation.mutationKey })
  const underWay = useChangesUnderWay<Partial<Values>>(mutation.mutationKey)
  // Read in the very press that changes it, before the page is drawn again.
  const entered = useRef<Partial<Values>>({})
  const [shown, show] = useState<Partial<Values>>({})
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)

  function enter(changes: Partial<Values>) {
    entered.current = changes
    show(changes)
  }

  /** What was sent is the record's from now on; what was typed since is still the user's. */
  const forget = (sent: Partial<Values>) => enter(pickChanges(entered.current, sent))

  async function send(changes: Partial<Values>, { keepsRefused }: { keepsRefused: boolean }) {
    const awaited = Object.assign({}, stored, ...readChangesUnderWay<Partial<Values>>(cache, mutation.mutationKey))
    const news = pickChanges(pickValid(changes, { ...awaited, ...changes }), awaited)
    if (Object.keys(news).length === 0) return
    if ((await write.send(news, { onFailed })) || !keepsRefused) forget(news)
  }

  /** Sends what was entered. What is refused stays on the screen, and goes along with the next. */
  const save = () => {
    clearTimeout(pause.current)
    void send(entered.current, { keepsRefused: true })
  }
  const saveSoon = useEffectEvent(save)

  // Who leaves the page in the middle of a word has changed it all the same.
  const leave = useEffectEvent(save)
  useLayoutEffect(() => () => leave(), [])

  return {
    values: Object.assign({}, stored, ...underWay, shown) as Values,
    /** On its way, from whichever page. While it only waits for the connection, all can be changed. */
    isSaving: writes.isRunning,
    save,
    /** For a field that is saved when it is left: call `save` then. */
    edit: (change: Partial<Values>) => {
      clearTimeout(pause.current)
      enter({ ...entered.current, ...change })
    },
    /** For text that is saved when the typing pauses. */
    type: (change: Partial<Values>) => {
      enter({ ...entered.current, ...change })
      clearTimeout(pause.current)
      pause.current = setTimeout(() => saveSoon(), TYPING_PAUSE_MS)
    },
    /** For a switch or a list: saved at once, and back as it was if that fails. */
    choose: (change: Partial<Values>) => {
      enter({ ...entered.current, ...change })
      void send(change, { keepsRefused: false })
    },
  }
}
