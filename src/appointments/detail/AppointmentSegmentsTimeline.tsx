import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import type { BookingItem } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'

const LONGEST_RESOURCE_LABEL = 10

/** Rooms and devices have no names here, only ids. */
const shortenResourceId = (id: string) => (id.length > LONGEST_RESOURCE_LABEL ? `${id.slice(0, 8)}…` : id)

/** Worth showing only when the visit isn't simply one stretch of time. */
export const isSegmentedVisit = (segments: readonly BookingItem[]): boolean =>
  segments.length > 1 || segments.some(({ resourceIds }) => resourceIds?.length)

export function AppointmentSegmentsTimeline({ segments }: { segments: readonly BookingItem[] }) {
  return (
    <Section flush>
      <ActionList
        size="sm"
        showDividers
        items={segments}
        getKey={({ id }) => id}
        renderItem={({ startAt, endAt, resourceIds = [] }) => (
          <ActionListItem
            grouped
            title={`${formatPersianDate(startAt, 'HH:mm')} – ${formatPersianDate(endAt, 'HH:mm')}`}
            subtitle={resourceIds.length > 0 && <ResourceLabels ids={resourceIds} />}
          />
        )}
      />
    </Section>
  )
}

function ResourceLabels({ ids }: { ids: readonly string[] }) {
  const { t } = useTranslation('appointments')
  return (
    <>
      {t('detail.segmentResources')}:{' '}
      {ids.map((id, index) => (
        <Fragment key={id}>
          {index > 0 && '، '}
          {/* Ids are Latin: each keeps to itself, so that they stay in their order. */}
          <bdi className="font-latin">{shortenResourceId(id)}</bdi>
        </Fragment>
      ))}
    </>
  )
}
