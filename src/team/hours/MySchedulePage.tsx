import { Clock } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { getReadState, whenOff } from '@/session/read-state'
import { useSelfPersonnel } from '@/session/salon/personnel.query'
import { useBusinessWorkingHours } from '@/session/salon/working-hours.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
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
import { PersonnelWorkingHoursEditor, usePersonnelWeek } from './week/PersonnelWorkingHoursEditor'
import { usePersonnelWorkingHours } from './week/personnel-hours.query'
import { WeekActionBar } from './week/WeekActionBar'
import { WeekSkeleton } from './week/WeekSkeleton'

function useMyScheduleRights() {
  const { hasPermission } = usePermissions()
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
  const { canReadHours, canEditHours, canManageBlockedTimes } = useMyScheduleRights()
  const self = useSelfPersonnel(businessId)
  const businessWeek = useBusinessWorkingHours({
    businessId,
    enabled: canReadHours,
    meta: QUIET,
    refetchOnMount: 'always',
  })
  const ownWeek = usePersonnelWorkingHours(businessId, self.data?.id)
  // The list of days off stands below the weeks. Asked for already here, it doesn't wait for them.
  useBlockedTimesListQuery({ businessId, enabled: canManageBlockedTimes, refetchOnMount: 'always' })
  const reads = [self, whenOff(businessWeek, []), whenOff(ownWeek, [])] as const

  const isReady = getReadState(reads) === 'ready' && Boolean(self.data)
  const tour = {
    businessId,
    isTeam: true,
    showTimeOff: canManageBlockedTimes,
    canSave: canEditHours,
  }
  useTourSurface('schedule', isReady)
  useTourSignal(setScheduleTourSignal, isReady ? tour : null)

  return (
    <Container className={canEditHours ? 'pb-0' : undefined}>
      <Loaded query={reads} size="page" placeholder={<WeekSkeleton />} failure={{ title: t('loadFailed') }}>
        {([record, businessRows, memberRows]) =>
          record ? (
            <MySchedule personnelId={record.id} businessRows={businessRows} memberRows={memberRows} />
          ) : (
            <NotOnRoster />
          )
        }
      </Loaded>
    </Container>
  )
}

interface MyScheduleProps {
  personnelId: string
  businessRows: WorkingHoursRow[]
  memberRows: WorkingHoursRow[]
}

function MySchedule(props: MyScheduleProps) {
  const { t } = useTranslation('schedule', { keyPrefix: 'mySchedule' })
  const { canReadHours, canEditHours, canManageBlockedTimes } = useMyScheduleRights()
  const week = usePersonnelWeek({ ...props, success: t('saveSuccess'), failure: t('saveFailed') })
  const { go, question } = useSideWay(week.form.hasUnsavedEdits)
  const timeOff = { personnelId: props.personnelId, returnTo: SETTINGS_PATHS.mySchedule, go }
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
              <PersonnelWorkingHoursEditor week={week} variant="personal" readOnly={!canEditHours} />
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
      {canEditHours && <WeekActionBar form={week.form} label={t('save')} />}
    </>
  )
}

function NotOnRoster() {
  const { t } = useTranslation('schedule', { keyPrefix: 'mySchedule' })
  const { canManageStaff } = useMyScheduleRights()
  const navigate = useNavigate()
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
