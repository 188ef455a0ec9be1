/*
 * Shows the draft's customer with a button to change it, or a trigger to choose one. Both open the
 * same drawer, whose choice goes straight into the draft store and comes back through the
 * selector. The parent is not told, and only the drawer's open state is kept here.
 */
import { UserRound } from 'lucide-react'
import { memo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAppointmentDraftStore } from '@/session/appointment-draft.store'
import type { BusinessId } from '@/session/business-query-gate'
import { toPersianDigits } from '@/shared/digits'
import { TOUR_ANCHORS } from '@/shell/tours/tour-anchors'
import { Avatar } from '@/ui/Avatar'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/FormSection'
import { CustomerPickerDrawer } from './CustomerPickerDrawer'
import { PickerTrigger } from './PickerTrigger'

/** Stands apart from the cart: choosing services doesn't draw it again. */
export const CustomerSection = memo(function CustomerSection({ businessId }: { businessId: BusinessId }) {
  const { t } = useTranslation('appointments')
  // One field per selector, so a change elsewhere in the draft yields the same value and draws
  // nothing. A selector that built an object of both would return a new one each time.
  const customer = useAppointmentDraftStore((draft) => draft.customer)
  const setCustomer = useAppointmentDraftStore((draft) => draft.setCustomer)
  // The drawer stands outside the choice between the two views, so it stays mounted when a first
  // customer replaces the trigger with the card.
  const [isPickerOpen, setIsPickerOpen] = useState(false)
  const openPicker = () => setIsPickerOpen(true)
  return (
    <FormSection title={t('create.customer.sectionTitle')} tourAnchor={TOUR_ANCHORS.appointmentCustomer}>
      {customer ? (
        <div className="flex items-center gap-3">
          <Avatar seed={customer.id} gender={customer.gender} fallback={customer.name.charAt(0)} />
          <div className="min-w-0 flex-1">
            <p className="truncate font-semibold text-body-2 text-ink">{customer.name}</p>
            {customer.phone && <p className="text-caption text-ink-3">{toPersianDigits(customer.phone)}</p>}
          </div>
          <Button type="button" variant="outline" size="sm" onClick={openPicker}>
            {t('create.customer.changeCustomer')}
          </Button>
        </div>
      ) : (
        <PickerTrigger
          icon={UserRound}
          title={t('create.customer.selectTrigger')}
          hint={t('create.customer.selectHint')}
          onClick={openPicker}
        />
      )}
      <CustomerPickerDrawer
        open={isPickerOpen}
        onOpenChange={setIsPickerOpen}
        businessId={businessId}
        selectedCustomerId={customer?.id}
        onSelect={setCustomer}
      />
    </FormSection>
  )
})
