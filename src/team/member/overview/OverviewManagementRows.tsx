/*
 * Lists the ways from the overview to the member's services, schedule and access, with a short
 * preview of the state behind some of them. All rows are described first as plain data, then
 * filtered by the viewer's rights and drawn by one renderer. The access preview depends on a
 * separate query and fills in once that has loaded.
 */
import { CalendarClock, ChevronLeft, Lock, Scissors, ShieldCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useMemberPermissions } from '@/session/salon/personnel.query'
import { getAssignedServiceIds } from '@/session/salon/personnel-names'
import { formatNumber } from '@/shared/digits'
import { i18n } from '@/texts'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { type AccessSummary, summarizePermissionAccess } from '../access/permission-presets'
import { usePersonnelDetail } from '../PersonnelDetailContext'
import { personnelAccessPath, personnelAssignmentsPath, personnelSchedulePath } from '../personnel-detail-paths'

/**
 * Lives outside the component, so it translates through the i18n instance instead of the hook.
 * Each kind of summary returns its own text.
 */
function describeAccess(summary: AccessSummary): string {
  switch (summary.kind) {
    case 'empty':
      return i18n.t('personnel:detail.overview.accessPreviewEmpty')
    case 'custom':
      return i18n.t('personnel:detail.overview.accessPreviewCustom', { count: formatNumber(summary.count) })
    case 'preset':
      return i18n.t(`personnel:detail.accessTab.presets.${summary.presetId}.title`)
  }
}

export function OverviewManagementRows() {
  const { t } = useTranslation('personnel')
  const navigate = useNavigate()
  // The remaining context values are gathered as rights, of which three are read below.
  const { businessId, personnelId, personnel, canUpdatePersonnel, ...rights } = usePersonnelDetail()
  // A viewer who can't read permission codes doesn't trigger the request; codes then has no data
  // from it and the preview may stay blank.
  const { data: codes } = useMemberPermissions(businessId, personnel.member?.id, {
    enabled: rights.canReadPermissionKeys,
  })
  const serviceCount = getAssignedServiceIds(personnel).length
  // The access row is hidden only if three things meet: the viewer can't update the member, no
  // codes are known and the member is the owner. Its preview waits for codes, but an empty array
  // is truthy and still gets described. A lock marks the row for viewers who can't update.
  const rows = [
    {
      isShown: canUpdatePersonnel,
      path: personnelAssignmentsPath(personnelId),
      leadingIcon: <Scissors aria-hidden />,
      title: t('detail.overview.assignmentsRow'),
      subtitle:
        serviceCount > 0
          ? t('detail.overview.assignmentsPreview', { count: formatNumber(serviceCount) })
          : t('detail.overview.assignmentsPreviewEmpty'),
    },
    {
      isShown: true,
      path: personnelSchedulePath(personnelId),
      leadingIcon: <CalendarClock aria-hidden />,
      title: t('detail.tabs.workingTimes'),
      subtitle: t('detail.overview.schedulePreview'),
    },
    {
      isShown: canUpdatePersonnel || Boolean(codes?.length) || !rights.isTargetBusinessOwner,
      path: personnelAccessPath(personnelId),
      leadingIcon: <ShieldCheck aria-hidden />,
      title: t('detail.tabs.access'),
      subtitle: codes && describeAccess(summarizePermissionAccess(codes, rights.grantablePermissionKeys)),
      badge: !canUpdatePersonnel && <Lock aria-hidden className="size-4 text-ink-3" strokeWidth={1.75} />,
    },
  ]
  // Both isShown and path are taken out before the spread, so the list item receives only props
  // meant for display. The path doubles as the key, being different for each row.
  return (
    <LabeledGroup label={t('detail.overview.managementTitle')}>
      <Section flush>
        <ActionList
          showDividers
          items={rows.filter(({ isShown }) => isShown)}
          getKey={({ path }) => path}
          renderItem={({ isShown, path, ...row }) => (
            <ActionListItem
              grouped
              {...row}
              trailingIcon={<ChevronLeft aria-hidden />}
              onClick={() => navigate(path)}
            />
          )}
        />
      </Section>
    </LabeledGroup>
  )
}
