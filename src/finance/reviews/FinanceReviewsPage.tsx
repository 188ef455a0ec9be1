/*
 * Lists payment requests by view, amount and suffix, each row leading to its review. The address
 * is the single source for what is asked: buttons and form write parameters into it, and the query
 * is derived from them on each render. A row passes the current address on, so that the detail
 * page can lead back to the same list.
 */
import { type FormEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation, useSearchParams } from 'react-router'
import { serverLabel } from '@/texts/server-label'
import { Button } from '@/ui/Button'
import { ChoiceButton } from '@/ui/ChoiceButton'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { reviewPath, withReturnTo } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import type { PaymentRequest } from '../data/records'
import { AmountField } from '../kit/AmountField'
import { DigitsField } from '../kit/DigitsField'
import { FinanceMoney } from '../kit/FinanceMoney'
import { FinanceRows, LinkRow } from '../kit/FinanceRows'
import { FinanceDenied, FinanceLoaded } from '../kit/FinanceStates'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { readReviewFilters, useReviewQueue } from './reviews.query'

/**
 * The names are the values of the `view` parameter. listView compares with 'all' and 'open' and
 * treats everything else as the actionable list, so a name changed here must change there too.
 */
const VIEWS = [
  { name: 'actionable', label: 'review.actionable' },
  { name: 'open', label: 'review.waiting' },
  { name: 'all', label: 'review.all' },
] as const

/** The transfers that wait to be matched against the bank. View and filters live in the address. */
export function FinanceReviewsPage() {
  // The queue is a component of its own so that its query isn't even started for somebody without
  // the permission.
  return useFinancePermissions().review ? <ReviewQueue /> : <FinanceDenied />
}

function ReviewQueue() {
  const { t } = useTranslation('finance')
  const [address, setAddress] = useSearchParams()
  const view = address.get('view') ?? 'actionable'
  // The address holds text as it was typed; readReviewFilters turns it into numbers, and 120 in
  // `amount` asks for 1200 rials.
  const queue = useReviewQueue(view, readReviewFilters(address))
  // Presence is enough, because `change` removes empty parameters. A suffix of 0 is kept and does
  // count as a filter.
  const isFiltered = address.has('amount') || address.has('suffix')

  // Touches only the parameters it is given, so a new view keeps the filters and new filters keep
  // the view. On view=open, an amount of 120 with an empty suffix gives view=open&amount=120.
  function change(parameters: Record<string, string>) {
    // Works on a copy: the comparison below needs the old address unchanged.
    const next = new URLSearchParams(address)
    for (const [name, value] of Object.entries(parameters)) {
      if (value) next.set(name, value)
      else next.delete(name)
    }
    // Pressing the chosen view or applying the same filters again would otherwise add a history
    // entry that Back has to step through.
    if (String(next) !== String(address)) setAddress(next)
  }

  return (
    <PageContent className="gap-3">
      <PageLead>{t('review.lead')}</PageLead>
      <Section className="flex flex-col gap-4">
        <div className="flex max-w-md flex-wrap gap-1.5">
          {VIEWS.map(({ name, label }) => (
            <ChoiceButton
              key={name}
              isChosen={name === view}
              className="grow px-2"
              onClick={() => change({ view: name })}
            >
              {t(label)}
            </ChoiceButton>
          ))}
        </div>
        <FilterForm address={address} onApply={change} />
      </Section>
      <Section flush>
        <FinanceLoaded query={queue} placeholder={<ListSkeleton leading="none" lines={3} badge />}>
          {(requests) => (
            <FinanceRows
              items={requests}
              getKey={({ id }) => id}
              empty={t(isFiltered ? 'review.emptyFilter' : 'review.empty')}
            >
              {(request) => <RequestRow request={request} />}
            </FinanceRows>
          )}
        </FinanceLoaded>
      </Section>
    </PageContent>
  )
}

interface FilterFormProps {
  address: URLSearchParams
  /**
   * Both texts are passed each time; an empty one takes its filter out of the address.
   */
  onApply: (texts: Record<'amount' | 'suffix', string>) => void
}

/**
 * What is typed stays local until the form is submitted, so the list isn't asked for anew with
 * each digit.
 */
function FilterForm({ address, onApply }: FilterFormProps) {
  const { t } = useTranslation('finance')
  const [amount, setAmount] = useState(address.get('amount') ?? '')
  const [suffix, setSuffix] = useState(address.get('suffix') ?? '')
  const apply = (event: FormEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault()
    onApply({ amount: amount.trim(), suffix: suffix.trim() })
  }
  return (
    <form onSubmit={apply} className="grid grid-cols-[2fr_1fr] items-end gap-x-2 gap-y-3 md:grid-cols-[2fr_1fr_auto]">
      <AmountField label={t('review.amount')} value={amount} onChange={setAmount} />
      <DigitsField label={t('review.suffix')} placeholder={t('examples.suffix')} value={suffix} onChange={setSuffix} />
      <Button type="submit" tinted className="max-md:col-span-full md:h-12">
        {t('review.apply')}
      </Button>
    </form>
  )
}

function RequestRow({ request }: { request: PaymentRequest }) {
  const { t } = useTranslation('finance')
  // With ?view=open in the address, the link carries the pathname followed by ?view=open. With no
  // parameters there is nothing to restore, and the plain path will do.
  const { pathname, search } = useLocation()
  const path = reviewPath(request.id)
  // The way back would otherwise drop the view and the filters.
  return (
    <LinkRow to={search ? withReturnTo(path, pathname + search) : path}>
      <span className="grid min-w-0 flex-1 grid-cols-[minmax(0,1fr)_auto] items-baseline justify-items-start gap-x-3 gap-y-0.5">
        <span className="max-w-full truncate font-semibold text-body-2">
          {request.customerName ?? request.appointmentId}
        </span>
        <FinanceMoney rials={request.requested?.rials} />
        <span className="col-span-full text-ink-3 text-small">
          {serverLabel('customers:detail.payments.kind', request.kind)} · {t('review.notReceived')}
        </span>
        <FinanceStatusBadge status={request.status} />
      </span>
    </LinkRow>
  )
}
