/*
 * Shows the business's weekly opening hours, as an editable form for those who may change them and
 * read-only for others. The page reads the week and the rights, and Loaded renders the inner form
 * once there are rows. That form owns the state from useWeekForm and shares it between the grid
 * and the save bar, which stands outside the form element. The guided tour hears of the page only
 * when the week has come.
 */
import { Clock } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { useBusinessWorkingHours } from '@/session/salon/working-hours.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { setScheduleTourSignal, useTourSignal, useTourSurface } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { FormSection } from '@/ui/fields/FormSection'
import { InlineNotice } from '@/ui/InlineNotice'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { useWeekForm } from './use-week-form'
import { WeekActionBar } from './WeekActionBar'
import { WeekSkeleton } from './WeekSkeleton'
import { WorkingHoursGrid } from './WorkingHoursGrid'
import { changeBusinessWeekMutation } from './week.mutations'
import { WEEKDAYS } from './working-hours-form'

/** When the salon is open. Every member may look. */
export function BusinessWorkingHoursPage() {
  const { t } = useTranslation('schedule')
  const businessId = useBusinessId()
  // While the business's data is missing, the user counts as no owner.
  const isOwner = useWorkspace().businessMeta?.isOwner === true
  // The hook stands first on purpose: after "isOwner ||" it would be skipped for owners, and React
  // needs the same hooks in each render.
  const canEdit = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_UPDATE) || isOwner
  // Read again on every visit, so that editing doesn't start from an old cached week.
  const week = useBusinessWorkingHours({ businessId, meta: QUIET, refetchOnMount: 'always' })

  // Asks for data, not success: when a later refetch fails, the rows already read remain and the
  // page stays ready.
  const isReady = week.data !== undefined
  const tour = { businessId, isTeam: false, showTimeOff: false, canSave: canEdit }
  useTourSurface('schedule', isReady)
  useTourSignal(setScheduleTourSignal, isReady ? tour : null)

  return (
    <Container className={canEdit ? 'pb-0' : undefined}>
      <Loaded
        query={week}
        size="page"
        placeholder={<WeekSkeleton />}
        failure={{ title: t('businessWorkingHours.loadFailed') }}
      >
        {(rows) => <BusinessWorkingHoursForm rows={rows} canEdit={canEdit} />}
      </Loaded>
    </Container>
  )
}

function BusinessWorkingHoursForm({ rows, canEdit }: { rows: WorkingHoursRow[]; canEdit: boolean }) {
  const { t } = useTranslation('schedule', { keyPrefix: 'businessWorkingHours' })
  // No "within" is given, since this is the business's own week: submitting checks for malformed
  // times but compares with no other week.
  const form = useWeekForm({
    rows,
    mutation: changeBusinessWeekMutation(useBusinessId()),
    success: t('saveSuccess'),
    failure: t('saveFailed'),
  })
  // True only if the service returned a row for each weekday. With six rows the week counts as
  // new, and the bar lets it be saved without an edit, so that the missing day can be stored too.
  const isWhole = WEEKDAYS.every((weekday) => rows.some(({ dayOfWeek }) => dayOfWeek === weekday))
  return (
    <>
      <PageContent className="gap-3">
        {!canEdit && <InlineNotice variant="warning" icon={<Clock />} message={t('readOnly')} />}
        <Section flush>
          <FormSection tourAnchor={TOUR_ANCHORS.scheduleHours} title={t('blockTitle')} subtitle={t('subtitleTeam')}>
            <WorkingHoursGrid form={form} readOnly={!canEdit} />
          </FormSection>
        </Section>
      </PageContent>
      {canEdit && <WeekActionBar form={form} label={t('save')} isNew={!isWhole} />}
    </>
  )
}
