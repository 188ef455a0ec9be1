/*
 * Builds up to three rows from one appointment: who performs it, its tracking code and the reason
 * for its rejection. The rows are put together as plain data with null for those that don't apply,
 * filtered, and then spread into list items.
 */
import { MessageSquareWarning } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { isPresent } from '@/session/query-helpers'
import { getPersonnelDisplayName } from '@/session/salon/personnel-names'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'

/** Whose hands the visit is in, its code, and why it was refused. */
export function AppointmentPeopleList({ appointment }: { appointment: Appointment }) {
  const { t } = useTranslation('appointments')
  const { personnel, status } = appointment
  // Trimming turns a code of blanks into an empty string, which is falsy, so its row is left out.
  const trackingCode = appointment.trackingCode?.trim()
  // A reason still stored on a visit with another status is not shown.
  const rejectionReason = status === AppointmentStatus.Rejected && appointment.rejectionReason?.trim()
  // The order here is the order on screen. With a tracking code and no rejection it is [personnel,
  // code, null], which leaves two rows; each id serves as the key and is taken out before the
  // spread.
  const rows = [
    {
      id: 'personnel',
      title: personnel ? getPersonnelDisplayName(personnel) : t('detail.ownerAsPersonnel'),
      subtitle: t('detail.personnelName'),
    },
    trackingCode
      ? {
          id: 'trackingCode',
          // A code is read out and typed as it stands, with Latin digits.
          title: <span className="font-mono">{trackingCode}</span>,
          subtitle: t('detailMeta.trackingCode'),
        }
      : null,
    rejectionReason
      ? {
          id: 'rejectionReason',
          title: rejectionReason,
          titleClassName: 'line-clamp-none whitespace-pre-line',
          subtitle: t('detailMeta.rejectionReason'),
          trailingIcon: <MessageSquareWarning aria-hidden className="text-danger-solid" />,
        }
      : null,
  ]
  return (
    <Section flush>
      <ActionList
        size="sm"
        showDividers
        items={rows.filter(isPresent)}
        getKey={({ id }) => id}
        renderItem={({ id: _, ...row }) => <ActionListItem grouped className="py-2.5" {...row} />}
      />
    </Section>
  )
}
