import { Info, TriangleAlert } from 'lucide-react'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { createPath, useLocation, useNavigate, useSearchParams } from 'react-router'
import { buildCheckoutUrl } from '@/business/checkout/checkout-product'
import { isUnreadable } from '@/session/query-helpers'
import { getQueuedSmsCount, hasSmsCredits, useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import type { SmsPackage } from '@/shared/lib/api/openapi/records/sms'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { Section } from '@/ui/Section'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { PageContent } from '@/ui/screens/PageContent'
import { SmsCreditHero } from './SmsCreditHero'
import { PendingSmsSection, SmsUsageSection } from './SmsMessageSections'
import { SmsPackagesSection } from './SmsPackagesSection'
import { useSmsPackagesQuery } from './sms-credit.query'
import { readCampaignReturnPath } from './sms-settings-return'

/** What SMS credit is left, what waits for it, and where to get more. */
export function SmsDashboardPage() {
  const { t } = useTranslation('sms')
  const navigate = useNavigate()
  const location = useLocation()
  const businessId = useBusinessId()
  const mayBuy = useHasPermission(PERMISSIONS.ACCOUNTING_VIEW)
  const balance = useSmsBalanceQuery({ businessId, refetchOnMount: 'always' })
  const packages = useSmsPackagesQuery({ businessId })
  const packageList = useRef<HTMLDivElement>(null)
  useTourSurface('sms', balance.isSuccess)

  // An old balance could lead to a purchase that nobody needs.
  if (balance.isError || isUnreadable(balance)) {
    return (
      <Container>
        <ConnectionErrorState
          size="page"
          title={t('connectionError.title')}
          description={t('connectionError.description')}
          onRetry={() => void balance.refetch()}
          isRetrying={balance.isFetching}
        />
      </Container>
    )
  }

  const buy = ({ id }: SmsPackage) =>
    void navigate(buildCheckoutUrl({ productType: 'SMS_PACKAGE', productId: id }, createPath(location)))
  const buyFirst = () => {
    const first = packages.data?.[0]
    if (first) buy(first)
    else packageList.current?.scrollIntoView({ behavior: 'smooth', block: 'start' })
  }
  const onBuy = mayBuy ? buyFirst : undefined
  const queued = getQueuedSmsCount(balance.data)
  return (
    <Container>
      <PageContent>
        <CampaignReturnBanner />
        <div className="flex flex-col gap-3">
          <SmsCreditHero balance={balance.data} onBuy={onBuy} />
          {balance.data && !hasSmsCredits(balance.data) && <NoCredit queued={queued} onBuy={onBuy} />}
        </div>
        <SmsPackagesSection ref={packageList} packages={packages} onBuy={mayBuy ? buy : undefined} />
        {queued > 0 && <PendingSmsSection />}
        <SmsUsageSection />
      </PageContent>
    </Container>
  )
}

function CampaignReturnBanner() {
  const { t } = useTranslation('sms')
  const navigate = useNavigate()
  const [params] = useSearchParams()
  const path = readCampaignReturnPath(params.get('returnTo'))
  if (!path) return null
  return (
    <div className="flex flex-col gap-2">
      <InlineNotice icon={<Info />} message={t('campaignReturn.message')} />
      <Button type="button" variant="outline" onClick={() => navigate(path)}>
        {t('campaignReturn.cta')}
      </Button>
    </div>
  )
}

function NoCredit({ queued, onBuy }: { queued: number; onBuy: (() => void) | undefined }) {
  const { t } = useTranslation('sms')
  const action = onBuy && (
    <Button type="button" className="w-full" onClick={onBuy}>
      {t(queued > 0 ? 'pendingBanner.cta' : 'empty.cta')}
    </Button>
  )
  if (queued === 0) {
    return (
      <Section title={t('empty.title')} subtitle={t('empty.description')}>
        {action}
      </Section>
    )
  }
  return (
    <>
      <InlineNotice
        variant="warning"
        icon={<TriangleAlert />}
        message={t('pendingBanner.message', { count: formatNumber(queued) })}
      />
      {action}
    </>
  )
}
