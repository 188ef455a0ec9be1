import { useMutation } from '@tanstack/react-query'
import { Crown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { updateCustomerMutation } from '@/session/salon/customer.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import type { Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { useAwaitedCustomer } from './use-awaited-customer'

export function CustomerVipSection({ customer }: { customer: Customer }) {
  const { t } = useTranslation('customers')
  const mutation = updateCustomerMutation(useBusinessId(), customer.id)
  const { mutationKey } = mutation
  const { send } = useWrite(useMutation(mutation))
  const { isVip } = useAwaitedCustomer(customer)
  const anyWrite = usePendingWrites({ mutationKey })
  const ownWrite = usePendingWrites({
    mutationKey,
    predicate: ({ state }) => 'isVip' in (state.variables as CustomerChanges),
  })
  const change = (isOn: boolean) => {
    // Switched back before the line is: then there is nothing to send.
    ownWrite.withdraw()
    if (isOn !== customer.isVip) void send({ isVip: isOn }, { success: t('edit.messages.success') })
  }
  return (
    <LabeledGroup label={t('detail.flags.title')} footer={t('detail.flags.description')}>
      <Section tourAnchor={TOUR_ANCHORS.customerProfileVip}>
        <IconInfoRow
          icon={<Crown aria-hidden />}
          iconColor={isVip ? 'gold' : 'neutral'}
          title={t('badges.vip')}
          description={t('detail.flags.vipDescription')}
          action={
            <Switch
              aria-label={t('badges.vip')}
              checked={isVip === true}
              disabled={anyWrite.isRunning}
              loading={ownWrite.isRunning}
              onCheckedChange={change}
            />
          }
        />
      </Section>
    </LabeledGroup>
  )
}
