/*
 * Draws the form shared by creating a follow-up and by editing a main service or a follow-up. The
 * caller owns the form state, the write and what happens on submit; this code decides from
 * `service` and `parentId` which parts to show. Fields with no `control` of their own find the
 * form through the provider around them. Links to other services go through one guard, which asks
 * before unsaved edits are lost.
 */
import { type UseFormReturn, useController, useFormContext } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import type { Read } from '@/session/read-state'
import type { PersonnelPage } from '@/session/salon/personnel.query'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { isSameValue } from '@/shared/same-value'
import { Form } from '@/ui/fields/Form'
import { FormSection } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { TextareaField } from '@/ui/fields/TextareaField'
import { TextField } from '@/ui/fields/TextField'
import { ActionListItem } from '@/ui/lists/ActionList'
import type { PendingWrite } from '@/ui/press/pending-write'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { useSideWay } from '@/ui/sheets/use-side-way'
import { toast } from '@/ui/toasts/toast'
import { isMaintenanceServiceRecord } from '../data/service-cache'
import { DurationAndPriceFields } from '../form/DurationAndPriceFields'
import { ServiceActionBar } from '../form/ServiceActionBar'
import { ServiceCategoryPicker } from '../form/ServiceCategoryPicker'
import { ServiceStaffSection } from '../form/ServiceStaffSection'
import { MaintenanceServicesSection } from './MaintenanceServicesSection'
import { BaseServicePicker, ParentServiceBanner } from './ParentService'
import { ServiceDeleteSection } from './ServiceDeleteSection'
import type { ServiceFormValues } from './service-form-values'

interface ServiceFormProps {
  /**
   * Created by the caller with its resolver and default values; the defaults are also what edits
   * are measured against.
   */
  form: UseFormReturn<ServiceFormValues>
  /** Without one, the form creates a follow-up. */
  service?: Service
  /** The service that a follow-up belongs to, unless the form asks for it. */
  parentId: string
  /**
   * Handed to the category picker as its fallback name, so it matters only for a main service.
   */
  categoryName?: string
  /**
   * The read and not just its data, so the staff section can be drawn before the team has come.
   */
  team: Read<PersonnelPage>
  save: PendingWrite
  /** An earlier press has stored the new follow-up: it goes on belonging to the same service. */
  isStored?: boolean
  /** And its words and figures can no longer be changed. */
  isFixed?: boolean
  /** Whether leaving the form would lose anything. What is on its way goes on. */
  hasUnsavedEdits?: () => boolean
  onSubmit: (values: ServiceFormValues) => void
}

/**
 * By default the form has unsaved edits when its values differ from its defaults. They are
 * compared when the function is called, so typing a letter and deleting it again counts as no
 * edit. A caller with another idea of what would be lost passes its own function.
 */
export function ServiceForm({
  form,
  service,
  parentId,
  categoryName,
  team,
  save,
  isStored = false,
  isFixed = false,
  hasUnsavedEdits = () => !isSameValue(form.getValues(), form.formState.defaultValues),
  onSubmit,
}: ServiceFormProps) {
  const { t } = useTranslation('services')
  const { control } = form
  // `go` is given to the banner and to the list of follow-ups, and `question` is drawn after the
  // form element, outside it.
  const { go, question } = useSideWay(hasUnsavedEdits)
  // Without a service the form is creating, and only follow-ups are created here. An existing
  // service is judged by its record.
  const isMaintenance = !service || isMaintenanceServiceRecord(service)
  // True only for a main service with at least one follow-up; a missing list and an empty one both
  // give false.
  const hasLinkedMaintenance = !isMaintenance && Boolean(service?.maintenanceServices?.length)
  // `onSubmit` runs only with values that passed the resolver. Otherwise she gets a toast, since
  // the field at fault may be out of sight on a long form.
  const submit = form.handleSubmit(onSubmit, () => toast.error(t('create.messages.validationError')))
  // With `noValidate` the browser's own checks are off and the resolver's rules alone decide. The
  // picker shows only when creating without a parent, and is locked from the first press on, as
  // the follow-up may by then be stored under the chosen service. The disabled fieldset locks the
  // words and figures at once; the staff section stands outside it, so who performs the service
  // can still be changed when the rest is fixed.
  return (
    <Form {...form}>
      <form noValidate onSubmit={submit} className="flex flex-1 flex-col">
        <PageContent className="gap-3">
          {parentId && <ParentServiceBanner parentId={parentId} go={go} />}
          <Section flush>
            <FormSection
              title={t('sections.basic')}
              subtitle={t(isMaintenance ? 'sections.basicDescriptionMaintenance' : 'sections.basicDescription')}
            >
              <fieldset disabled={isFixed} className="contents">
                {!service && !parentId && <BaseServicePicker disabled={save.isPending || isStored} />}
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
                <ServiceSettingRow hasLinkedMaintenance={hasLinkedMaintenance} disabled={isFixed} />
              </fieldset>
            </FormSection>
            {service && !isMaintenance && <MaintenanceServicesSection parent={service} go={go} />}
            <ServiceStaffSection team={team} collapsible={!service} />
          </Section>
          {service && <ServiceDeleteSection service={service} hasLinkedMaintenance={hasLinkedMaintenance} />}
        </PageContent>
        <ServiceActionBar
          submitLabel={t(service ? 'edit.buttons.submit' : 'create.buttons.submitMaintenance')}
          save={save}
        />
      </form>
      {question}
    </Form>
  )
}

/**
 * Takes the place that the category picker has for a main service.
 */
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

interface ServiceSettingRowProps {
  hasLinkedMaintenance: boolean
  /**
   * Passed to the switch directly, besides the disabled fieldset around the row.
   */
  disabled: boolean
}

/**
 * The switch only changes the form's `isActive`; nothing is sent until the form is submitted. With
 * linked follow-ups the subtitle uses another text.
 */
function ServiceSettingRow({ hasLinkedMaintenance, disabled }: ServiceSettingRowProps) {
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
      badge={
        <Switch
          aria-label={t('fields.isActive')}
          disabled={disabled}
          checked={field.value}
          onCheckedChange={field.onChange}
        />
      }
    />
  )
}
