/*
 * Shows the page that adds one customer, with a second tab that leads to the bulk imports. The
 * URL's mode parameter decides which tab shows, while a single form object lives above both and
 * has to be reset by hand when its input is given up. A contact left in the navigation state is
 * copied into that form on arrival. A press on save validates the values, turns them into a
 * request body and sends it, and success leads on to the hub or to a booking for the new customer.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMutation } from '@tanstack/react-query'
import { Info } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useLocation, useNavigate, useSearchParams } from 'react-router'
import { buildAppointmentCreatePath } from '@/appointments/create-paths'
import { QUIET } from '@/session/error-toasts'
import { createCustomerMutation } from '@/session/salon/customer.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { EarlierWrites } from '@/session/writes/EarlierWrites'
import { useWrite } from '@/session/writes/use-write'
import { isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import type { CreateCustomerRequest } from '@/shared/lib/api/openapi/records/customers'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { completeTourIfInProgress } from '@/shell/tours/tour-record'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSection } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { InlineNotice } from '@/ui/InlineNotice'
import { Section } from '@/ui/Section'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { CUSTOMER_PATHS } from '../customer-paths'
import { applyPickedContact, type CustomerForm, CustomerFormFields } from './CustomerFormFields'
import {
  buildCustomerCreateSchema,
  EMPTY_CUSTOMER_FORM,
  hasCustomerFormInput,
  readImportedContact,
  toCreateCustomerBody,
} from './customer-form'
import { ImportSourceChooser } from './ImportSourceChooser'

/**
 * The order here is the order of the tabs, and each value also ends a translation key, such as
 * create.bulk.single.
 */
const MODES = ['single', 'multiple'] as const
type Mode = (typeof MODES)[number]

/**
 * Built once at import, which is also when the schema looks up its message texts; renders share
 * the one resolver.
 */
const resolver = zodResolver(buildCustomerCreateSchema())

/** A contact that was picked on the way here fills the form once, not again after a reload. */
function useImportedContact(form: CustomerForm) {
  const navigate = useNavigate()
  const { state } = useLocation()
  useEffect(() => {
    const contact = readImportedContact(state)
    if (!contact) return
    applyPickedContact(form, contact)
    // Replacing the entry with one that carries no state is what drops the contact. The effect
    // then runs again for the new state, finds nothing and stops.
    void navigate(CUSTOMER_PATHS.create, { replace: true })
  }, [state, form, navigate])
}

function useSaveCustomer(form: CustomerForm, booksAfter: boolean) {
  const { t } = useTranslation('customers')
  const navigate = useNavigate()
  const businessId = useBusinessId()
  const save = useWrite(useMutation(createCustomerMutation(businessId, QUIET)))
  // The callback runs only once the values pass the resolver. What `save.send` returns is handed
  // back on purpose: handleSubmit awaits it, so a returned promise keeps isSubmitting true until
  // it settles.
  const submit = form.handleSubmit((values) =>
    save.send(toCreateCustomerBody(values), {
      success: t('create.messages.customerSuccess'),
      // Just a network error that may be retried gets a text of its own here; for the others
      // undefined is returned.
      failure: (error) => (isRetryableNetworkError(error) ? t('create.messages.connectionError') : undefined),
      onDone: ({ id: customerId }) => {
        completeTourIfInProgress(businessId)
        // `replace` takes the form out of the history, so that Back doesn't lead to it after the
        // customer has been created.
        void navigate(booksAfter ? buildAppointmentCreatePath({ customerId }) : CUSTOMER_PATHS.hub, { replace: true })
      },
    }),
  )
  // The form knows of a press at once, the write only a moment later: too late for the second half of a double tap.
  return { submit, isSaving: form.formState.isSubmitting, save }
}

/** Adds one customer, or leads to the imports of many. */
export function CustomerCreatePage() {
  const { t } = useTranslation('customers')
  // These options are built for their key alone, which EarlierWrites needs. The mutation that
  // sends is set up in useSaveCustomer for the same business, so the two keys have to stay in
  // step.
  const { mutationKey } = createCustomerMutation(useBusinessId())
  const [params, setParams] = useSearchParams()
  // Any value but 'multiple', a missing one included, means the single form.
  const mode: Mode = params.get('mode') === 'multiple' ? 'multiple' : 'single'
  const form = useForm({ resolver, defaultValues: EMPTY_CUSTOMER_FORM })
  const [booksAfter, setBooksAfter] = useState(false)
  const [isAsking, setIsAsking] = useState(false)
  const { submit, isSaving, save } = useSaveCustomer(form, booksAfter)
  useImportedContact(form)

  const showMode = (next: Mode) => {
    // Works on a copy so that other parameters stay in the URL and the current ones aren't changed
    // in place. Single mode is written as no parameter at all.
    const changed = new URLSearchParams(params)
    if (next === 'multiple') changed.set('mode', next)
    else changed.delete('mode')
    // Replaced rather than pushed, so switching tabs back and forth adds no steps to the history.
    setParams(changed, { replace: true })
  }
  const chooseMode = (next: Mode) => {
    // Read at the moment of the press, without subscribing the page to each keystroke. The booking
    // switch lives outside the form and has to be counted separately.
    const hasInput = booksAfter || hasCustomerFormInput(form.getValues(), EMPTY_CUSTOMER_FORM.gender)
    // The tab follows the URL, so it stays on single while the question is open, and dismissing
    // the sheet needs nothing undone. Going back to single never asks.
    if (next === 'multiple' && hasInput) setIsAsking(true)
    else showMode(next)
  }
  // The form object outlives its hidden fields, so without the reset the dropped text would be
  // there again on returning to the single tab.
  const dropInput = () => {
    form.reset()
    setBooksAfter(false)
    setIsAsking(false)
    showMode('multiple')
  }

  // While a save runs, the tabs, the fields and the booking switch are all disabled, so neither
  // the mode nor the place to go afterwards can change under it.
  return (
    <Container className="gap-3 pb-0">
      <Tabs value={mode} onValueChange={chooseMode} activationMode="manual">
        <TabsList aria-label={t('create.title')}>
          {MODES.map((value) => (
            <TabsTrigger key={value} value={value} disabled={isSaving} className="flex-1">
              {t(`create.bulk.${value}`)}
            </TabsTrigger>
          ))}
        </TabsList>
      </Tabs>
      {mode === 'multiple' ? (
        <ImportSourceChooser />
      ) : (
        <form noValidate aria-label={t('create.title')} onSubmit={submit} className="flex flex-1 flex-col gap-3">
          <EarlierWrites mutationKey={mutationKey} describe={({ name }: CreateCustomerRequest) => name} />
          <Section flush>
            <CustomerFormFields form={form} disabled={isSaving} />
            <FormSection
              title={t('create.appointment.toggle')}
              subtitle={t('create.appointment.toggleDescription')}
              action={
                <Switch
                  aria-label={t('create.appointment.toggle')}
                  checked={booksAfter}
                  onCheckedChange={setBooksAfter}
                  disabled={isSaving}
                />
              }
            />
          </Section>
          {booksAfter && <InlineNotice icon={<Info />} message={t('create.appointment.redirectMessage')} />}
          <StickyActionBar>
            <GiveUpButton to={CUSTOMER_PATHS.hub} write={save}>
              {t('create.buttons.cancel')}
            </GiveUpButton>
            <Button type="submit" className="flex-1" loading={isSaving} data-tour={TOUR_ANCHORS.customerSave}>
              {t(booksAfter ? 'create.buttons.submitWithAppointment' : 'create.buttons.submitCustomer')}
            </Button>
          </StickyActionBar>
        </form>
      )}
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        title={t('create.bulk.confirmTitle')}
        description={t('create.bulk.confirmDescription')}
        confirmLabel={t('create.bulk.confirmAction')}
        variant="default"
        write={null}
        onConfirm={dropInput}
      />
    </Container>
  )
}
