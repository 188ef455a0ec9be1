/*
 * Shows the working week and days off of the team member whose detail page is open, who may also
 * be the user herself. The ids and rights come from the personnel detail context, and isOwnRecord
 * picks between wording for oneself and for a colleague. The outer component loads the week and
 * shows a skeleton meanwhile; the inner one then holds the form and shares it between the editor
 * and the save bar. Links to other pages go through one function that knows of unsaved edits.
 */
import { useTranslation } from 'react-i18next'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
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
import { PersonnelWorkingHoursEditor } from './week/PersonnelWorkingHoursEditor'
import { type PersonnelWeek, usePersonnelWeek } from './week/personnel-hours.query'
import { useWeekForm } from './week/use-week-form'
import { WeekActionBar } from './week/WeekActionBar'
import { WorkingHoursReadOnlyGrid } from './week/WorkingHoursGrid'
import { changePersonnelWeekMutation } from './week/week.mutations'

/** When a member of the team works, and when she is away. */
export function PersonnelScheduleTab() {
  const { businessId, personnelId, canManageBlockedTimes } = usePersonnelDetail()
  const week = usePersonnelWeek(personnelId)
  // Asked for here, the list doesn't wait for the weeks.
  useBlockedTimesListQuery({ businessId, enabled: canManageBlockedTimes, refetchOnMount: 'always' })
  // Schedule holds the form, so it mounts only when the week has opened. Should isOpening turn
  // true again, Schedule would unmount and the state of its hooks would be lost.
  return week.isOpening ? <PersonnelTabSkeleton /> : <Schedule week={week} />
}

/**
 * Lays out the tab around a single form: the link to the business hours, the bounds of the week if
 * there are any, the editor, and the days off for those who may manage them.
 */
function Schedule({ week }: { week: PersonnelWeek }) {
  const { t } = useTranslation('personnel')
  const { businessId, personnelId, isOwnRecord, canEditPersonnelWorkingHours, canManageBlockedTimes } =
    usePersonnelDetail()
  // The mutation is bound to the member being viewed, not to the signed-in user. The fields after
  // the spread win over those of the same name in the week.
  const form = useWeekForm({
    ...week,
    mutation: changePersonnelWeekMutation(businessId, personnelId),
    success: t('workingHours.saveSuccess'),
    failure: t('workingHours.saveFailed'),
  })
  // Both the business hours link and the time-off section receive this go, so that leaving by
  // either takes the form's unsaved edits into account.
  const { go, question } = useSideWay(form.hasUnsavedEdits)
  // Needs the right to edit as well as loaded rows. It governs both the save bar and the removal
  // of the container's bottom padding, which belong together.
  const canSave = canEditPersonnelWorkingHours && week.rows !== undefined
  // Shown under the editor when the hours can be edited. Without that right a view-only text takes
  // its place, so the footer also explains why the fields don't respond.
  const hint = t(isOwnRecord ? 'workingHours.personal.subtitle' : 'workingHours.personnelHoursSubtitle')
  // The reference to the business hours is left out when week.within is missing or empty, so its
  // group never stands there without rows. The save bar is also given the member's detail page as
  // the place it leads to.
  return (
    <Container className={canSave ? 'pb-0' : undefined}>
      <SettingsPageBody description={t(`detail.workingTimesTab.${isOwnRecord ? 'description' : 'descriptionStaff'}`)}>
        <BusinessHoursLink
          title={t('workingHours.openBusinessHours')}
          subtitle={t('workingHours.locationHoursSubtitle')}
          go={go}
        />
        {week.within && week.within.length > 0 && <BusinessHoursReference rows={week.within} />}
        <LabeledGroup
          label={t(isOwnRecord ? 'workingHours.personal.title' : 'workingHours.personnelHoursTitle')}
          footer={canEditPersonnelWorkingHours ? hint : t('workingHours.viewOnlyDescription')}
        >
          <Section>
            <PersonnelWorkingHoursEditor
              week={week}
              form={form}
              variant={isOwnRecord ? 'personal' : 'staff'}
              readOnly={!canEditPersonnelWorkingHours}
            />
          </Section>
        </LabeledGroup>
        {canManageBlockedTimes && <PersonnelTimeOffSection go={go} />}
      </SettingsPageBody>
      {question}
      {canSave && (
        <WeekActionBar
          form={form}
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
  // Starts closed, because the rows are there to compare with and can't be edited. When
  // isOwnRecord is false the footer is false too, which React renders as nothing.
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
  // This label lives in the schedule namespace, outside the key prefix of the other texts, and so
  // needs a translator of its own.
  const addFirst = useTranslation('schedule').t('timeOff.list.addFirst')
  const { personnelId, isOwnRecord } = usePersonnelDetail()
  // Spread into both add buttons and the list, so that each of them returns to this member's
  // schedule tab and leaves through the same go.
  const timeOff = { personnelId, returnTo: personnelSchedulePath(personnelId), go }
  // With no days off, the section offers a second, larger add button inside the panel, beside the
  // one in its header.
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
