/*
 * Shows the signed-in member her own working week and days off, and lets her change them as far as
 * her permissions reach. Her personnel record is found first, and its id leads to the week; an
 * answer without a record leads to a panel for someone who isn't on the roster. The form lives in
 * an inner component that mounts once the week has stopped opening, and it feeds the editor, the
 * handling of unsaved edits and the save bar. The rights come from one hook that each component
 * calls for itself, so their answers agree.
 */
import { Clock } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { getReadState, whenOff } from '@/session/read-state'
import { useSelfPersonnel } from '@/session/salon/personnel.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { Loaded } from '@/shell/page/Loaded'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { setScheduleTourSignal, useTourSignal, useTourSurface } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSection } from '@/ui/fields/FormSection'
import { InlineNotice } from '@/ui/InlineNotice'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { useSideWay } from '@/ui/sheets/use-side-way'
import { PERSONNEL_PATH } from '../member/personnel-detail-paths'
import { useBlockedTimesListQuery } from './time-off/blocked-times.query'
import { AddTimeOffButton, PersonnelTimeOffList } from './time-off/PersonnelTimeOffList'
import { BusinessHoursLink } from './week/BusinessHoursLink'
import { PersonnelWorkingHoursEditor } from './week/PersonnelWorkingHoursEditor'
import { type PersonnelWeek, usePersonnelWeek } from './week/personnel-hours.query'
import { useWeekForm } from './week/use-week-form'
import { WeekActionBar } from './week/WeekActionBar'
import { WeekSkeleton } from './week/WeekSkeleton'
import { changePersonnelWeekMutation } from './week/week.mutations'

/**
 * Boils the permissions down to four answers. Editing rests on reading: with PERSONNEL_UPDATE but
 * neither WORKING_HOURS_SELF_MANAGE nor PERSONNEL_READ, canReadHours is false and so is
 * canEditHours, while canManageBlockedTimes is still true.
 */
function useMyScheduleRights() {
  const { hasPermission } = usePermissions()
  // Compared with true, so that a missing businessMeta counts as not being the owner.
  const isOwner = useWorkspace().businessMeta?.isOwner === true
  const updatesPersonnel = hasPermission(PERMISSIONS.PERSONNEL_UPDATE)
  const readsPersonnel = hasPermission(PERMISSIONS.PERSONNEL_READ)
  const managesOwnHours = hasPermission(PERMISSIONS.WORKING_HOURS_SELF_MANAGE)
  const canReadHours = managesOwnHours || readsPersonnel
  return {
    canReadHours,
    // Who can't read a week would replace it unseen.
    canEditHours: canReadHours && (managesOwnHours || updatesPersonnel || isOwner),
    canManageBlockedTimes: updatesPersonnel || hasPermission(PERMISSIONS.BLOCKED_TIME_SELF_MANAGE),
    canManageStaff: updatesPersonnel || readsPersonnel,
  }
}

/** When the signed-in member works, and when she is away. */
export function MySchedulePage() {
  const { t } = useTranslation('schedule', { keyPrefix: 'mySchedule' })
  const businessId = useBusinessId()
  const { canEditHours, canManageBlockedTimes } = useMyScheduleRights()
  const self = useSelfPersonnel(businessId)
  // The id is undefined until the record has answered. The hook is called all the same, since
  // hooks must run in the same order on each render.
  const week = usePersonnelWeek(self.data?.id)
  // The list of days off stands below the weeks. Asked for already here, it doesn't wait for them.
  useBlockedTimesListQuery({ businessId, enabled: canManageBlockedTimes, refetchOnMount: 'always' })
  // The right alone isn't enough: without rows there is nothing to save yet. The save bar and the
  // container's bottom padding both follow this flag and have to switch together.
  const canSave = canEditHours && week.rows !== undefined

  // Ready means that the reads have settled, that a record was found and that the week is no
  // longer opening. A member who isn't on the roster therefore never counts as ready, even though
  // her page is complete.
  const isReady = getReadState([self, whenOff(week.read, [])]) === 'ready' && Boolean(self.data) && !week.isOpening
  const tour = { businessId, isTeam: true, showTimeOff: canManageBlockedTimes, canSave }
  useTourSurface('schedule', isReady)
  // The signal stays null until the page is ready, so a tour isn't told of sections that aren't on
  // the screen. Its showTimeOff and canSave repeat the conditions under which those parts are
  // rendered.
  useTourSignal(setScheduleTourSignal, isReady ? tour : null)

  return (
    <Container className={canSave ? 'pb-0' : undefined}>
      <Loaded query={self} size="page" placeholder={<WeekSkeleton />} failure={{ title: t('loadFailed') }}>
        {(record) => {
          // The query has answered here, so an empty record means that she has none, not that it
          // is still on its way.
          if (!record) return <NotOnRoster />
          // MySchedule calls useWeekForm, so holding it back until the week has opened keeps the
          // form from starting on a week that isn't there.
          return week.isOpening ? (
            <WeekSkeleton />
          ) : (
            <MySchedule personnelId={record.id} week={week} canSave={canSave} />
          )
        }}
      </Loaded>
    </Container>
  )
}

interface MyScheduleProps {
  personnelId: string
  week: PersonnelWeek
  canSave: boolean
}

/**
 * Ties one week form to everything that needs it: the editor changes it, the action bar saves it,
 * and its unsaved edits decide how the links out of the page behave.
 */
function MySchedule({ personnelId, week, canSave }: MyScheduleProps) {
  const { t } = useTranslation('schedule', { keyPrefix: 'mySchedule' })
  const { canReadHours, canEditHours, canManageBlockedTimes } = useMyScheduleRights()
  const mutation = changePersonnelWeekMutation(useBusinessId(), personnelId)
  // The week is spread first, so the mutation and the two messages given here win over fields of
  // the same name.
  const form = useWeekForm({ ...week, mutation, success: t('saveSuccess'), failure: t('saveFailed') })
  // Each way to another page below is handed this go, and the question has to be rendered with
  // them. A link that went round it would leave without regard to unsaved edits.
  const { go, question } = useSideWay(form.hasUnsavedEdits)
  // Shared by the add button and the list, so that both lead back to this page and leave it in the
  // same way.
  const timeOff = { personnelId, returnTo: SETTINGS_PATHS.mySchedule, go }
  // Used in one of two places. With reading but no editing it stands above the read-only editor;
  // without reading it takes the editor's place. The first case requires canReadHours and the
  // second its opposite, so it can't appear twice.
  const readOnlyNotice = <InlineNotice variant="warning" icon={<Clock />} message={t('readOnly')} />
  return (
    <>
      <PageContent className="gap-3">
        {canReadHours && !canEditHours && readOnlyNotice}
        <Section flush>
          <FormSection
            tourAnchor={TOUR_ANCHORS.scheduleHours}
            title={t('hoursTitle')}
            subtitle={t('hoursSubtitleTeam')}
          >
            {canReadHours ? (
              <PersonnelWorkingHoursEditor week={week} form={form} variant="personal" readOnly={!canEditHours} />
            ) : (
              readOnlyNotice
            )}
          </FormSection>
          {canManageBlockedTimes && (
            <FormSection
              tourAnchor={TOUR_ANCHORS.scheduleTimeOff}
              title={t('timeOffTitle')}
              subtitle={t('timeOffSubtitle')}
              action={<AddTimeOffButton {...timeOff} label={t('timeOffAdd')} />}
              className="gap-1 pb-0"
            >
              <div className="-mx-card">
                <PersonnelTimeOffList
                  {...timeOff}
                  empty={<EmptyStatePanel title={t('timeOffEmptyTitle')} description={t('timeOffEmptyDescription')} />}
                />
              </div>
            </FormSection>
          )}
        </Section>
        <BusinessHoursLink title={t('businessHoursLink')} subtitle={t('businessHoursLinkHint')} go={go} />
      </PageContent>
      {question}
      {canSave && <WeekActionBar form={form} label={t('save')} />}
    </>
  )
}

function NotOnRoster() {
  const { t } = useTranslation('schedule', { keyPrefix: 'mySchedule' })
  const { canManageStaff } = useMyScheduleRights()
  const navigate = useNavigate()
  // No form is open here, so the link gets plain navigate in place of a guarded go. The button to
  // the team list needs PERSONNEL_UPDATE or PERSONNEL_READ; others see the explanation alone.
  return (
    <PageContent>
      <BusinessHoursLink title={t('businessHoursLink')} subtitle={t('businessHoursLinkHint')} go={navigate} />
      <EmptyStatePanel title={t('emptyNotOnRoster.title')} description={t('emptyNotOnRoster.description')}>
        {canManageStaff && (
          <Button asChild>
            <Link to={PERSONNEL_PATH}>{t('emptyNotOnRoster.cta')}</Link>
          </Button>
        )}
      </EmptyStatePanel>
    </PageContent>
  )
}
