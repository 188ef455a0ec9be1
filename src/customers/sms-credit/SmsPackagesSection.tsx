import type { Ref } from 'react'
import { useTranslation } from 'react-i18next'
import type { Read } from '@/session/read-state'
import type { SmsPackage } from '@/shared/lib/api/openapi/records/sms'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { EmptyState } from '@/ui/screens/StateScreen'
import { buildPackageSubtitleParts } from './sms-credit-rules'

interface SmsPackagesSectionProps {
  packages: Read<SmsPackage[]>
  /** None for a member who may not buy. */
  onBuy: ((offer: SmsPackage) => void) | undefined
  ref: Ref<HTMLDivElement>
}

export function SmsPackagesSection({ packages, onBuy, ref }: SmsPackagesSectionProps) {
  const { t } = useTranslation('sms')
  const isOnlyShown = !onBuy && Boolean(packages.data?.length)
  const renderOffer = (offer: SmsPackage) => (
    <ActionListItem
      grouped
      title={offer.name}
      subtitle={buildPackageSubtitleParts(offer).join(' · ')}
      subtitleClassName="line-clamp-2"
      badge={
        onBuy && (
          <Button
            type="button"
            variant="outline"
            size="sm"
            aria-label={`${t('packages.buy')} ${offer.name}`}
            onClick={() => onBuy(offer)}
          >
            {t('packages.buy')}
          </Button>
        )
      }
    />
  )
  return (
    <div ref={ref} data-tour={TOUR_ANCHORS.smsPackages} className="scroll-mt-16">
      <SectionGroup
        title={t('packages.title')}
        description={t(isOnlyShown ? 'packages.ownerOnly' : 'packages.subtitle')}
      >
        <Section flush>
          <Loaded query={packages} size="compact" placeholder={<ListSkeleton rows={3} leading="none" badge />}>
            {(offers) =>
              offers.length > 0 ? (
                <ActionList showDividers items={offers} getKey={({ id }) => id} renderItem={renderOffer} />
              ) : (
                <EmptyState
                  size="compact"
                  title={t('packages.emptyTitle')}
                  description={t('packages.emptyDescription')}
                />
              )
            }
          </Loaded>
        </Section>
      </SectionGroup>
    </div>
  )
}
