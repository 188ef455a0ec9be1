import { zodResolver } from '@hookform/resolvers/zod'
import { useController, useForm, useFormContext } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import type { Read } from '@/session/read-state'
import type { PersonnelPage } from '@/session/salon/personnel.query'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { Form } from '@/ui/fields/Form'
import { FormSection } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { TextareaField } from '@/ui/fields/TextareaField'
import { TextField } from '@/ui/fields/TextField'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { toast } from '@/ui/toasts/toast'
import { isMaintenanceServiceRecord } from '../data/service-cache'
import { DurationAndPriceFields } from '../form/DurationAndPriceFields'
import { ServiceActionBar } from '../form/ServiceActionBar'
import { ServiceCategoryPicker } from '../form/ServiceCategoryPicker'
import { ServiceStaffSection } from '../form/ServiceStaffSection'
import { toSchema } from '../form/service-form-rules'
import { useServiceSave } from '../form/use-service-save'
import { MaintenanceServicesSection } from './MaintenanceServicesSection'
import { BaseServicePicker, ParentServiceBanner } from './ParentService'
import { ServiceDeleteSection } from './ServiceDeleteSection'
import { checkFormValues, type ServiceFormValues, toServiceFields } from './service-form-values'

interface ServiceFormProps {
  /** Without one, the form creates a follow-up. */
  service?: Service
  defaultValues: ServiceFormValues
  categoryName?: string
  team: Read<PersonnelPage>
}

export function ServiceForm({ service, defaultValues, categoryName, team }: ServiceFormProps) {
  const { t } = useTranslation('services')
  const save = useServiceSave()
  const form = useForm<ServiceFormValues>({
    resolver: zodResolver(toSchema((values: ServiceFormValues) => checkFormValues(values, !service))),
    defaultValues,
  })
  const { control } = form
  const parentId = defaultValues.baseServiceId
  const isMaintenance = !service || isMaintenanceServiceRecord(service)
  const hasLinkedMaintenance = !isMaintenance && Boolean(service?.maintenanceServices?.length)

  const submit = form.handleSubmit(
    (values) => {
      const { baseServiceId, staffMode, assignedStaffIds } = values
      const name = values.name.trim()
      void save.send({
        target: service ? { id: service.id, record: service, holds: {} } : { name, baseServiceId },
        fields: toServiceFields(values, isMaintenance),
        staff: { staffMode, assignedStaffIds },
        success: t(service ? 'edit.messages.success' : 'create.messages.success', { name }),
      })
    },
    () => toast.error(t('create.messages.validationError'), { id: 'service-incomplete' }),
  )

  return (
    <Form {...form}>
      <form noValidate onSubmit={submit} className="flex flex-1 flex-col">
        <PageContent className="gap-3">
          {parentId && <ParentServiceBanner parentId={parentId} />}
          <Section flush>
            <FormSection
              title={t('sections.basic')}
              subtitle={t(isMaintenance ? 'sections.basicDescriptionMaintenance' : 'sections.basicDescription')}
            >
              {!service && !parentId && <BaseServicePicker disabled={save.isPending || save.isStored} />}
              <TextField
                control={control}
                name="name"
                required
                label={t('fields.name')}
                placeholder={t('fields.namePlaceholder')}
              />
              <DurationAndPriceFields />
              {isMaintenance ? (
                <MaintenanceIntervalField />
              ) : (
                <ServiceCategoryPicker fallbackCategoryName={categoryName} />
              )}
              <TextareaField
                control={control}
                name="description"
                label={t('fields.description')}
                placeholder={t('fields.descriptionPlaceholder')}
              />
              <ServiceSettingRow hasLinkedMaintenance={hasLinkedMaintenance} />
            </FormSection>
            {service && !isMaintenance && <MaintenanceServicesSection parent={service} />}
            <ServiceStaffSection team={team} collapsible={!service} />
          </Section>
          {service && <ServiceDeleteSection service={service} hasLinkedMaintenance={hasLinkedMaintenance} />}
        </PageContent>
        <ServiceActionBar
          submitLabel={t(service ? 'edit.buttons.submit' : 'create.buttons.submitMaintenance')}
          save={save}
        />
      </form>
    </Form>
  )
}

function MaintenanceIntervalField() {
  const { t } = useTranslation('services')
  const { control } = useFormContext<ServiceFormValues>()
  return (
    <TextField
      control={control}
      name="intervalDays"
      required
      type="number"
      inputMode="numeric"
      label={t('maintenance.intervalDays')}
      hint={t('maintenance.intervalDaysHint')}
      postfix={t('maintenance.intervalDaysUnit')}
    />
  )
}

function ServiceSettingRow({ hasLinkedMaintenance }: { hasLinkedMaintenance: boolean }) {
  const { t } = useTranslation('services')
  const { field } = useController<ServiceFormValues, 'isActive'>({ name: 'isActive' })
  return (
    <ActionListItem
      grouped
      size="sm"
      className="px-0 py-0"
      title={t('fields.isActive')}
      subtitle={t(hasLinkedMaintenance ? 'fields.isActiveDescriptionWithMaintenance' : 'fields.isActiveDescription')}
      subtitleClassName="line-clamp-none"
      badge={<Switch aria-label={t('fields.isActive')} checked={field.value} onCheckedChange={field.onChange} />}
    />
  )
}
