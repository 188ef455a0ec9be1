/*
 * Shows the switch for a customer's VIP mark, which is saved on the flip, without a form or a save
 * button. It sends the same customer mutation as the field drawer, so its pending change is found
 * under the same key and the profile's header can show the badge early.
 */
import { Crown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { updateCustomerMutation } from '@/session/salon/customer.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'

export function CustomerVipSection({ customer }: { customer: Customer }) {
  const { t } = useTranslation('customers')
  const businessId = useBusinessId()
  // The switch and the crown's colour follow the returned values, not the customer prop. A
  // customer without the mark counts as false, which keeps the switch controlled from the start.
  const { values, savingFields, choose } = useAutosave({
    stored: { isVip: customer.isVip === true },
    mutation: updateCustomerMutation(businessId, customer.id),
    // A function, so the text is looked up when it is needed.
    success: () => t('edit.messages.success'),
  })
  return (
    <LabeledGroup label={t('detail.flags.title')} footer={t('detail.flags.description')}>
      <Section tourAnchor={TOUR_ANCHORS.customerProfileVip}>
        <IconInfoRow
          icon={<Crown aria-hidden />}
          iconColor={values.isVip ? 'gold' : 'neutral'}
          title={t('badges.vip')}
          description={t('detail.flags.vipDescription')}
          action={
            <Switch
              aria-label={t('badges.vip')}
              checked={values.isVip}
              loading={savingFields.isVip}
              onCheckedChange={(isVip) => choose({ isVip })}
            />
          }
        />
      </Section>
    </LabeledGroup>
  )
}
