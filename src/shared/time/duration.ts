import { toPersianDigits } from '../digits'

export interface DurationLabels {
  minute: string
  hour: string
  /** Stands between hours and minutes: "۱ ساعت و ۳۰ دقیقه". */
  hourMinuteBridge: string
}

const defaultLabels: DurationLabels = { minute: 'دقیقه', hour: 'ساعت', hourMinuteBridge: 'ساعت و' }

export function formatDuration(minutes: number, { labels = defaultLabels }: { labels?: DurationLabels } = {}): string {
  const total = Math.max(0, Math.round(minutes))
  const hours = Math.floor(total / 60)
  const rest = total % 60
  if (hours === 0) return toPersianDigits(`${rest} ${labels.minute}`)
  if (rest === 0) return toPersianDigits(`${hours} ${labels.hour}`)
  return toPersianDigits(`${hours} ${labels.hourMinuteBridge} ${rest} ${labels.minute}`)
}

/** The durations offered for a service: fine steps within the first hour, quarters up to four hours. */
export function getDurationOptions(): number[] {
  const fine = Array.from({ length: 12 }, (_, index) => (index + 1) * 5)
  const quarters = Array.from({ length: 12 }, (_, index) => 75 + index * 15)
  return [...fine, ...quarters]
}
