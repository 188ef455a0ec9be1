/*
 * Offers the removal of a customer, in two steps: a row that opens a confirmation sheet, and the
 * sheet, whose confirm button sends the write. The write belongs to this component and is handed
 * to the sheet, which takes its progress from there. Once the removal is done, the member is taken
 * to the customers' hub.
 */
import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { removeCustomerMutation } from '@/session/salon/customer.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useRecordWrite } from '@/session/writes/record-write'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { showCustomerName } from '../customer-name'
import { CUSTOMER_PATHS } from '../customer-paths'

export function CustomerRemoveSection({ customer }: { customer: Customer }) {
  const { t } = useTranslation('customers')
  const navigate = useNavigate()
  // Pressing the row only sets this; nothing is sent until the sheet is confirmed.
  const [isAsking, setIsAsking] = useState(false)
  // Tied to the page, not to the sheet: the profile of a customer who is gone can't stay.
  const remove = useRecordWrite(removeCustomerMutation(useBusinessId()), customer.id, {
    // Replaces the history entry instead of adding one, so that going back from the hub doesn't
    // lead to the profile of the removed customer.
    onDone: () => navigate(CUSTOMER_PATHS.hub, { replace: true }),
  })
  return (
    <LabeledGroup label={t('detail.overview.actionsTitle')}>
      <Section flush>
        <ActionListItem
          grouped
          size="sm"
          title={t('detail.remove.button')}
          titleClassName="text-danger"
          leadingIcon={<Trash2 aria-hidden />}
          leadingIconColor="destructive"
          onClick={() => setIsAsking(true)}
        />
      </Section>
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        title={t('detail.remove.drawer.title')}
        description={t('detail.remove.drawer.description', { name: showCustomerName(customer.name) })}
        confirmLabel={t('detail.remove.drawer.confirm')}
        busyLabel={t('detail.remove.drawer.submitting')}
        write={remove}
        locksWhileRunning
        onConfirm={() => void remove.send()}
      />
    </LabeledGroup>
  )
}
