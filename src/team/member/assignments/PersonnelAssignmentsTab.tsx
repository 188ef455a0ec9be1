/*
 * Shows the services of the salon as rows to tick and saves which of them the member performs. The
 * tab checks the viewer's right and loads the list; the editor inside it groups that list and
 * holds one tick state. Rows send their changes into that state, and the action bar saves it. A
 * viewer who may open the page but not assign sees the same rows disabled, with a notice and no
 * bar.
 */
import { Lock, Scissors, Timer } from 'lucide-react'
import { memo, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { changeAssignedServicesMutation } from '@/session/salon/personnel.mutations'
import { usePersonnelDetailQuery } from '@/session/salon/personnel.query'
import { getAssignedServiceIds } from '@/session/salon/personnel-names'
import { useBusinessServices } from '@/session/salon/services.query'
import { formatNumber } from '@/shared/digits'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import type { Ticks } from '@/shared/ticks'
import { Loaded } from '@/shell/page/Loaded'
import { Badge } from '@/ui/Badge'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { ChosenMark } from '../ChosenMark'
import { usePersonnelDetail } from '../PersonnelDetailContext'
import { PersonnelTabSkeleton } from '../PersonnelDetailSkeleton'
import { personnelDetailPath } from '../personnel-detail-paths'
import { TicksActionBar } from '../TicksActionBar'
import { useTicks } from '../use-ticks'
import { type AssignableService, groupServicesByCategory } from './assignable-services'

/** The services for which booking offers the member. */
export function PersonnelAssignmentsTab() {
  // Two rights are at work: this one opens the page, and canAssignServicesPermission in the editor
  // decides whether the rows can be ticked.
  const { businessId, personnelId, canUpdatePersonnel: enabled } = usePersonnelDetail()
  // While enabled is false neither query is run, so a viewer about to be sent away loads nothing.
  const services = useBusinessServices(businessId, { enabled, meta: QUIET })
  // Colleagues hand out services too: the copy that the member's pages share is read anew.
  usePersonnelDetailQuery(businessId, personnelId, { enabled, refetchOnMount: 'always' })
  // The redirect stands below the hooks because React needs the same hooks in the same order on
  // every render. With replace, going back doesn't return to this address and bounce again.
  if (!enabled) return <Navigate to={personnelDetailPath(personnelId)} replace />
  return (
    <Loaded query={services} size="page" placeholder={<PersonnelTabSkeleton />}>
      {(list) => <ServiceAssignmentsEditor services={list} />}
    </Loaded>
  )
}

/**
 * Mounted by Loaded with the list in hand, so the services here are never undefined, though they
 * may be an empty array.
 */
function ServiceAssignmentsEditor({ services }: { services: readonly Service[] }) {
  const { t } = useTranslation(['personnel', 'common'])
  const { businessId, personnelId, personnel, fullName, canAssignServicesPermission: mayAssign } = usePersonnelDetail()
  // Grouping builds new row objects. Keeping them while the services stay the same lets the
  // memoized rows skip a redraw when only a tick changes.
  const groups = useMemo(() => groupServicesByCategory(services), [services])
  // Holds the ids of main services and follow-ups alike, since both are rows that can be ticked.
  const offered = useMemo(() => new Set(groups.flatMap(({ items }) => items.map(({ id }) => id))), [groups])
  const stored = getAssignedServiceIds(personnel)
  const mutation = changeAssignedServicesMutation(businessId, personnelId)
  // Rows, count and action bar all read this one state, so they can't disagree about what is
  // chosen.
  const ticks = useTicks({ stored, offered, mutation })
  const { chosen, tick } = ticks
  // A set spares each row a search through the whole array.
  const chosenIds = new Set(chosen)
  // An assigned id that has no row isn't counted: with a, b and x chosen and only a and b offered,
  // the line says 2, which matches the marks on the screen.
  const count = chosen.filter((id) => offered.has(id)).length

  return (
    <Container className={mayAssign ? 'pb-0' : undefined}>
      <PageContent className="gap-3">
        <div className="px-4">
          <p className="text-caption text-ink-3">{t('detail.settingsTab.description', { name: fullName })}</p>
          {groups.length > 0 && (
            <p role="status" className="mt-3 -mb-1 font-semibold text-body-2 text-ink">
              {count > 0
                ? t('detail.settingsTab.selectedCount', { count: formatNumber(count) })
                : t('detail.settingsTab.selectedNone')}
            </p>
          )}
        </div>
        {!mayAssign && (
          <InlineNotice icon={<Lock />} message={t('detail.settingsTab.readOnlyHint', { name: fullName })} />
        )}
        <Section flush>
          {groups.length === 0 ? (
            <EmptyStatePanel title={t('services.empty')} />
          ) : (
            <ActionList
              showDividers
              groups={groups}
              getKey={({ id }) => id}
              renderItem={(row) => (
                <ServiceRow service={row} isChosen={chosenIds.has(row.id)} disabled={!mayAssign} onTick={tick} />
              )}
            />
          )}
        </Section>
      </PageContent>
      {mayAssign && (
        <TicksActionBar
          ticks={ticks}
          label={t('detail.settingsTab.save')}
          onSave={() => ticks.save({ success: t('edit.messages.success') })}
        />
      )}
    </Container>
  )
}

/**
 * The memo on ServiceRow compares these props one by one by identity, so a service or a callback
 * built anew on each render would redraw every row.
 */
interface ServiceRowProps {
  service: AssignableService
  isChosen: boolean
  disabled: boolean
  /**
   * Takes a map from id to its new state; a row sends one entry, such as { nails: true } when it
   * was not chosen before.
   */
  onTick: (ticks: Ticks) => void
}

/** Among two hundred, a tick redraws its own row alone. */
const ServiceRow = memo(function ServiceRow({ service, isChosen, disabled, onTick }: ServiceRowProps) {
  const { t } = useTranslation('services')
  // An inactive service is dimmed and badged but can still be ticked; only the viewer's missing
  // right disables the row.
  const { id, name, subtitle, isActive, isFollowUp } = service
  return (
    <ActionListItem
      grouped
      title={name}
      titleClassName={isActive ? undefined : 'text-ink-3'}
      subtitle={subtitle}
      subtitleClassName="line-clamp-2"
      leadingIcon={isFollowUp ? <Timer aria-hidden /> : <Scissors aria-hidden />}
      leadingIconColor={isChosen ? 'primary' : 'neutral'}
      badge={!isActive && <Badge variant="outline">{t('status.inactive')}</Badge>}
      trailingIcon={<ChosenMark isChosen={isChosen} />}
      pressed={isChosen}
      disabled={disabled}
      onClick={() => onTick({ [id]: !isChosen })}
    />
  )
})
