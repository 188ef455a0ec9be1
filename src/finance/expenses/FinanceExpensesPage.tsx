/*
 * Lists the expenses of the current Persian month, with a link for recording another. The month's
 * range goes into both the query key and the call, so each month is cached as a list of its own.
 * Reading the list and adding to it hang on different permissions.
 */
import { Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { getCurrentPersianMonthRange } from '@/shared/time/tehran-time'
import { Button } from '@/ui/Button'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { financeDeskApi } from '../data/desk'
import { expensePath } from '../data/paths'
import { canReadExpenses, useFinancePermissions } from '../data/permissions'
import { useFinanceQuery } from '../data/use-finance-query'
import { useToday } from '../data/use-today'
import { EntryRow, FinanceRows } from '../kit/FinanceRows'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'

export function FinanceExpensesPage() {
  // Draws the page again on a new day, so that the range below is worked out anew when a month has
  // turned.
  useToday()
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const month = getCurrentPersianMonthRange()
  // Both ends of the range are in the key: when the month changes, the key does too, and last
  // month's rows aren't taken for the new ones.
  const expenses = useFinanceQuery(
    ['expenses', month.from, month.to],
    (businessId) => financeDeskApi.expenses(businessId, month),
    canReadExpenses(may),
  )
  // The hooks come first; until here the same permission has kept the query disabled.
  if (!canReadExpenses(may)) return <FinanceDenied />
  return (
    <PageContent className="gap-3">
      {may.invoice && (
        <Button asChild tinted className="md:self-start">
          <Link to="/finance/expenses/create">
            <Plus aria-hidden />
            {t('books.saveExpense')}
          </Link>
        </Button>
      )}
      <Section flush title={t('desk.monthExpenses')}>
        <FinanceLoaded query={expenses} placeholder={<ListSkeleton leading="none" badge />}>
          {({ items }) => (
            <FinanceRows items={items} getKey={({ id }) => id} empty={t('desk.noExpenses')}>
              {(expense) => <EntryRow {...expense} to={expensePath(expense.id)} title={expense.category} />}
            </FinanceRows>
          )}
        </FinanceLoaded>
      </Section>
    </PageContent>
  )
}
