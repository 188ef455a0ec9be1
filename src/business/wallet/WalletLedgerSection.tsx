/*
 * Lists the entries of a wallet's ledger and loads further pages on demand. useGrowingList asks
 * for the query of each page and yields one list, which Loaded shows as placeholder, failure or
 * rows. LoadMore stands beside Loaded and works from the same list's `more`. A row takes its icon
 * from the entry's group, and its colour and sign from isCredit.
 */
import {
  ArrowDownToLine,
  Gauge,
  Gift,
  History,
  type LucideIcon,
  MessageSquareText,
  Package,
  ReceiptText,
  Scale,
  UsersRound,
} from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useGrowingList } from '@/session/use-growing-list'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import type { WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Loaded } from '@/shell/page/Loaded'
import { ActionList } from '@/ui/lists/ActionList'
import { LoadMore } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { getLedgerLabel, isCredit, toLedgerGroup } from './ledger-labels'
import { Rials } from './Rials'
import { walletLedgerQuery } from './wallet.query'

/**
 * Keyed by the group that toLedgerGroup returns, not by the raw entry type. Keys are plain
 * strings, so the compiler doesn't notice a group that lacks an icon; its rows fall back to the
 * receipt.
 */
const ICONS = new Map<string, LucideIcon>([
  ['top_up', ArrowDownToLine],
  ['gift', Gift],
  ['promo', Gift],
  ['admin_credit', Gift],
  ['sms', MessageSquareText],
  ['sms_package', Package],
  ['daily_package', Package],
  ['payg_usage', Gauge],
  ['personnel', UsersRound],
  ['adjustment', Scale],
])

/** The amount shares the label's line only, so that the longest one leaves the date whole. */
function WalletLedgerRow({ entry }: { entry: WalletLedgerEntry }) {
  const { t } = useTranslation('wallet')
  const Icon = ICONS.get(toLedgerGroup(entry.entryType)) ?? ReceiptText
  // Decides sign, amount colour and icon tint together, so they can't contradict each other: a
  // credit gets '+' and the settled colours, everything else '−' and the neutral ones.
  const comesIn = isCredit(entry)
  // The tax caption needs a tax above 0; otherwise the date has its line to itself. That line may
  // wrap, while the label above is cut short to keep the amount on the same line.
  return (
    <div className="flex min-h-16 items-center gap-3 px-card py-2.5">
      <span
        className={joinClassNames(
          'flex size-10 shrink-0 items-center justify-center rounded-control',
          comesIn ? 'bg-settled-tint text-settled' : 'bg-sunken text-ink-2',
        )}
      >
        <Icon aria-hidden className="size-5" strokeWidth={1.75} />
      </span>
      <div className="min-w-0 flex-1">
        <p className="flex items-baseline justify-between gap-3 font-semibold text-body-2 text-ink">
          <span className="truncate">{getLedgerLabel(entry)}</span>
          <Rials amount={entry.amountNet} sign={comesIn ? '+' : '−'} className={comesIn ? 'text-settled' : undefined} />
        </p>
        <p className="flex flex-wrap justify-between gap-x-3 text-caption text-ink-3">
          <span>{formatPersianDate(entry.postedAt, 'YYYY/MM/DD · HH:mm')}</span>
          {entry.amountTax > 0 && <span>{t('ledger.taxCaption', { amount: formatNumber(entry.amountTax) })}</span>}
        </p>
      </div>
    </div>
  )
}

export function WalletLedgerSection({ businessId }: { businessId: string }) {
  const { t } = useTranslation('wallet')
  // Read apart from the balance: if it fails, the compact error fills this section only, and the
  // rest of the page stays usable.
  const ledger = useGrowingList((page) => walletLedgerQuery(businessId, page))
  // Whether the ledger is empty is judged inside Loaded, on entries that were read, so the empty
  // panel doesn't flash up during loading.
  return (
    <Section flush icon={<History aria-hidden />} title={t('ledger.title')} subtitle={t('ledger.description')}>
      <Loaded
        query={ledger}
        size="compact"
        placeholder={<ListSkeleton rows={3} />}
        failure={{ title: t('ledger.loadError'), description: null }}
      >
        {(entries) =>
          entries.length === 0 ? (
            <EmptyStatePanel title={t('ledger.emptyTitle')} description={t('ledger.emptyDescription')} />
          ) : (
            <ActionList
              showDividers
              items={entries}
              getKey={({ id }) => id}
              renderItem={(entry) => <WalletLedgerRow entry={entry} />}
            />
          )
        }
      </Loaded>
      <LoadMore
        more={ledger.more}
        label={t('ledger.loadMore')}
        failureText={t('ledger.loadError')}
        className="p-card"
      />
    </Section>
  )
}
