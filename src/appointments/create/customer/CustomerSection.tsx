/*
 * Shows who the visit is for and opens the picker to choose or change that customer. It reads the
 * customer from the draft store, and the picker writes the choice back through the store's setter,
 * which brings the section up to date. The picker's code is loaded on demand and its sheet is
 * mounted once the module is there.
 */
import { UserRound } from 'lucide-react'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Avatar } from '@/ui/Avatar'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { TextSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'
import { Spinner } from '@/ui/Spinner'
import { type DraftCustomer, useAppointmentDraftStore } from '../appointment-draft.store'
import { PickerTrigger } from '../PickerTrigger'
import { usePicker } from '../use-picker'

/**
 * Stays outside the component, so the same function is handed to usePicker on every render.
 */
const loadPicker = () => import('./CustomerPickerDrawer')

interface CustomerSectionProps {
  businessId: string
  /** The address names a customer, whose record is on its way. */
  isComing: boolean
}

/** Stands apart from the cart: choosing services doesn't draw it again. */
export const CustomerSection = memo(function CustomerSection({ businessId, isComing }: CustomerSectionProps) {
  const { t } = useTranslation('appointments')
  // Selects the customer alone: a new note or slot leaves this value as it is and causes no
  // redraw. The memo around the component covers the other side, a parent that redraws with equal
  // props.
  const customer = useAppointmentDraftStore((draft) => draft.customer)
  const setCustomer = useAppointmentDraftStore((draft) => draft.setCustomer)
  // One picker serves both the change button and the empty trigger, so whichever of them is on
  // screen shows the loading state.
  const picker = usePicker(loadPicker)
  // A customer in the draft wins over isComing, so the skeleton appears only while the draft has
  // none. The change button is there during that wait too: the user needn't wait for the record to
  // pick somebody else.
  return (
    <FormSection title={t('create.customer.sectionTitle')} tourAnchor={TOUR_ANCHORS.appointmentCustomer}>
      {customer || isComing ? (
        <div className="flex items-center gap-3">
          {customer ? <ChosenCustomer customer={customer} /> : <CustomerSkeleton />}
          <Button type="button" variant="outline" size="sm" aria-busy={picker.isOpening} onClick={picker.show}>
            {picker.isOpening && <Spinner />}
            {t('create.customer.changeCustomer')}
          </Button>
        </div>
      ) : (
        <PickerTrigger
          icon={UserRound}
          title={t('create.customer.selectTrigger')}
          hint={t('create.customer.selectHint')}
          isOpening={picker.isOpening}
          onClick={picker.show}
        />
      )}
      {picker.module && (
        <picker.module.CustomerPickerDrawer
          {...picker.sheet}
          businessId={businessId}
          selectedCustomerId={customer?.id}
          onSelect={setCustomer}
        />
      )}
    </FormSection>
  )
})

/**
 * Returns a fragment, because the flex row in CustomerSection lays out picture, text and button
 * side by side. An empty name gives an empty initial and the "unnamed" text; an empty phone leaves
 * its line out.
 */
function ChosenCustomer({ customer: { id, name, phone, gender } }: { customer: DraftCustomer }) {
  const { t } = useTranslation('appointments')
  return (
    <>
      <Avatar seed={id} gender={gender} fallback={name.charAt(0)} />
      <div className="min-w-0 flex-1">
        <p className="truncate font-semibold text-body-2 text-ink">{name || t('create.customer.unnamed')}</p>
        {phone && <p className="text-caption text-ink-3">{toPersianDigits(phone)}</p>}
      </div>
    </>
  )
}

/**
 * Fills the same two places as ChosenCustomer, a round picture and a text block that takes the
 * remaining width, so the button beside them stays where it is.
 */
const CustomerSkeleton = () => (
  <>
    <Skeleton className="size-10 rounded-full" />
    <TextSkeleton className="h-11 flex-1 justify-center" />
  </>
)
