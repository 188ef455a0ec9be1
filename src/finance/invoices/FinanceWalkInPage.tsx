/*
 * Drafts an invoice for a walk-in from a customer, one or more service lines and a discount. The
 * services with a price are loaded first and given to `WalkInForm`, which holds the entries as
 * state and has `checkWalkIn` turn them into a body and a total on each render. Submitting sends
 * that body through `useFinanceForm`, and a created draft leads to its invoice page. When the
 * write has a question about an earlier entry, its text is built from what was sent, not from the
 * fields.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { WalkInBody } from '@/shared/lib/api/openapi/records/finance'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { FormSkeleton } from '@/ui/Placeholders'
import { paymentDependencies } from '../data/dependencies'
import { describeSent } from '../data/describe-sent'
import { financeDeskApi } from '../data/desk'
import { invoicePath } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceForm } from '../data/use-finance-form'
import { useFinanceQuery } from '../data/use-finance-query'
import { AmountField } from '../kit/AmountField'
import { type EntityOption, EntityPicker } from '../kit/EntityPicker'
import { FinanceDeskForm } from '../kit/FinanceDeskForm'
import { FinanceLine, FinanceMoney } from '../kit/FinanceMoney'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'
import { WalkInLineFields } from './WalkInLineFields'
import { checkWalkIn, getFinalRials, nameServices, newLineDraft, type PricedService } from './walk-in'

async function listPricedServices(businessId: string): Promise<PricedService[]> {
  // `price == null` drops services with a null or undefined price but keeps a price of 0. Of the
  // prices 0, null and 200,000, the first and the last remain.
  const { data } = await financeDeskApi.services(businessId)
  return (data ?? []).flatMap(({ id, name, price }) => (price == null ? [] : { id, name, price }))
}

/** A draft invoice for somebody who came without an appointment. */
export function FinanceWalkInPage() {
  const may = useFinancePermissions()
  const services = useFinanceQuery(['walk-in-services'], listPricedServices, may.invoice)
  if (!may.invoice) return <FinanceDenied />
  return (
    <div className="flex flex-1 flex-col">
      <FinanceLoaded query={services} placeholder={<FormSkeleton fields={4} />}>
        {(priced) => <WalkInForm services={priced} />}
      </FinanceLoaded>
    </div>
  )
}

/** Whose entry got no answer: two customers may have the same haircut. */
function useSentCustomerName(sent: WalkInBody | undefined): string | undefined {
  const { t } = useTranslation('finance')
  // With nothing sent, or with a guest's entry, the id becomes '' and the query gets false as its
  // third argument.
  const { customerId = '' } = sent ?? {}
  const readCustomer = (businessId: string) => financeDeskApi.customer(businessId, customerId)
  const customer = useFinanceQuery(['walk-in-customer', customerId], readCustomer, customerId !== '')
  // Undefined until the name has been read, so the caller has to do without it for a while; an
  // entry with no customer is named as the guest's at once.
  return customerId ? customer.data?.name : t('desk.guest')
}

function WalkInForm({ services }: { services: readonly PricedService[] }) {
  const { t } = useTranslation('finance')
  const navigate = useNavigate()
  // Without this permission there is no picker, so `customer` stays null and the draft is made out
  // to a guest.
  const canReadCustomers = useHasPermission(PERMISSIONS.CUSTOMER_READ)
  const [customer, setCustomer] = useState<EntityOption | null>(null)
  // The function form makes the first line once, at mount. The list never gets empty, since a sole
  // line is given no `onRemove`.
  const [lines, setLines] = useState(() => [newLineDraft()])
  const [discount, setDiscount] = useState('0')
  const [isAttempted, setIsAttempted] = useState(false)
  // `replace` takes the form out of the history, so going back from the new invoice doesn't return
  // to it, where the same draft could be entered twice.
  const write = useFinanceForm(
    financeDeskApi.createWalkIn,
    [...paymentDependencies, 'walk-in-services'],
    ({ id }) => void navigate(invoicePath(id), { replace: true }),
  )
  const { locked, question } = write
  const sentCustomer = useSentCustomerName(question?.sent)
  const { body, finalRials, isDiscountValid } = checkWalkIn({ customerId: customer?.value, lines, discount }, services)
  return (
    <FinanceDeskForm
      action={t('books.draft')}
      write={write}
      questionNote={
        question ? describeSent(getFinalRials(question.sent), nameServices(question.sent, services), sentCustomer) : ''
      }
      blocked={services.length === 0 && !locked}
      onSubmit={() => {
        setIsAttempted(true)
        write.submit(body)
      }}
    >
      <FormSection title={t('desk.customerOptional')} subtitle={t('desk.guestMustPay')}>
        {canReadCustomers ? (
          <EntityPicker kind="customers" value={customer} onChange={setCustomer} disabled={locked} />
        ) : (
          <p className="text-body-2">{t('desk.guest')}</p>
        )}
      </FormSection>
      {lines.map((line) => (
        <WalkInLineFields
          key={line.key}
          line={line}
          services={services}
          isAttempted={isAttempted}
          disabled={locked}
          onChange={(changed) => setLines(lines.map((one) => (one === line ? changed : one)))}
          onRemove={lines.length > 1 ? () => setLines(lines.filter((one) => one !== line)) : undefined}
        />
      ))}
      <FormSection>
        <Button type="button" variant="outline" disabled={locked} onClick={() => setLines([...lines, newLineDraft()])}>
          <Plus aria-hidden />
          {t('desk.addLine')}
        </Button>
        <AmountField
          label={t('invoice.discount')}
          postfix={t('unit')}
          value={discount}
          error={isAttempted && !isDiscountValid && t('desk.invalidDiscount')}
          disabled={locked}
          onChange={setDiscount}
        />
        <FinanceLine label={t('invoice.final')}>
          <FinanceMoney rials={finalRials} size="metric" />
        </FinanceLine>
      </FormSection>
    </FinanceDeskForm>
  )
}
