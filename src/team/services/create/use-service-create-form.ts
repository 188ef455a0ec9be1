/*
 * Holds the state of the catalogue's create form: its values and checks, the items on offer, and
 * the submit that turns the field texts into a creation. The watched catalogItemId decides whether
 * the service is custom, whether its duration can be set, and what is sent. What
 * useServiceCreation tells of the last try lets a second submit know its own service from one
 * added elsewhere.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect } from 'react'
import { useForm, useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { ServiceCatalogCategory } from '@/shared/lib/api/openapi/records/services'
import { toast } from '@/ui/toasts/toast'
import { collectCatalogSourceIds, flattenCatalogItems, pickDefaultCustomCategoryId } from '../data/service-catalog'
import { ALL_STAFF } from '../data/staff-assignments'
import { readNumber, tomanTextToRials, toSchema } from '../form/service-form-rules'
import { useServiceCreation } from '../form/use-service-creation'
import {
  CUSTOM_SERVICE_VALUE,
  checkCreateValues,
  NOTHING_CHOSEN,
  type ServiceCreateFormValues,
} from './create-form-values'

export function useServiceCreateForm(categories: readonly ServiceCatalogCategory[], customName: string) {
  const { t } = useTranslation('services')
  const { data: services = [] } = useBusinessServices(useBusinessId(), { meta: QUIET })
  const save = useServiceCreation()
  const form = useForm<ServiceCreateFormValues>({
    resolver: zodResolver(
      toSchema((values: ServiceCreateFormValues) =>
        checkCreateValues(values, { hasCategories: categories.length > 0, mayChange: save.mayChange }),
      ),
    ),
    defaultValues: { ...NOTHING_CHOSEN, ...ALL_STAFF, customName, catalogItemId: customName && CUSTOM_SERVICE_VALUE },
  })
  const { control, getValues, setValue, reset } = form
  const chosenId = useWatch({ control, name: 'catalogItemId' })
  const isCustom = chosenId === CUSTOM_SERVICE_VALUE
  const isDurationFixed = !isCustom && !save.mayChange
  const added = collectCatalogSourceIds(services)
  // The chosen item stays on offer even once it is added, as after this form's own save; otherwise
  // submit couldn't find its name.
  const items = flattenCatalogItems(categories).filter(({ id }) => id === chosenId || !added.has(id))

  // A name may be there before the catalogue is.
  const defaultCategoryId = pickDefaultCustomCategoryId(categories) ?? ''
  useEffect(() => {
    // Only an empty category is filled, so one already chosen survives a late catalogue.
    if (isCustom && !getValues('categoryId')) setValue('categoryId', defaultCategoryId)
  }, [isCustom, defaultCategoryId, getValues, setValue])

  const clearChoice = () => reset({ ...getValues(), ...NOTHING_CHOSEN })

  const submit = form.handleSubmit(({ customName, categoryId, duration, price, staffMode, assignedStaffIds }) => {
    // What this form has sent may well be in the list by now, and still has to be finished.
    const { lastTarget: last } = save
    // A stored target, or a try for this same item, counts as the form's own and may go on.
    const isOwn = last !== undefined && ('id' in last || last.catalogItemId === chosenId)
    if (added.has(chosenId) && !isOwn) {
      toast.info(t('create.alreadyAdded'))
      return clearChoice()
    }
    const name = isCustom ? customName : (items.find(({ id }) => id === chosenId)?.name ?? t('fields.name'))
    // Once stored, the new service may be in the list itself, so one listed service still means
    // the first; before that only an empty list does.
    const isFirst = services.length <= (save.isStored ? 1 : 0)
    // A fixed duration is left out, so the catalogue's value stands. A custom service without a
    // category sends null.
    void save.send({
      target: isCustom ? { name } : { name, catalogItemId: chosenId },
      fields: {
        ...(isCustom && { name, categoryId: categoryId || null }),
        ...(!isDurationFixed && { duration: readNumber(duration) }),
        price: tomanTextToRials(price),
      },
      staff: { staffMode, assignedStaffIds },
      success: t(isFirst ? 'create.messages.successWithNextSteps' : 'create.messages.success', { name }),
      onAlreadyAdded: clearChoice,
    })
  })

  return { form, submit, save, items, defaultCategoryId, isCustom, isDurationFixed, isChosen: chosenId !== '' }
}
