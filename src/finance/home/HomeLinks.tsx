/*
 * Builds the two groups of links on the finance start page: queues that wait for somebody, with
 * their counts, and the parts that the member may open. Both groups turn their entries into the
 * same kind of row and hand them to one section component, which draws them and navigates on a
 * click. The counts come from queries, while the record links come from a fixed table filtered by
 * permission.
 */
import {
  BookOpenText,
  ChevronLeft,
  ClipboardCheck,
  CreditCard,
  HandCoins,
  type LucideIcon,
  ReceiptText,
  Scale,
  ShoppingBag,
} from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { isUnreadable } from '@/session/query-helpers'
import type { Read } from '@/session/read-state'
import { formatNumber } from '@/shared/digits'
import type { IconTone } from '@/ui/icon-tones'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { listPaymentReviews } from '../data/calls'
import { canReadInvoices, type FinancePermissions } from '../data/permissions'
import { useReconciliations } from '../data/reconciliations.query'
import { useFinanceQuery } from '../data/use-finance-query'

/**
 * Title and detail arrive translated. The path is also the list key, so two rows of a section must
 * not share one.
 */
interface LinkRow {
  to: string
  Icon: LucideIcon
  title: string
  detail: string
}

function LinkSection({ title, tone, rows }: { title: string; tone: IconTone; rows: readonly LinkRow[] }) {
  const navigate = useNavigate()
  // Without this a member with no permitted records would see a heading over an empty list.
  if (rows.length === 0) return null
  return (
    <Section flush title={title}>
      <ActionList
        items={rows}
        getKey={({ to }) => to}
        showDividers
        renderItem={(row) => (
          <ActionListItem
            grouped
            title={row.title}
            subtitle={row.detail}
            leadingIcon={<row.Icon aria-hidden />}
            leadingIconColor={tone}
            trailingIcon={<ChevronLeft aria-hidden />}
            onClick={() => void navigate(row.to)}
          />
        )}
      />
    </Section>
  )
}

/** Transfers that wait for somebody. */
export function FollowUpLinks() {
  const { t } = useTranslation('finance')
  const reviews = useFinanceQuery(['reviews', 'actionable'], listPaymentReviews)
  const reconciliations = useReconciliations()
  // The order matters: failure is told first, even when older data is still held, then loading,
  // then the count. An empty queue is an array and so truthy, and gets a count of 0 instead of the
  // loading text.
  const describe = (queue: Read<readonly unknown[]>, total: 'reviewTotal' | 'reconciliationTotal') => {
    // An old count of none must not stand for one that could not be read.
    if (queue.isError || isUnreadable(queue)) return t('overview.queueUnavailable')
    if (!queue.data) return t('loading')
    // The number goes in twice: count lets the translation choose a plural form, total is the same
    // number formatted for display.
    return t(`overview.${total}`, { count: queue.data.length, total: formatNumber(queue.data.length) })
  }
  // Both rows stay whatever the queries bring, so a queue can be opened even when its count
  // couldn't be read.
  const rows = [
    { to: '/finance/reviews', Icon: ClipboardCheck, title: t('nav.reviews'), detail: describe(reviews, 'reviewTotal') },
    {
      to: '/finance/reconciliations',
      Icon: Scale,
      title: t('reconcile.title'),
      detail: describe(reconciliations, 'reconciliationTotal'),
    },
  ]
  return <LinkSection title={t('overview.followUp')} tone="gold" rows={rows} />
}

/**
 * The name makes both the path and the hint's key: 'ledger' leads to /finance/ledger and is
 * described by overview.ledgerHint. Renaming one therefore needs a matching route and translation.
 * The const assertion keeps the literal keys for t, while satisfies checks each entry and types
 * may.
 */
const RECORDS = [
  { name: 'invoices', Icon: ReceiptText, title: 'overview.invoices', isFor: canReadInvoices },
  { name: 'expenses', Icon: ShoppingBag, title: 'overview.expenses', isFor: (may) => may.invoice || may.report },
  {
    name: 'earnings',
    Icon: HandCoins,
    title: 'nav.earnings',
    // The same three rights that open the earnings page; if they differed, the link could lead to
    // a refusal.
    isFor: (may) => may.payout || may.earningsSelf || may.report,
  },
  { name: 'ledger', Icon: BookOpenText, title: 'overview.ledger', isFor: (may) => may.report },
  { name: 'settings', Icon: CreditCard, title: 'nav.settings', isFor: (may) => may.configure },
] as const satisfies { name: string; Icon: LucideIcon; title: string; isFor: (may: FinancePermissions) => boolean }[]

/** The parts of the finance desk that the member may open. */
export function RecordLinks({ may }: { may: FinancePermissions }) {
  const { t } = useTranslation('finance')
  // Filtered before translating, and in the table's order, which is the order on the screen.
  const rows = RECORDS.filter(({ isFor }) => isFor(may)).map(({ name, Icon, title }) => ({
    to: `/finance/${name}`,
    Icon,
    title: t(title),
    detail: t(`overview.${name}Hint`),
  }))
  return <LinkSection title={t('overview.records')} tone="primary" rows={rows} />
}
