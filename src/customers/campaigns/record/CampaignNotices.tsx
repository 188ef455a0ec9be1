/*
 * Warning notices for the campaign screens: a general one with a fixed icon and look, and one
 * built on it for a business without customers.
 */
import { TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { CUSTOMER_PATHS } from '../../customer-paths'

export function CampaignWarning({ title, children }: { title?: string; children: ReactNode }) {
  return <InlineNotice variant="warning" icon={<TriangleAlert />} title={title} message={children} />
}

/**
 * Takes no props and does no check of its own, so the caller decides when it applies. Its link
 * leads to the customer hub.
 */
export function NoCustomersBanner() {
  const { t } = useTranslation('smsCampaigns')
  return (
    <CampaignWarning title={t('audienceCheck.noCustomers')}>
      <p>{t('audienceCheck.noCustomersHint')}</p>
      <Button asChild variant="outline" size="sm" className="mt-2">
        <Link to={CUSTOMER_PATHS.hub}>{t('audienceCheck.goToCustomers')}</Link>
      </Button>
    </CampaignWarning>
  )
}
