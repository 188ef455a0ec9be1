/*
 * Shows the archive flow's answers once the questions are done: visits that stand in the way, an
 * open payment, or success. The components hold no state and change nothing; what they show comes
 * from the `flow` they are given, or from fixed texts alone. The buttons that lead on from here
 * are rendered elsewhere, by the sheet around them.
 */
import { CalendarX, CreditCard } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { InlineNotice } from '@/ui/InlineNotice'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import type { ArchiveFlow } from './use-archive-flow'

/**
 * Both the cut of the list and the count of the rest depend on this number.
 */
const SHOWN_VISITS = 3

/**
 * The count goes into the text already formatted for display.
 */
const counted = (count: number) => ({ count: formatNumber(count) })

export function BlockingVisits({ flow: { blocking } }: { flow: ArchiveFlow }) {
  const { t } = useTranslation('business', { keyPrefix: 'archive' })
  // With five visits this is 2; with two it is -1, which is why the line below asks for more than
  // zero instead of for any value but zero.
  const hidden = blocking.length - SHOWN_VISITS
  return (
    <>
      <InlineNotice variant="warning" icon={<CalendarX />} message={t('appointmentsRetryDescription')} />
      <div>
        <p className="font-semibold text-ink">{t('appointmentsTitle', counted(blocking.length))}</p>
        <ActionList
          items={blocking.slice(0, SHOWN_VISITS)}
          getKey={({ id }) => id}
          showDividers
          dividerClassName="mx-0"
          renderItem={({ customer, scheduledDate, services }) => (
            <ActionListItem
              className="px-0"
              title={customer?.name?.trim() || t('unnamedCustomer')}
              subtitle={`${formatPersianDate(scheduledDate, 'YYYY/MM/DD HH:mm')} · ${services?.map(({ name }) => name).join('، ') || t('unnamedService')}`}
            />
          )}
        />
        {hidden > 0 && <p className="text-caption text-ink-3">{t('appointmentsMore', counted(hidden))}</p>}
      </div>
    </>
  )
}

/**
 * Takes no `flow`, as its text is the same for every business; it still fits the sheet's table of
 * step bodies.
 */
export function OpenPayment() {
  const { t } = useTranslation('business', { keyPrefix: 'archive' })
  return (
    <InlineNotice
      variant="danger"
      icon={<CreditCard />}
      title={t('blockerCheckoutTitle')}
      message={t('blockerCheckoutBody')}
    />
  )
}

export function Success({ flow: { result, businessName, others } }: { flow: ArchiveFlow }) {
  const { t } = useTranslation('business', { keyPrefix: 'archive' })
  // The result is empty until the archiving has answered, and its date and count are read below.
  if (!result) return null
  return (
    <>
      <div className="flex flex-col gap-1 rounded-control bg-sunken p-4 text-caption">
        <p className="font-semibold text-body-2 text-ink wrap-anywhere">{businessName}</p>
        <p>{t('successArchivedAt', { date: formatPersianDate(result.deletedAt, 'YYYY/MM/DD HH:mm') })}</p>
        {result.cancelledAppointments > 0 && <p>{t('successCancelledCount', counted(result.cancelledAppointments))}</p>}
        <p>{t('successRetentionNotice')}</p>
      </div>
      <p>{t(others.length > 0 ? 'successHasWorkspaces' : 'successNoWorkspaces')}</p>
    </>
  )
}
