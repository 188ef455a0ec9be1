import type { SurveySettings } from '@/shared/lib/api/openapi/records/feedback'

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

export const toSurveyValues = (settings: SurveySettings): SurveySettings => ({
  isEnabled: settings.isEnabled === true,
  apologyMessage: settings.apologyMessage ?? '',
  smsDelayMinutes: snapSmsDelayMinutes(settings.smsDelayMinutes),
  managerAlertSmsEnabled: settings.managerAlertSmsEnabled === true,
})

export const isApologyTooLong = ({ apologyMessage }: Pick<SurveySettings, 'apologyMessage'>): boolean =>
  apologyMessage.length > APOLOGY_MAX_LENGTH

/** An apology that is too long holds back only itself: a survey that shows as off must stop costing credit. */
export function pickSendable({ apologyMessage, ...others }: Partial<SurveySettings>): Partial<SurveySettings> {
  return apologyMessage === undefined || isApologyTooLong({ apologyMessage }) ? others : { ...others, apologyMessage }
}
