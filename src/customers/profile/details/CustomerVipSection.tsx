import { Crown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { CustomerMutations } from '@/session/salon/customer.mutations'
import { useWrite } from '@/session/writes/use-write'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'

interface CustomerVipSectionProps {
  customer: Customer
  update: CustomerMutations['updateCustomerMutation']
}

/** The switch shows what is stored, so it moves only with the answer. */
export function CustomerVipSection({ customer, update }: CustomerVipSectionProps) {
  const { t } = useTranslation('customers')
  const { send, isPending, variables } = useWrite(update)
  return (
    <LabeledGroup label={t('detail.flags.title')} footer={t('detail.flags.description')}>
      <Section tourAnchor={TOUR_ANCHORS.customerProfileVip}>
        <IconInfoRow
          icon={<Crown aria-hidden />}
          iconColor={customer.isVip ? 'gold' : 'neutral'}
          title={t('badges.vip')}
          description={t('detail.flags.vipDescription')}
          action={
            <Switch
              aria-label={t('badges.vip')}
              checked={customer.isVip}
              disabled={isPending}
              loading={isPending && variables?.payload.isVip !== undefined}
              onCheckedChange={(isVip) =>
                void send({ customerId: customer.id, payload: { isVip } }, { success: t('edit.messages.success') })
              }
            />
          }
        />
      </Section>
    </LabeledGroup>
  )
}
