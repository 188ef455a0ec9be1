import { createStore } from 'zustand'
import { debounce } from '@/shared/debounce'
import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'

export const FEEDBACK_SETTINGS_AUTOSAVE_DELAY_MS = 600
const APOLOGY_MAX_LENGTH = 1000

export const FEEDBACK_SMS_DELAY_OPTIONS = [
  { minutes: 0, label: 'immediate' },
  { minutes: 30, label: 'halfHour' },
  { minutes: 60, label: 'oneHour' },
] as const

/** The nearest delay that can be chosen; of two equally near the shorter. */
export function snapSmsDelayMinutes(stored: unknown): number {
  if (typeof stored !== 'number') return 0
  return FEEDBACK_SMS_DELAY_OPTIONS.reduce<number>(
    (nearest, { minutes }) => (Math.abs(minutes - stored) < Math.abs(nearest - stored) ? minutes : nearest),
    0,
  )
}

export const isApologyTooLong = ({ apologyMessage }: SurveySettings): boolean =>
  apologyMessage.length > APOLOGY_MAX_LENGTH

const toSurveyValues = (settings: SurveySettings): SurveySettings => ({
  isEnabled: settings.isEnabled,
  apologyMessage: settings.apologyMessage ?? '',
  smsDelayMinutes: snapSmsDelayMinutes(settings.smsDelayMinutes),
  managerAlertSmsEnabled: settings.managerAlertSmsEnabled,
})

/** An apology that is too long holds back only itself: a survey that shows as off must stop costing credit. */
const toSurveySettingsPayload = (values: SurveySettings, saved: SurveySettings): SurveySettings =>
  isApologyTooLong(values) ? { ...values, apologyMessage: saved.apologyMessage } : values

const isSame = (one: SurveySettings, other: SurveySettings) => JSON.stringify(one) === JSON.stringify(other)

/**
 * The survey's values, which save themselves, one request at a time. They live outside the page, so a save that is
 * still due when the page closes goes out. `send` never fails: it promises whether the body was stored.
 */
export function createSurveyAutosave(settings: SurveySettings, send: (body: SurveySettings) => Promise<boolean>) {
  let saved = toSurveyValues(settings)
  const values = createStore(() => saved)
  let isSending = false
  let isRerunDue = false
  // A save that failed may have been stored all the same: going back to the old values must then be sent too.
  let isInDoubt = false

  async function save(): Promise<void> {
    isRerunDue = isSending
    if (isSending) return
    const body = toSurveySettingsPayload(values.getState(), saved)
    if (isSame(body, saved) && !isInDoubt) return
    isSending = true
    isInDoubt = !(await send(body))
    isSending = false
    if (!isInDoubt) saved = body
    if (isRerunDue) await save()
  }
  const saveAfterTyping = debounce(() => void save(), FEEDBACK_SETTINGS_AUTOSAVE_DELAY_MS)

  return {
    values,
    choose(change: Partial<Omit<SurveySettings, 'apologyMessage'>>) {
      values.setState(change)
      void save()
    },
    typeApology(apologyMessage: string) {
      values.setState({ apologyMessage })
      saveAfterTyping()
    },
    /** What the service has now. It shows only where nothing of the user's would be lost. */
    takeOver(stored: SurveySettings) {
      if (isSending) return
      const hasEdits = !isSame(values.getState(), saved)
      saved = toSurveyValues(stored)
      if (!hasEdits) values.setState(saved)
    },
  }
}
