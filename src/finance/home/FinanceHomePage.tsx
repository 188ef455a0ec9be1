/*
 * Draws the finance start page from sections that each depend on a permission. The page reads the
 * permissions once and mounts what they allow; the invoice and month sections then fetch their own
 * figures, so one can load or fail without holding up the rest. The card on top and the record
 * links are mounted for everybody and sort out by themselves what to offer.
 */
import { ArrowLeft, ChevronLeft, FilePlusCorner } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { formatTehranDayLabel, getCurrentPersianMonthRange } from '@/shared/time/tehran-time'
import { Button } from '@/ui/Button'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { PageContent } from '@/ui/screens/PageContent'
import { useLedgerInvoices, useMonthSummary } from '../data/finance.query'
import { canReadInvoices, type FinancePermissions, useFinancePermissions } from '../data/permissions'
import { useToday } from '../data/use-today'
import { InvoiceList } from '../invoices/InvoiceList'
import { MoneyFigure } from '../kit/FinanceMoney'
import { FinanceLoaded } from '../kit/FinanceStates'
import { FollowUpLinks, RecordLinks } from './HomeLinks'

/**
 * Used for the placeholder as well as the list, so that loading takes up about as many rows as the
 * result.
 */
const RECENT_INVOICES = 3

/** The finance desk: what waits for somebody, the latest invoices, the month, and the way to all else. */
export function FinanceHomePage() {
  // The day label and the month's range are worked out while drawing, so a page left open needs a
  // new drawing when the day turns.
  useToday()
  const may = useFinancePermissions()
  // A section that isn't allowed isn't mounted, so its queries don't start. On wide screens the
  // sections flow in two columns, where the flex gap has no effect: each gets a bottom margin
  // instead, and the negative margin of the container takes back the last one.
  return (
    <PageContent>
      <WorkspaceCard may={may} />
      <div className="flex flex-col gap-7 lg:-mb-7 lg:block lg:columns-2 lg:gap-5 lg:*:mb-7 lg:*:break-inside-avoid">
        {may.review && <FollowUpLinks />}
        {canReadInvoices(may) && <RecentInvoices />}
        {may.report && <ThisMonth />}
        <RecordLinks may={may} />
      </div>
    </PageContent>
  )
}

/**
 * Creating invoices and expenses both hang on the invoice permission. The link to appointments
 * lies inside that block, so it needs appointmentRead on top of it.
 */
function WorkspaceCard({ may }: { may: FinancePermissions }) {
  const { t } = useTranslation('finance')
  const { businessMeta } = useWorkspace()
  // Ties the section to its heading, so that screen readers announce it by the name of the
  // business.
  const headingId = useId()
  // The fallback name covers an empty name as well as business data that isn't there.
  return (
    <section
      aria-labelledby={headingId}
      className="flex flex-col gap-4 rounded-card border border-accent-edge bg-accent-glow p-card lg:flex-row lg:items-center lg:justify-between"
    >
      <div className="min-w-0">
        <p className="text-caption text-ink-3">{formatTehranDayLabel()}</p>
        <h2 id={headingId} className="font-bold text-title-2 wrap-anywhere">
          {businessMeta?.name || t('salonFallback')}
        </h2>
        <p className="text-caption text-ink-2">{t('overview.intro')}</p>
      </div>
      {may.invoice && (
        <div className="flex shrink-0 flex-col gap-2">
          {/* biome-ignore lint/a11y/useSemanticElements: these are links, not the fields of a form */}
          <div role="group" aria-label={t('overview.quickActions')} className="flex flex-wrap gap-2 *:flex-1">
            <Button asChild className="px-4">
              <Link to="/finance/invoices/create">
                <FilePlusCorner aria-hidden />
                {t('overview.newInvoice')}
              </Link>
            </Button>
            <Button asChild variant="outline" className="px-4">
              <Link to="/finance/expenses/create">{t('books.saveExpense')}</Link>
            </Button>
          </div>
          {may.appointmentRead && (
            <Button asChild variant="ghost" size="xs" className="-ms-3 -mb-1 self-start [&_svg]:size-4">
              <Link to="/appointments">
                {t('overview.visitFactor')}
                <ArrowLeft aria-hidden />
              </Link>
            </Button>
          )}
        </div>
      )}
    </section>
  )
}

/**
 * With asChild the link itself takes the button's looks, so no link ends up nested in a button.
 */
function HeadingLink({ to, children }: { to: string; children: string }) {
  return (
    <Button asChild variant="ghost" size="xs" className="-me-3 gap-1 [&_svg]:size-4">
      <Link to={to}>
        {children}
        <ChevronLeft aria-hidden />
      </Link>
    </Button>
  )
}

/**
 * Mounted for those who may read invoices; the query in it has no check of its own here.
 */
function RecentInvoices() {
  const { t } = useTranslation('finance')
  const invoices = useLedgerInvoices()
  // The cut to three happens after loading. With fewer invoices, slice gives what there is, and an
  // empty list is left to InvoiceList.
  return (
    <Section
      flush
      title={t('overview.recentInvoices')}
      action={<HeadingLink to="/finance/invoices">{t('overview.allInvoices')}</HeadingLink>}
    >
      <FinanceLoaded query={invoices} placeholder={<ListSkeleton rows={RECENT_INVOICES} leading="none" badge />}>
        {({ items }) => <InvoiceList items={items.slice(0, RECENT_INVOICES)} />}
      </FinanceLoaded>
    </Section>
  )
}

function ThisMonth() {
  const { t } = useTranslation('finance')
  // The range is worked out at each drawing and handed to the query, so the figures follow the
  // month and not the moment of mounting.
  const summary = useMonthSummary(getCurrentPersianMonthRange())
  // The address carries /finance as returnTo, with its slash encoded as %2F because it stands in
  // the query string.
  return (
    <Section
      title={t('overview.month')}
      action={<HeadingLink to="/finance/reports?returnTo=%2Ffinance">{t('overview.reports')}</HeadingLink>}
    >
      <FinanceLoaded query={summary} placeholder={<Skeleton className="h-13" />}>
        {({ incomeRials, expenseRials }) => (
          <div className="flex flex-wrap gap-x-4 gap-y-3 *:min-w-fit *:flex-1">
            <MoneyFigure label={t('overview.income')} rials={incomeRials} />
            <MoneyFigure label={t('overview.expense')} rials={expenseRials} />
          </div>
        )}
      </FinanceLoaded>
    </Section>
  )
}
