/*
 * Draws one main service as a card: a link to its form, a smaller link for each follow-up, a
 * button that adds a follow-up and a switch for booking. The card shows the stored row with the
 * changes still being saved laid over it, while the switch gets the stored row and does its own
 * overlay through autosave. Both sides build their mutation with updateServiceMutation, which is
 * how a change made in one place shows in the other. Permissions decide whether the links, the
 * button and the switch appear.
 */
import { ChevronLeft, Clock, Scissors, Tag } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { isPresent } from '@/session/query-helpers'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useChangesUnderWay } from '@/session/writes/under-way'
import { useAutosave } from '@/session/writes/use-autosave'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import type { MaintenanceServiceSummary } from '@/shared/lib/api/openapi/records/services'
import { formatPrice } from '@/shared/money'
import { formatDuration } from '@/shared/time/duration'
import { i18n } from '@/texts'
import { Badge } from '@/ui/Badge'
import { Card } from '@/ui/Card'
import { Switch } from '@/ui/fields/Switch'
import { toast } from '@/ui/toasts/toast'
import { AddMaintenanceButton } from '../AddMaintenanceButton'
import { type ServiceChanges, updateServiceMutation } from '../data/service.mutations'
import { buildServiceCreatePath, buildServiceEditPath, SERVICES_PATH } from '../service-paths'
import type { ServiceRow } from './service-list'

/**
 * Null, undefined, zero and negative amounts all read as a missing price. Rows carry 0 for a price
 * that was never set, so 0 must not be printed as an amount.
 */
const formatAmountOrFallback = (rials: number | null | undefined) =>
  rials && rials > 0 ? formatPrice(rials) : i18n.t('services:listDisplay.missingPrice')

/** With what is still being saved of it. */
function useAwaitedRow(stored: ServiceRow): ServiceRow {
  // Only the key is used here, nothing is sent. It has to be built from the same business and
  // service id as the mutation that saves, or the changes under way would not be found.
  const { mutationKey } = updateServiceMutation(useBusinessId(), stored.id)
  // Later changes win over earlier ones: { isActive: false } followed by { name: 'A', isActive:
  // true } gives name 'A' and isActive true. With nothing under way the result is an empty object,
  // and the stored values show through.
  const underWay: ServiceChanges = Object.assign({}, ...useChangesUnderWay<ServiceChanges>(mutationKey))
  // A default steps in only for undefined, so a change to false or 0 is kept. With stored.isActive
  // true and { isActive: false } under way, the card is already drawn as inactive.
  const { name = stored.name, duration = stored.duration, isActive = stored.isActive } = underWay
  // The price falls back with ??, so a null price in a change also shows the stored one; a default
  // in the destructuring would let null through and break the row's number type.
  return { ...stored, name, duration, isActive, price: underWay.price ?? stored.price }
}

/** A main service with its follow-ups. */
export function ServiceCard({ service: stored }: { service: ServiceRow }) {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  const mayToggle = useHasPermission(PERMISSIONS.SERVICE_UPDATE)
  const mayCreate = useHasPermission(PERMISSIONS.SERVICE_CREATE)
  // Everything drawn in this component comes from the awaited row; stored is kept only to be
  // handed to BookingToggle.
  const service = useAwaitedRow(stored)
  const { id, name, isActive, duration, maintenanceServices } = service
  // The hint is given only while there are no follow-ups yet. The button gets the whole object by
  // spread, so its keys have to match the button's props.
  const addition =
    maintenanceServices.length > 0
      ? { title: t('list.addMaintenanceFromList') }
      : { title: t('list.addMaintenanceEmptyTitle'), hint: t('list.addMaintenanceEmptyHint') }
  return (
    <Card className={joinClassNames('flex h-full flex-col overflow-hidden', !isActive && 'bg-canvas text-ink-3')}>
      <EditLink serviceId={id} label={t('list.parentEditAria', { name })} className="py-3">
        <span
          className={joinClassNames(
            'flex size-10 shrink-0 items-center justify-center rounded-control',
            isActive ? 'bg-accent-tint text-accent' : 'bg-disabled-fill',
          )}
        >
          <Scissors aria-hidden className="size-5" />
        </span>
        <span className="min-w-0 flex-1">
          <span className="block truncate text-ink-3 text-small">
            {service.categoryName || t('category.uncategorized')}
          </span>
          <span className="flex items-center gap-2">
            <span className="truncate font-semibold text-body-2">{name}</span>
            {!isActive && (
              <Badge variant="outline" size="sm">
                {t('status.inactive')}
              </Badge>
            )}
          </span>
          <span className="flex flex-wrap items-center gap-x-3 whitespace-nowrap text-caption">
            <span>{formatAmountOrFallback(service.price)}</span>
            <span className="flex items-center gap-1 text-ink-3">
              <Clock aria-hidden className="size-3.5" />
              {duration > 0 ? formatDuration(duration) : t('listDisplay.missingDuration')}
            </span>
          </span>
        </span>
      </EditLink>
      {maintenanceServices.map((followUp) => (
        <MaintenanceLink key={followUp.id} followUp={followUp} />
      ))}
      {mayCreate && (
        <div className="flex-1 px-card pt-1 pb-3">
          <AddMaintenanceButton
            {...addition}
            onClick={() => navigate(buildServiceCreatePath({ baseServiceId: id, returnTo: SERVICES_PATH }))}
          />
        </div>
      )}
      {mayToggle && <BookingToggle service={stored} />}
    </Card>
  )
}

interface EditLinkProps {
  serviceId: string
  label: string
  className: string
  children: ReactNode
}

/**
 * Shared by the main service and its follow-ups, which are services with an edit form of their
 * own. Without the update permission the same content stands in a plain div with the same layout
 * classes, so the row stays readable but has no link, label or chevron.
 */
function EditLink({ serviceId, label, className, children }: EditLinkProps) {
  const mayEdit = useHasPermission(PERMISSIONS.SERVICE_UPDATE)
  const line = joinClassNames('flex items-center gap-3 px-card [&_svg]:stroke-[1.75]', className)
  if (!mayEdit) return <div className={line}>{children}</div>
  return (
    <Link
      to={buildServiceEditPath(serviceId)}
      aria-label={label}
      className={joinClassNames(
        'transition-colors duration-120 focus-ring hover:bg-canvas',
        'focus-visible:-outline-offset-2 active:bg-sunken active:duration-0',
        line,
      )}
    >
      {children}
      <ChevronLeft aria-hidden className="size-5 shrink-0 text-icon-faint" />
    </Link>
  )
}

/**
 * A follow-up is drawn from the summary inside the main service, not from a row of its own, so
 * changes under way are not laid over it. The interval is left out when absent, and the price goes
 * through the same fallback as the main one.
 */
function MaintenanceLink({ followUp: { id, name, price, intervalDays } }: { followUp: MaintenanceServiceSummary }) {
  const { t } = useTranslation('services')
  return (
    <EditLink serviceId={id} label={t('list.maintenanceEditAria', { name })} className="py-2">
      <span className="flex w-10 shrink-0 flex-col items-center gap-0.5 text-ink-3 text-micro">
        <Tag aria-hidden className="size-4" />
        {t('list.maintenanceRowPrefix')}
      </span>
      <span className="min-w-0 flex-1 text-caption">
        <span className="block truncate font-semibold">{name}</span>
        <span className="flex gap-3 whitespace-nowrap text-ink-3">
          <span>{formatAmountOrFallback(price)}</span>
          {isPresent(intervalDays) && (
            <span>{t('list.maintenanceIntervalMeta', { days: formatNumber(intervalDays) })}</span>
          )}
        </span>
      </span>
    </EditLink>
  )
}

/**
 * Expects the stored row. Autosave takes its isActive as the saved state to compare and fall back
 * to; a row that already holds the pending value would hide the difference between the two.
 */
function BookingToggle({ service }: { service: ServiceRow }) {
  const { t } = useTranslation('services')
  const businessId = useBusinessId()
  const { values, isSaving, choose } = useAutosave({
    stored: { isActive: service.isActive },
    mutation: updateServiceMutation(businessId, service.id),
    // Worded by the value that was saved, not by the one on screen, which may have been switched
    // again since.
    success: ({ isActive }) => t(isActive ? 'actions.activateSuccess' : 'actions.deactivateSuccess'),
    onFailed: (error) => toast.error(getApiErrorMessage(error, t('actions.updateError'))),
  })

  return (
    <div className="mx-card flex min-h-13 items-center justify-between gap-3 border-hairline border-t text-caption text-ink-2">
      {t('list.bookingToggle')}
      <Switch
        aria-label={t('list.bookingToggleAria', { name: service.name })}
        checked={values.isActive}
        loading={isSaving}
        onCheckedChange={(isActive) => choose({ isActive })}
      />
    </div>
  )
}
