/*
 * Lays out the details below a visit's header as titled sections, and leaves out those with
 * nothing to show, except for the people, who are always listed. The sections follow the order of
 * the markup: one column on small screens, two balanced ones from `lg` up. Nothing is written
 * here; a wish to move the visit goes up through `onReschedule`.
 */
import { useTranslation } from 'react-i18next'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { canCreateAppointment } from '../visit/appointment-status-transitions'
import { getAppointmentVisitSegments, getBookedServices } from '../visit/visit-segments'
import { AppointmentNotificationsList } from './AppointmentNotificationsList'
import { AppointmentPeopleList } from './AppointmentPeopleList'
import { AppointmentSegmentsTimeline, isSegmentedVisit } from './AppointmentSegmentsTimeline'
import { AppointmentServicesList } from './AppointmentServicesList'
import { useHasVisitInvoice, VisitInvoiceSection } from './VisitInvoiceSection'
import { formatVisitStart } from './visit-start'

interface AppointmentDetailSectionsProps {
  appointment: Appointment
  /**
   * Decided by the caller from the allowed actions; without it the whole reschedule section is
   * absent, not just its button.
   */
  canReschedule: boolean
  /**
   * True while a write on the visit is pending; the button to change the time is disabled for so
   * long.
   */
  isBusy: boolean
  onReschedule: () => void
}

/** Everything about the visit that isn't urgent enough for the header, each under its own title. */
export function AppointmentDetailSections({
  appointment,
  canReschedule,
  isBusy,
  onReschedule,
}: AppointmentDetailSectionsProps) {
  const { t } = useTranslation('appointments')
  const { hasPermission } = usePermissions()
  const { segments } = getAppointmentVisitSegments(appointment)
  // Notes of nothing but spaces become an empty string, so no empty section appears under the
  // title.
  const notes = appointment.notes?.trim()
  // A missing list is treated like an empty one, and both hide the section.
  const notifications = appointment.notifications ?? []
  const hasInvoice = useHasVisitInvoice()
  // The invoice has two columns of its own; above it the services would stand beside a gap.
  const fullWidth = hasInvoice ? 'lg:[column-span:all]' : undefined
  // In the column layout `gap` does not separate sections that stand above one another, so each
  // child gets a bottom margin, and the negative margin on the container takes back the last one.
  // `break-inside-avoid` keeps a section from being split between the columns.
  return (
    <div className="flex flex-col gap-7 lg:-mb-7 lg:block lg:columns-2 lg:gap-5 lg:*:mb-7 lg:*:break-inside-avoid">
      {getBookedServices(appointment).length > 0 && (
        <SectionGroup size="compact" title={t('detail.serviceInfo')} className={fullWidth}>
          <AppointmentServicesList
            appointment={appointment}
            hasCreatePermission={canCreateAppointment(hasPermission)}
          />
        </SectionGroup>
      )}
      {hasInvoice && <VisitInvoiceSection appointment={appointment} className={fullWidth} />}
      {isSegmentedVisit(segments) && (
        <SectionGroup size="compact" title={t('detail.timelineTitle')}>
          <AppointmentSegmentsTimeline segments={segments} />
        </SectionGroup>
      )}
      {canReschedule && (
        <SectionGroup size="compact" title={t('reschedule.sectionTitle')}>
          <AppointmentRescheduleSection start={appointment.scheduledDate} isBusy={isBusy} onReschedule={onReschedule} />
        </SectionGroup>
      )}
      {notes && (
        <SectionGroup size="compact" title={t('detail.notes')}>
          <Section>
            <p className="whitespace-pre-line text-body-2 wrap-anywhere">{notes}</p>
          </Section>
        </SectionGroup>
      )}
      <SectionGroup size="compact" title={t('detail.personnelInfo')}>
        <AppointmentPeopleList appointment={appointment} />
      </SectionGroup>
      {notifications.length > 0 && (
        <SectionGroup size="compact" title={t('detailMeta.notifications')}>
          <AppointmentNotificationsList notifications={notifications} />
        </SectionGroup>
      )}
    </div>
  )
}

interface AppointmentRescheduleSectionProps {
  /**
   * The visit's `scheduledDate` as it came, formatted only where it is shown.
   */
  start: string
  isBusy: boolean
  onReschedule: () => void
}

/**
 * Shows the present start and a button that only asks for the change: the new time is chosen in a
 * drawer rendered by the page. The tour anchor sits on the section, so the tour can point here
 * only when rescheduling is allowed.
 */
function AppointmentRescheduleSection({ start, isBusy, onReschedule }: AppointmentRescheduleSectionProps) {
  const { t } = useTranslation('appointments')
  return (
    <Section tourAnchor={TOUR_ANCHORS.appointmentReschedule} className="flex flex-col gap-4">
      <div>
        <p className="text-caption text-ink-3">{t('reschedule.currentDateTime')}</p>
        <p className="font-semibold text-body-2">{formatVisitStart(start)}</p>
      </div>
      <Button variant="outline" className="w-full" disabled={isBusy} onClick={onReschedule}>
        {t('reschedule.changeTime')}
      </Button>
    </Section>
  )
}
