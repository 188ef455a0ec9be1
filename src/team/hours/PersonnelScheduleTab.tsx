import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { useBusinessWorkingHours } from '@/session/salon/working-hours.query'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { useSideWay } from '@/ui/sheets/use-side-way'
import { usePersonnelDetail } from '../member/PersonnelDetailContext'
import { PersonnelTabSkeleton } from '../member/PersonnelDetailSkeleton'
import { personnelDetailPath, personnelSchedulePath } from '../member/personnel-detail-paths'
import { useBlockedTimesListQuery } from './time-off/blocked-times.query'
import { AddTimeOffButton, PersonnelTimeOffList } from './time-off/PersonnelTimeOffList'
import { BusinessHoursLink } from './week/BusinessHoursLink'
import { PersonnelWorkingHoursEditor, usePersonnelWeek } from './week/PersonnelWorkingHoursEditor'
import { usePersonnelWorkingHours } from './week/personnel-hours.query'
import { WeekActionBar } from './week/WeekActionBar'
import { WorkingHoursReadOnlyGrid } from './week/WorkingHoursGrid'

/** When a member of the team works, and when she is away. */
export function PersonnelScheduleTab() {
  const { t } = useTranslation('schedule')
  const { businessId, personnelId, canManageBlockedTimes } = usePersonnelDetail()
  const businessWeek = useBusinessWorkingHours({ businessId, meta: QUIET, refetchOnMount: 'always' })
  const memberWeek = usePersonnelWorkingHours(businessId, personnelId)
  // Asked for here, the list doesn't wait for the weeks.
  useBlockedTimesListQuery({ businessId, enabled: canManageBlockedTimes, refetchOnMount: 'always' })
  return (
    <Loaded
      query={[businessWeek, memberWeek]}
      size="page"
      placeholder={<PersonnelTabSkeleton />}
      failure={{ title: t('mySchedule.loadFailed') }}
    >
      {([businessRows, memberRows]) => <Schedule businessRows={businessRows} memberRows={memberRows} />}
    </Loaded>
  )
}

function Schedule(weeks: { businessRows: WorkingHoursRow[]; memberRows: WorkingHoursRow[] }) {
  const { t } = useTranslation('personnel')
  const {
    personnelId,
    isOwnRecord,
    canEditPersonnelWorkingHours: canEdit,
    canManageBlockedTimes,
  } = usePersonnelDetail()
  const week = usePersonnelWeek({
    ...weeks,
    personnelId,
    success: t('workingHours.saveSuccess'),
    failure: t('workingHours.saveFailed'),
  })
  const { go, question } = useSideWay(week.form.hasUnsavedEdits)
  const hint = t(isOwnRecord ? 'workingHours.personal.subtitle' : 'workingHours.personnelHoursSubtitle')
  return (
    <Container className={canEdit ? 'pb-0' : undefined}>
      <SettingsPageBody description={t(`detail.workingTimesTab.${isOwnRecord ? 'description' : 'descriptionStaff'}`)}>
        <BusinessHoursLink
          title={t('workingHours.openBusinessHours')}
          subtitle={t('workingHours.locationHoursSubtitle')}
          go={go}
        />
        {weeks.businessRows.length > 0 && <BusinessHoursReference rows={weeks.businessRows} />}
        <LabeledGroup
          label={t(isOwnRecord ? 'workingHours.personal.title' : 'workingHours.personnelHoursTitle')}
          footer={canEdit ? hint : t('workingHours.viewOnlyDescription')}
        >
          <Section>
            <PersonnelWorkingHoursEditor week={week} variant={isOwnRecord ? 'personal' : 'staff'} readOnly={!canEdit} />
          </Section>
        </LabeledGroup>
        {canManageBlockedTimes && <PersonnelTimeOffSection go={go} />}
      </SettingsPageBody>
      {question}
      {canEdit && (
        <WeekActionBar
          form={week.form}
          label={t('detail.workingTimesTab.saveWorkingHours')}
          leadsTo={personnelDetailPath(personnelId)}
        />
      )}
    </Container>
  )
}

/** The bounds of the member's week, to be opened beside it. */
function BusinessHoursReference({ rows }: { rows: WorkingHoursRow[] }) {
  const { t } = useTranslation('personnel', { keyPrefix: 'workingHours' })
  const { isOwnRecord } = usePersonnelDetail()
  return (
    <LabeledGroup
      label={t(isOwnRecord ? 'personal.locationReferenceTitle' : 'locationHoursTitle')}
      // For a colleague, the link above has just said it in the same words.
      footer={isOwnRecord && t('personal.locationReferenceSubtitle')}
    >
      <Section collapsible defaultOpen={false} title={t('personal.locationReferenceSummary')}>
        <WorkingHoursReadOnlyGrid rows={rows} />
      </Section>
    </LabeledGroup>
  )
}

function PersonnelTimeOffSection({ go }: { go: (path: string) => void }) {
  const { t } = useTranslation('personnel', { keyPrefix: 'detail.workingTimesTab' })
  const addFirst = useTranslation('schedule').t('timeOff.list.addFirst')
  const { personnelId, isOwnRecord } = usePersonnelDetail()
  const timeOff = { personnelId, returnTo: personnelSchedulePath(personnelId), go }
  const empty = (
    <EmptyStatePanel
      title={t('timeOffEmptyTitle')}
      description={t(isOwnRecord ? 'timeOffEmptyDescription' : 'timeOffEmptyDescriptionStaff')}
    >
      <AddTimeOffButton {...timeOff} label={addFirst} variant="default" size="md" className={undefined} />
    </EmptyStatePanel>
  )
  return (
    <Section flush title={t('timeOff')} action={<AddTimeOffButton {...timeOff} label={t('timeOffAdd')} />}>
      <PersonnelTimeOffList {...timeOff} empty={empty} />
    </Section>
  )
}
