/*
 * Draws the two summary blocks of the reports page: the confirmed collections as one large amount,
 * and the staff's earnings as a list. Neither loads anything; both show what the page hands them.
 * The earnings block also serves as its own placeholder when it gets no report.
 */
import { Banknote, HandCoins, UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ReportInsightRow } from '@/reports/sections/ReportInsight'
import { ActionList } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { formatMoney } from '../data/money'
import { FinanceMoney, MoneyFigure } from '../kit/FinanceMoney'
import { FinanceEmptyState } from '../kit/FinanceStates'
import type { EarningsReport } from './report-records'

export function FinanceCollectionsCard({
  scopeLabel,
  confirmedBaseRials,
}: {
  /**
   * May be an empty string, which gives way to the general lead text.
   */
  scopeLabel: string
  confirmedBaseRials: number
}) {
  const { t } = useTranslation('finance')
  return (
    <Section
      icon={<Banknote aria-hidden />}
      title={t('reports.collections')}
      subtitle={scopeLabel || t('reports.lead')}
      className="flex flex-col gap-2"
    >
      <MoneyFigure label={t('reports.confirmedBase')} rials={confirmedBaseRials} size="hero" />
      <p className="text-caption text-ink-3">{t('reports.analyticsNote')}</p>
    </Section>
  )
}

/** Until the report has come, grey rows stand under its title. */
export function FinanceEarningsReportSection({ report }: { report?: EarningsReport }) {
  // Three states hang on `report`. Undefined means still loading and shows the skeleton; the `?.`
  // keeps the "empty" text away then, since undefined is not 0. An empty list shows that text, and
  // a filled one shows the rows. In a row, `paidRials` of null means that no amount could be read
  // and hides the badge, while 0 is a real amount and is shown as paid.
  const { t } = useTranslation('finance')
  return (
    <Section flush icon={<HandCoins aria-hidden />} title={t('reports.earnings')} subtitle={report?.scopeLabel}>
      {!report && <ListSkeleton rows={3} />}
      {report?.items.length === 0 && <FinanceEmptyState>{t('reports.empty')}</FinanceEmptyState>}
      <ActionList
        items={report?.items}
        getKey={({ personnelId }) => personnelId}
        showDividers
        renderItem={({ staffDisplayName, earningRials, paidRials }) => (
          <ReportInsightRow
            icon={<UserRound aria-hidden />}
            label={staffDisplayName || t('reports.earnings')}
            value={<FinanceMoney rials={earningRials} />}
            badge={
              paidRials !== null && (
                <span className="max-w-28 text-end text-ink-3 text-small sm:max-w-none">
                  {t('reports.paid', { amount: formatMoney(paidRials) })}
                </span>
              )
            }
          />
        )}
      />
    </Section>
  )
}
