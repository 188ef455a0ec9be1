import { createStore } from 'zustand'
import { debounce } from '@/shared/debounce'
import { type BookingRulesFormValues, bookingRulesSchema, type RuleName } from './booking-rules'

const RULES_SAVE_DELAY_MS = 550

const RULE_NAMES = bookingRulesSchema.keyof().options

interface RulesRecord {
  /** As the service last told them; null while there is no record. */
  read: () => BookingRulesFormValues | null
  write: (rules: BookingRulesFormValues) => Promise<unknown>
  onFailed: (error: unknown) => void
}

interface RulesDraft {
  /** What the user has entered and the service doesn't hold yet. Every other field shows the stored value. */
  edits: Partial<BookingRulesFormValues>
  messages: Partial<Record<PropertyKey, string>>
  /** What stands in this field may be half typed. */
  focused: RuleName | null
}

function without<Fields extends object>(fields: Fields, names: readonly (keyof Fields)[]): Fields {
  const rest = { ...fields }
  for (const name of names) delete rest[name]
  return rest
}

/** The rules' form, which saves itself. It outlives its page until what was entered is sent. */
export function createRulesAutosave(record: RulesRecord) {
  const draft = createStore<RulesDraft>(() => ({ edits: {}, messages: {}, focused: null }))

  async function save() {
    const stored = record.read()
    if (!stored) return
    const { edits, focused } = draft.getState()
    const finished = without(edits, focused ? [focused] : [])
    const { data: rules, error } = bookingRulesSchema.safeParse({ ...stored, ...finished })
    draft.setState({ messages: Object.fromEntries(error?.issues.map(({ path, message }) => [path[0], message]) ?? []) })
    if (!rules) return
    if (RULE_NAMES.some((name) => rules[name] !== stored[name])) await record.write(rules)
    draft.setState((now) => {
      const untouched = RULE_NAMES.filter((name) => now.edits[name] === finished[name])
      return { edits: without(now.edits, untouched) }
    })
  }

  // A save starts from the answer to the one before it. After a failure the edits stay, and go with the next.
  let lastSave = Promise.resolve()
  const saveNow = () => {
    lastSave = lastSave.then(save).catch(record.onFailed)
  }
  const scheduleRulesSave = debounce(saveNow, RULES_SAVE_DELAY_MS)

  return {
    draft,
    scheduleRulesSave,
    change: <Name extends RuleName>(name: Name, value: BookingRulesFormValues[Name]) =>
      draft.setState(({ edits, messages }) => ({
        edits: { ...edits, [name]: value },
        messages: without(messages, [name]),
      })),
    enterField: (name: RuleName) => draft.setState({ focused: name }),
    leaveField: () => {
      draft.setState({ focused: null })
      scheduleRulesSave()
    },
    /** A field that goes with its page gets no word of losing the focus. */
    leavePage: () => {
      if (!draft.getState().focused) return
      draft.setState({ focused: null })
      saveNow()
    },
  }
}
