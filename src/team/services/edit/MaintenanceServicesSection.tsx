/*
 * Lists the follow-ups of a main service inside its edit form and leads to their forms or to a new
 * one. Each way out passes through `go`, so typed changes aren't dropped without a question, and
 * each carries the parent's edit path as `returnTo`, so the other form knows where she came from.
 * Nothing is saved here; the list is what came with the parent's record.
 */
import { useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { isPresent } from '@/session/query-helpers'
import { formatNumber } from '@/shared/digits'
import type { MaintenanceServiceSummary, Service } from '@/shared/lib/api/openapi/records/services'
import { formatPrice } from '@/shared/money'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { SideLink } from '@/ui/sheets/SideLink'
import { AddMaintenanceButton } from '../AddMaintenanceButton'
import { buildServiceCreatePath, buildServiceEditPath } from '../service-paths'
import type { ServiceFormValues } from './service-form-values'

interface MaintenanceServicesSectionProps {
  parent: Service
  /** Leaves the parent's form, once she agrees to lose what she has typed. */
  go: (path: string) => void
}

/** The follow-ups of a main service, and the way to another. */
export function MaintenanceServicesSection({ parent, go }: MaintenanceServicesSectionProps) {
  const { t } = useTranslation('services')
  // The record may come without the list, which counts as having no follow-ups and shows the empty
  // state.
  const followUps = parent.maintenanceServices ?? []
  const returnTo = buildServiceEditPath(parent.id)
  // The new form gets the parent's id along with the path back, so it needn't ask which service
  // the follow-up belongs to.
  const create = () => go(buildServiceCreatePath({ baseServiceId: parent.id, returnTo }))
  return (
    <FormSection collapsible title={t('maintenance.sectionTitle')} subtitle={t('maintenance.sectionDescription')}>
      {followUps.length === 0 ? (
        <MaintenanceEmptyState onCreate={create} />
      ) : (
        <>
          <ul className="divide-y divide-hairline">
            {followUps.map((followUp) => (
              <MaintenanceRow key={followUp.id} followUp={followUp} returnTo={returnTo} go={go} />
            ))}
          </ul>
          <AddMaintenanceButton
            title={t('maintenance.activateCta')}
            hint={t('maintenance.activateHint')}
            onClick={create}
          />
        </>
      )}
    </FormSection>
  )
}

/**
 * Joins the known facts of a follow-up into one line and skips the rest. A duration of 45 on an
 * inactive follow-up with no price or interval gives the duration and the inactive note with a
 * single dot between them.
 */
function formatMaintenanceSummary({ duration, price, isActive, intervalDays }: MaintenanceServiceSummary): string {
  // Each entry is either a text or something falsy. A duration of 0 is left out like a missing
  // one, and `isActive` has to be exactly false: when it is undefined, nothing is said.
  const parts = [
    duration && i18n.t('services:maintenance.linkedDuration', { duration: formatNumber(duration) }),
    isPresent(price) && formatPrice(price),
    isActive === false && i18n.t('services:maintenance.linkedInactive'),
    isPresent(intervalDays) && i18n.t('services:maintenance.linkedInterval', { days: formatNumber(intervalDays) }),
  ]
  // The falsy entries must go before the join, or the word "false" would stand between the dots.
  return parts.filter(Boolean).join(' · ')
}

interface MaintenanceRowProps {
  followUp: MaintenanceServiceSummary
  returnTo: string
  go: (path: string) => void
}

/**
 * The link adds `returnTo` through URLSearchParams, which escapes it: it is a path itself, and its
 * slashes or any query of its own must not mix with the outer address.
 */
function MaintenanceRow({ followUp, returnTo, go }: MaintenanceRowProps) {
  const { t } = useTranslation('services')
  return (
    <li className="flex flex-wrap items-center justify-between gap-x-3 gap-y-2 py-3 first:pt-0 last:pb-0">
      <div className="min-w-0">
        <p className="font-semibold text-body-2 wrap-anywhere">{followUp.name}</p>
        <p className="text-caption text-ink-3">{formatMaintenanceSummary(followUp)}</p>
      </div>
      <Button asChild variant="outline" size="sm">
        <SideLink to={`${buildServiceEditPath(followUp.id)}?${new URLSearchParams({ returnTo })}`} go={go}>
          {t('maintenance.gotoMaintenanceService')}
        </SideLink>
      </Button>
    </li>
  )
}

function MaintenanceEmptyState({ onCreate }: { onCreate: () => void }) {
  const { t } = useTranslation('services')
  // Watches the name in the surrounding form, so the sentence follows what she types and not the
  // stored name. This works only below the form's provider, since no `control` is passed.
  const parentName = useWatch<ServiceFormValues, 'name'>({ name: 'name' })
  return (
    <>
      <p className="text-caption text-ink-2 wrap-anywhere">
        {t('maintenance.activateSectionDescription', { parentName })}
      </p>
      <div className="flex flex-col items-center rounded-control border border-control border-dashed p-4 text-center">
        <p className="font-semibold text-body-2">{t('maintenance.emptyTitle')}</p>
        <p className="text-caption text-ink-3">{t('maintenance.emptyHint')}</p>
        <Button type="button" size="sm" className="mt-3" onClick={onCreate}>
          {t('maintenance.activateCta')}
        </Button>
      </div>
    </>
  )
}
