/*
 * Lays out lists of links in the finance pages. `FinanceRows` chooses between the empty text and
 * the list, and calls its `children` for the content of a row. `EntryRow` fills a `LinkRow` with a
 * ledger entry, and can be what that function returns.
 */
import { ChevronLeft } from 'lucide-react'
import type { Key, ReactNode } from 'react'
import { Link } from 'react-router'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { LongActionList } from '@/ui/lists/LongActionList'
import { FinanceMoney } from './FinanceMoney'
import { FinanceEmptyState } from './FinanceStates'

interface FinanceRowsProps<Item> {
  items: readonly Item[]
  /** What is said in place of no rows. */
  empty: string
  /**
   * Must be unique and stay with its item, or React mixes up rows when the list changes.
   */
  getKey: (item: Item, position: number) => Key
  children: (item: Item) => ReactNode
}

/** The body of a flush card. */
export function FinanceRows<Item>({ items, empty, getKey, children }: FinanceRowsProps<Item>) {
  if (items.length === 0) return <FinanceEmptyState>{empty}</FinanceEmptyState>
  return <LongActionList items={items} getKey={getKey} renderItem={children} showDividers />
}

/**
 * The arrow follows the content, so one child has to grow, as the title in `EntryRow` does, to
 * push it to the far edge.
 */
export function LinkRow({ to, children }: { to: string; children: ReactNode }) {
  return (
    <Link
      to={to}
      className="flex min-h-16 items-center gap-2 px-card py-2.5 transition-colors duration-120 focus-ring hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken active:duration-0"
    >
      {children}
      <ChevronLeft aria-hidden strokeWidth={1.75} className="-me-1.5 size-5 shrink-0 text-icon-faint" />
    </Link>
  )
}

interface EntryRowProps {
  to: string
  title: string
  occurredAt: string
  amountRials: number
}

/** One entry of the ledger: what, when and how much. */
export function EntryRow({ to, title, occurredAt, amountRials }: EntryRowProps) {
  // `min-w-0` lets the title shrink and wrap within its two lines, rather than push the amount out
  // of the row.
  return (
    <LinkRow to={to}>
      <span className="min-w-0 flex-1">
        <span className="line-clamp-2 font-semibold text-body-2 wrap-anywhere">{title}</span>
        <span className="block text-caption text-ink-3">{formatTehranDateTime(occurredAt)}</span>
      </span>
      <FinanceMoney rials={amountRials} />
    </LinkRow>
  )
}
