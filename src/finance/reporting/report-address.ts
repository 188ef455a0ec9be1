/*
 * Keeps the choices of the reports page in the address: which ledger report is open, and which
 * range it covers. Both hooks replace the history entry, so "back" leaves the page and doesn't
 * step through old choices.
 */
import { useLayoutEffect } from 'react'
import { useSearchParams } from 'react-router'
import { updateSearchParams } from '@/reports/question/report-search-params'
import { FINANCE_REPORT_KINDS, type FinanceReportKind } from './report-kinds'

export function useFinanceReportKind(): [FinanceReportKind, (kind: FinanceReportKind) => void] {
  const [address, setAddress] = useSearchParams()
  const choose = (kind: FinanceReportKind) =>
    setAddress(
      updateSearchParams(address, (copy) => copy.set('kind', kind)),
      { replace: true, preventScrollReset: true },
    )
  // A kind that is absent or unknown reads as "receivables", but the address is not corrected.
  return [FINANCE_REPORT_KINDS.find((kind) => kind === address.get('kind')) ?? 'receivables', choose]
}

/** Writes the usual range into an address that has none: whoever gets the link sees which range was meant. */
export function useDefaultReportPeriod(): void {
  const [address, setAddress] = useSearchParams()
  useLayoutEffect(() => {
    // An empty value counts as absent, and a pair counts only when both ends are there: `from`
    // without `to` still gets the 30 days. Once `period` is written, the effect runs again and
    // stops at the check.
    const has = (...names: string[]) => names.every((name) => address.get(name))
    if (has('period') || has('from', 'to') || has('since', 'until')) return
    setAddress(
      updateSearchParams(address, (copy) => copy.set('period', '30d')),
      { replace: true },
    )
  }, [address, setAddress])
}
