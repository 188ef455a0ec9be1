import { type LoaderFunctionArgs, redirect, replace } from 'react-router'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import { startOfToday } from '@/shared/time/time-windows'
import { getSessionNumber } from '@/shared/token-store'

const RANGE = ['period', 'from', 'to', 'since', 'until']

const readRange = (search: string): string =>
  new URLSearchParams([...new URLSearchParams(search)].filter(([name]) => RANGE.includes(name))).toString()

/** The period that the address of the last report named. */
let lastRange = ''

/** What is stored of dates: who chose them, and on which day. */
const toChoice = (range: string): string => [getSessionNumber(), startOfToday().toISOString(), range].join(' ')

const readChoice = (): string => String(jsonLocalStorage.get(STORAGE_KEYS.reportDates))

/** A preset ends at now. Dates of another day would pass for today's. */
const isStillMeant = (range: string): boolean => range.includes('period=') || readChoice() === toChoice(range)

function noteRange(range: string): void {
  lastRange = range
  // By Back, or when the phone has closed the app overnight, dates come again without being chosen anew.
  const isChosen = range !== readRange(window.location.search) || !readChoice().endsWith(` ${range}`)
  if (range && isChosen) jsonLocalStorage.set(STORAGE_KEYS.reportDates, toChoice(range))
}

/** The menu's links name no period: the report that opens takes over that of the one before. */
export function handOnPeriod({ request }: LoaderFunctionArgs) {
  const { href, pathname, search } = new URL(request.url)
  // By the browser's Back, a report returns as it was left.
  const isNamed = search || href === window.location.href
  if (!isNamed && lastRange && isStillMeant(lastRange)) {
    // Pressed twice, a report is still one place in the history.
    return (pathname === window.location.pathname ? replace : redirect)(`${pathname}?${lastRange}`)
  }
  noteRange(readRange(search))
  return null
}
