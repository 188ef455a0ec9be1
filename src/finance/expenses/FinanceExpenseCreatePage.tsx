/*
 * Records an expense and then opens its page. What the member types is laid over defaults at each
 * drawing, and readExpense turns the result into either a body to send or the names of refused
 * fields. The form hook does the sending, and its locked state disables the inputs. Marks on
 * refused fields wait for the first attempt to save.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useDayWatch } from '@/session/page-return'
import type { FinanceExpenseBody } from '@/shared/lib/api/openapi/records/finance'
import { getTehranTodayKey } from '@/shared/time/tehran-time'
import { DatePicker } from '@/ui/dates/DatePicker'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { Input } from '@/ui/fields/Input'
import { ledgerDependencies } from '../data/dependencies'
import { describeSent } from '../data/describe-sent'
import { financeDeskApi } from '../data/desk'
import { expensePath } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceForm } from '../data/use-finance-form'
import { AmountField } from '../kit/AmountField'
import { FinanceDeskForm } from '../kit/FinanceDeskForm'
import { FinanceDenied } from '../kit/FinanceStates'
import { type ExpenseValues, MAX_NAME_LENGTH, readExpense } from './expense-form'

/** Cut to the minute: an expense typed again after a lost answer must equal the first, or it would count twice. */
const thisMinute = () => new Date(new Date().setSeconds(0, 0))

export function FinanceExpenseCreatePage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  const navigate = useNavigate()
  // Replacing the history entry keeps the back button from leading to the form of an expense that
  // is already recorded.
  const form = useFinanceForm(
    financeDeskApi.recordExpense,
    [...ledgerDependencies, 'expenses'],
    ({ id }) => void navigate(expensePath(id), { replace: true }),
  )
  // Held in state rather than read at each drawing, so that the body keeps the same time while the
  // member types or sends again.
  const [now, setNow] = useState(thisMinute)
  // Left open overnight, the form is about the new day, unless it can only send again what it sent.
  useDayWatch(() => {
    // Compares the day of the held time with today, so a return within the same day changes
    // nothing. If the form was opened on the 10th at 23:50 and is seen on the 11th, the default
    // moves to the present minute of the 11th.
    if (!form.locked && getTehranTodayKey(now) !== getTehranTodayKey()) setNow(thisMinute())
  })
  // Holds only what was changed by hand. A date picked by the member is therefore kept when the
  // default time moves on.
  const [typed, setTyped] = useState<Partial<ExpenseValues>>({})
  const [isAttempted, setIsAttempted] = useState(false)
  // Stands below the hooks, which must run in the same order at each drawing.
  if (!may.invoice) return <FinanceDenied />

  // Later entries win: with just an amount typed, category and payee are empty and the moment is
  // the held time.
  const values: ExpenseValues = { category: '', amount: '', payee: '', moment: now, ...typed }
  const { body, refused } = readExpense(values)
  // The question is about what was sent, so its note is made from that and not from the fields.
  const sent = form.question?.sent
  // Fields go by their names in the body: the typed amount is looked up as amountRials, the moment
  // as occurredAt.
  const isMarked = (field: keyof FinanceExpenseBody) => isAttempted && refused.includes(field)
  const markRequired = (field: keyof FinanceExpenseBody) =>
    isMarked(field) && { error: true, caption: t('desk.required') }
  const change = (changes: Partial<ExpenseValues>) => setTyped({ ...typed, ...changes })
  // The body is null when a field is refused. It is handed over all the same, and the attempt mark
  // makes the refused fields show.
  const submit = () => {
    setIsAttempted(true)
    form.submit(body)
  }
  return (
    <FinanceDeskForm
      write={form}
      questionNote={sent ? describeSent(sent.amountRials, sent.category, sent.payee) : ''}
      action={t('books.saveExpense')}
      onSubmit={submit}
    >
      <FormSection>
        <Field required label={t('books.category')} {...markRequired('category')}>
          <Input
            placeholder={t('examples.category')}
            maxLength={MAX_NAME_LENGTH}
            disabled={form.locked}
            value={values.category}
            onChange={({ target }) => change({ category: target.value })}
          />
        </Field>
        <AmountField
          required
          label={t('books.amount')}
          value={values.amount}
          error={isMarked('amountRials') && t('desk.invalidAmount')}
          disabled={form.locked}
          onChange={(amount) => change({ amount })}
        />
        <Field label={t('books.payee')}>
          <Input
            placeholder={t('examples.payee')}
            maxLength={MAX_NAME_LENGTH}
            disabled={form.locked}
            value={values.payee}
            onChange={({ target }) => change({ payee: target.value })}
          />
        </Field>
        <Field required label={t('desk.occurredAt')} {...markRequired('occurredAt')}>
          <DatePicker
            showTime
            allowPastTimesOnToday
            disabled={form.locked}
            value={values.moment}
            onChange={(moment) => change({ moment })}
          />
        </Field>
      </FormSection>
    </FinanceDeskForm>
  )
}
