import { type LoaderFunctionArgs, redirect, replace } from 'react-router'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import { startOfToday } from '@/shared/time/time-windows'
import { getSessionNumber } from '@/shared/token-store'

const RANGE = ['period', 'from', 'to', 'since', 'until']

const readRange = (search: string): string =>
  new URLSearchParams([...new URLSearchParams(search)].filter(([name]) => RANGE.includes(name))).toString()

/** The period that the address of the last report named. */
let lastRange = ''

const isPreset = (range: string): boolean => range.includes('period=')

/** Dates are stored with their session and day: a phone that has closed the app overnight loads their address again. */
const toChoice = (range: string): string => `${getSessionNumber()} ${startOfToday().toISOString()} ${range}`

/** Read once: another tab stores its own dates in the same place. */
let choice = String(jsonLocalStorage.get(STORAGE_KEYS.reportDates))

/** The menu's links name no period: the report that opens takes over that of the one before. */
export function handOnPeriod({ request }: LoaderFunctionArgs) {
  const { href, pathname, search } = new URL(request.url)
  // A preset ends at now. Dates of another day would pass for today's.
  const isStillMeant = isPreset(lastRange) || choice === toChoice(lastRange)
  // By the browser's Back, a report returns as it was left.
  const isNamed = search || href === window.location.href
  if (!isNamed && lastRange && isStillMeant) {
    // Pressed twice, a report is still one place in the history.
    return (pathname === window.location.pathname ? replace : redirect)(`${pathname}?${lastRange}`)
  }
  lastRange = readRange(search)
  // Dates that only come back, by Back or a reload, were not chosen anew.
  const isChosen = lastRange !== readRange(window.location.search) || !choice.endsWith(` ${lastRange}`)
  if (lastRange && !isPreset(lastRange) && isChosen) {
    choice = toChoice(lastRange)
    jsonLocalStorage.set(STORAGE_KEYS.reportDates, choice)
  }
  return null
}
