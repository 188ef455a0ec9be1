/*
 * Lays out the overview page of one team member: a header with her name and status, the
 * performance card, and a grid of sections below. The sections take no props; each reads the
 * member and the viewer's rights from the shared context by itself. A section can therefore hide
 * without this page knowing.
 */
import { UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { getPersonnelInitials } from '@/session/salon/personnel-names'
import { Avatar } from '@/ui/Avatar'
import { Badge } from '@/ui/Badge'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { useAwaitedPersonnel, usePersonnelDetail } from '../PersonnelDetailContext'
import { OverviewActionsSection } from './OverviewActionsSection'
import { OverviewAbout, OverviewContact } from './OverviewContactAndAbout'
import { OverviewManagementRows } from './OverviewManagementRows'
import { OverviewPerformanceCard } from './OverviewPerformanceCard'

/** One member at a glance, and the ways to all that can be changed about her. */
export function PersonnelOverviewTab() {
  // The grid has one column on narrow screens and two from the lg breakpoint on. The actions come
  // last, so nothing shifts when that section renders null.
  return (
    <Container>
      <PageContent>
        <PersonnelDetailHero />
        <OverviewPerformanceCard />
        <div className="grid grid-cols-1 items-start gap-x-3 gap-y-7 lg:grid-cols-2">
          <OverviewContact />
          <OverviewAbout />
          <OverviewManagementRows />
          <OverviewActionsSection />
        </div>
      </PageContent>
    </Container>
  )
}

function PersonnelDetailHero() {
  const { t } = useTranslation('personnel')
  const { fullName, isTargetBusinessOwner } = usePersonnelDetail()
  // The same reading that picks the activation row further down, so the status badge and that row
  // agree while a change is still being written.
  const personnel = useAwaitedPersonnel()
  return (
    <section aria-label={t('detail.pageTitle')} className="flex items-center gap-4 px-4">
      <Avatar aria-hidden size="lg" fallback={getPersonnelInitials(personnel)} />
      <div className="flex min-w-0 flex-col gap-1">
        <h2 className="font-bold text-ink text-title-2 wrap-anywhere">{fullName}</h2>
        <div className="flex flex-wrap gap-1.5">
          <Badge variant="secondary">
            <UserRound aria-hidden />
            {t('detail.hero.badgeTitle')}
          </Badge>
          {isTargetBusinessOwner && <Badge variant="gold">{t('roles.owner')}</Badge>}
          <Badge variant={personnel.isActive ? 'success' : 'outline'}>
            {t(personnel.isActive ? 'status.active' : 'status.inactive')}
          </Badge>
        </div>
      </div>
    </section>
  )
}
