/*
 * Puts a member's own earnings and those of colleagues side by side, each half drawn by its own
 * permission. Whoever may see neither is refused before any earnings are asked for. The own half
 * turns brief when the other one stands with it.
 */
import { useTranslation } from 'react-i18next'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { listMyEarnings } from '../data/calls'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceQuery } from '../data/use-finance-query'
import { FinanceDenied, FinanceEmptyState } from '../kit/FinanceStates'
import { EarningsSummary } from './EarningsSummary'
import { PersonnelEarnings } from './PersonnelEarnings'

/** What closed invoices have earned the member herself, and for those who pay or report, anybody else. */
export function FinanceEarningsPage() {
  const { t } = useTranslation('finance')
  const may = useFinancePermissions()
  // Either right opens the colleagues' half, but the picker in it also needs personnelRead;
  // without that a notice takes its place.
  const seesOthers = may.payout || may.report
  if (!may.earningsSelf && !seesOthers) return <FinanceDenied />
  return (
    <PageContent className="gap-3">
      {may.earningsSelf && <PageLead>{t('earnings.lead')}</PageLead>}
      <PageContent className="lg:flex-row lg:items-start lg:gap-5 lg:*:max-w-2xl lg:*:flex-1">
        {may.earningsSelf && <OwnEarnings isBrief={seesOthers} />}
        {seesOthers &&
          (may.personnelRead ? (
            <PersonnelEarnings mayPay={may.payout} />
          ) : (
            <Section flush>
              <FinanceEmptyState>{t('earnings.personnelUnknown')}</FinanceEmptyState>
            </Section>
          ))}
      </PageContent>
    </PageContent>
  )
}

/**
 * A component of its own, because a hook can't be called conditionally: the read starts when this
 * is mounted, which takes earningsSelf.
 */
function OwnEarnings({ isBrief }: { isBrief: boolean }) {
  return <EarningsSummary rows={useFinanceQuery(['earnings', 'me'], listMyEarnings)} isBrief={isBrief} />
}
