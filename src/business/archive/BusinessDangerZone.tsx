/*
 * Gives the owner a way into archiving the business, with a short summary of what it means.
 * Pressing the row sets `isOpen`, and the sheet reports its own closing through the same setter.
 * Weak connectivity disables the row and explains why, but does not close a sheet that is already
 * open.
 */
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { ArchiveBusinessSheet } from './ArchiveBusinessSheet'
import { BulletList } from './BulletList'

interface BusinessDangerZoneProps {
  businessId: string
  businessName: string
  isOwner: boolean
}

/**
 * `business` gathers every prop except `isOwner` and is spread into the sheet, so a prop added to
 * the interface reaches the sheet too.
 */
export function BusinessDangerZone({ isOwner, ...business }: BusinessDangerZoneProps) {
  const { t } = useTranslation('business', { keyPrefix: 'archive' })
  const { isDegradedConnectivity } = useConnectivity()
  const [isOpen, setIsOpen] = useState(false)
  // Has to stay below the hooks, since React needs the same hooks on each render.
  if (!isOwner) return null
  return (
    <SectionGroup color="neutral" icon={<TriangleAlert aria-hidden />} title={t('sectionTitle')}>
      <Section flush>
        <ActionListItem
          grouped
          size="sm"
          className="text-center"
          title={t('entryTitle')}
          titleClassName="text-danger"
          subtitle={isDegradedConnectivity && t('offlineBlocked')}
          disabled={isDegradedConnectivity}
          onClick={() => setIsOpen(true)}
        />
      </Section>
      <div className="flex flex-col gap-2 px-4 text-caption text-ink-3">
        <p className="font-semibold">{t('entrySubtitle')}</p>
        <p>{t('entrySummaryIntro')}</p>
        <BulletList items={t('entrySummary', { returnObjects: true })} />
      </div>
      <ArchiveBusinessSheet {...business} open={isOpen} onOpenChange={setIsOpen} />
    </SectionGroup>
  )
}
