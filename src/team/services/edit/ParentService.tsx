/*
 * Ties a follow-up to its main service in the form, in one of two ways. The banner names a parent
 * that is already settled and links to it, while the picker lets her choose one and writes the
 * choice into the form's `baseServiceId`. Both read the same list of the business's services.
 */
import { useController } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { Skeleton } from '@/ui/Skeleton'
import { SideLink } from '@/ui/sheets/SideLink'
import { buildServiceEditPath } from '../service-paths'
import type { ServiceFormValues } from './service-form-values'

/**
 * One hook for both, so they ask with the same options. Despite its name it doesn't filter:
 * follow-ups are in the list too, and the picker takes them out itself.
 */
const useMainServices = () => useBusinessServices(useBusinessId(), { meta: QUIET })

interface ParentServiceBannerProps {
  parentId: string
  /** Leaves the follow-up's form, once she agrees to lose what she has typed. */
  go: (path: string) => void
}

/** Names the service that a follow-up belongs to. */
export function ParentServiceBanner({ parentId, go }: ParentServiceBannerProps) {
  const { t } = useTranslation('services')
  const { data, isLoading } = useMainServices()
  // If the read failed or the list doesn't hold the parent, its id is shown instead of a name.
  // While the list is loading a skeleton stands there, so the id doesn't flash up first.
  const name = data?.find(({ id }) => id === parentId)?.name ?? parentId
  return (
    <div className="flex items-center gap-3 rounded-card bg-sunken px-4 py-3">
      <div className="min-w-0 flex-1">
        <p className="text-caption text-ink-3">{t('maintenance.parentContextLabel')}</p>
        {isLoading ? (
          <Skeleton className="my-1 h-4 w-28" />
        ) : (
          <p className="truncate font-semibold text-body-2">{name}</p>
        )}
      </div>
      <Button asChild variant="outline" size="sm">
        <SideLink to={buildServiceEditPath(parentId)} go={go}>
          {t('maintenance.gotoBaseService')}
        </SideLink>
      </Button>
    </div>
  )
}

export function BaseServicePicker({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation('services')
  // No `control` is passed, so the field belongs to the form whose provider surrounds it.
  const { field, fieldState } = useController<ServiceFormValues, 'baseServiceId'>({ name: 'baseServiceId' })
  // A follow-up can't be chosen as the parent of another one. Until the list has come, there are
  // simply no options.
  const parents = (useMainServices().data ?? []).filter(({ isMaintenanceService }) => !isMaintenanceService)
  const [label, hint] = [t('maintenance.baseServiceLabel'), t('maintenance.baseServiceHint')]
  // An error message takes the place of the hint under the field, and the hint returns once the
  // error is gone.
  return (
    <Field required label={label} error={fieldState.invalid} caption={fieldState.error?.message ?? hint}>
      <SelectDrawer
        {...field}
        disabled={disabled}
        options={parents.map(({ id, name }) => ({ value: id, label: name }))}
        title={label}
        description={hint}
        placeholder={t('maintenance.baseServicePlaceholder')}
        searchPlaceholder={t('maintenance.baseServiceSearch')}
        noResultsText={t('maintenance.baseServiceNoResults')}
      />
    </Field>
  )
}
