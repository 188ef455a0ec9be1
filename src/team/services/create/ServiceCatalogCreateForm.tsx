/*
 * The page for creating a service: choose one or name it, set its duration and price, and pick its
 * staff. Catalogue and team are read separately, while the creation hook holds the form, the
 * choice and the state of saving. The fields follow the choice, so duration and price appear once
 * something is chosen and the category for a custom service. Saving moves through `save`, which
 * locks parts of the form and is handed to the action bar.
 */
import { Info } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { getReadState } from '@/session/read-state'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { setServicesTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { Form } from '@/ui/fields/Form'
import { FormSection } from '@/ui/fields/FormSection'
import { InlineNotice } from '@/ui/InlineNotice'
import { Section } from '@/ui/Section'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { PageContent } from '@/ui/screens/PageContent'
import { PageLead } from '@/ui/screens/PageLead'
import { useServiceCatalog } from '../data/service.query'
import { DurationAndPriceFields } from '../form/DurationAndPriceFields'
import { ServiceActionBar } from '../form/ServiceActionBar'
import { ServiceCategoryPicker } from '../form/ServiceCategoryPicker'
import { ServiceStaffSection, useServiceTeam } from '../form/ServiceStaffSection'
import { ServiceChoiceField } from './ServiceChoiceField'
import { useServiceCreateForm } from './use-service-create-form'

/** Adds a service from the catalogue, or under a name of its own. */
export function ServiceCatalogCreateForm({ customName }: { customName: string }) {
  const { t } = useTranslation('services')
  const catalog = useServiceCatalog()
  // Empty while the catalogue is loading or when it can't be read, which also makes the category
  // optional below.
  const categories = catalog.data?.categories ?? []
  // Read once here and shared by the staff section and the tour signal.
  const team = useServiceTeam()
  // What isn't named here is collected in `choice` and goes on to the choice field untouched; a
  // new value returned by the hook ends up there too unless it is picked out.
  const { form, submit, save, isChosen, isCustom, isDurationFixed, ...choice } = useServiceCreateForm(
    categories,
    customName,
  )
  // Ready means that the catalogue has arrived and the team is no longer loading. A team that
  // failed to load therefore doesn't hold the signal back; without its data `hasPersonnel` is
  // false.
  useTourSignal(setServicesTourSignal, {
    businessId: useBusinessId(),
    isReady: catalog.data !== undefined && getReadState([team]) !== 'loading',
    hasPersonnel: Boolean(team.data?.items.length),
  })

  // `noValidate` turns off the browser's own checks, which would otherwise stop the submit before
  // its handler runs. A catalogue that can't be read puts an error above the form and doesn't
  // replace it. The choice field stands outside the fieldset because its lock differs: it closes
  // while saving and stays closed once the service is stored, whereas the fieldset follows
  // `save.isFixed` and disables every control inside at once. A category is required only if there
  // are categories to pick from; otherwise a custom service could never meet the demand.
  // Submitting stays disabled until a service is chosen.
  return (
    <Container className="pb-0">
      <Form {...form}>
        <form noValidate onSubmit={submit} className="flex flex-1 flex-col">
          <PageContent className="gap-3">
            <PageLead>{t('create.description')}</PageLead>
            {isUnreadable(catalog) && (
              <ConnectionErrorState
                size="compact"
                title={t('create.messages.loadErrorTitle')}
                description={t('create.messages.loadErrorDescription')}
                onRetry={catalog.refetch}
                isRetrying={catalog.isFetching}
              />
            )}
            <Section flush>
              <FormSection
                title={t('create.steps.serviceInfo.title')}
                subtitle={t('create.steps.serviceInfo.subtitle')}
                tourAnchor={TOUR_ANCHORS.serviceBasics}
              >
                {/* Which service it is can't change once it is stored. */}
                <ServiceChoiceField
                  {...choice}
                  isLoading={catalog.isLoading}
                  disabled={save.isPending || save.isStored}
                />
                <fieldset disabled={save.isFixed} className="contents">
                  {isCustom && (
                    <ServiceCategoryPicker required={categories.length > 0} hint={t('create.customCategoryHint')} />
                  )}
                  {isChosen && <DurationAndPriceFields isDurationFixed={isDurationFixed} />}
                </fieldset>
              </FormSection>
              <ServiceStaffSection team={team} collapsible />
            </Section>
            <InlineNotice icon={<Info />} message={t('create.nextStepHint')} />
          </PageContent>
          <ServiceActionBar submitLabel={t('create.buttons.submit')} save={save} disabled={!isChosen} />
        </form>
      </Form>
    </Container>
  )
}
