/*
 * Shows one row of rating figures for each member of staff and, when a row is pressed, a drawer
 * with the reviews behind it. The query asks for the current business grouped by staff; its rows
 * go through PerformanceRow, which works out a name and whether the row can be pressed. A press
 * hands a RatedMember to `chosen`, and the drawer is mounted from that subject. Without
 * FEEDBACK_VIEW the denied page is rendered instead and no figures are asked for.
 */
import { ChevronLeft } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { FeedbackGroupBy } from '@/shared/lib/api/openapi/enumerations'
import type { FeedbackPerformanceRow } from '@/shared/lib/api/openapi/records/feedback'
import { Loaded } from '@/shell/page/Loaded'
import { Avatar } from '@/ui/Avatar'
import { getInitials } from '@/ui/avatar-choice'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PermissionDeniedPage } from '@/ui/screens/PermissionDeniedPage'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useFeedbackPerformanceQuery } from '../data/feedback.query'
import { FactLine } from './FactLine'
import { FeedbackStaffReviewsSheet, type RatedMember } from './FeedbackStaffReviewsSheet'
import { displayStaffName, listPerformanceFacts } from './figures'

/** With whom the customers are content: one line of figures for each member, and her reviews behind it. */
export function FeedbackPerformancePage() {
  // The check sits in its own component because hooks cannot be called conditionally:
  // StaffPerformance, and with it the query, mounts only once the permission is there.
  return useHasPermission(PERMISSIONS.FEEDBACK_VIEW) ? <StaffPerformance /> : <PermissionDeniedPage />
}

function StaffPerformance() {
  const { t } = useTranslation('feedback')
  const performance = useFeedbackPerformanceQuery(useBusinessId(), FeedbackGroupBy.Staff)
  // Subject and open flag are separate: the sheet is rendered as soon as there is a subject, and
  // `isOpen` alone tells it whether to show.
  const chosen = useSheetSubject<RatedMember>()
  return (
    <Container>
      <SettingsPageBody description={t('performance.description')}>
        <Section flush>
          <Loaded query={performance} placeholder={<ListSkeleton leading="avatar" />}>
            {(rows) =>
              rows.length === 0 ? (
                <EmptyStatePanel title={t('performance.empty')} />
              ) : (
                <ActionList
                  showDividers
                  items={rows}
                  getKey={(row, index) => row.locationId ?? row.personnelId ?? index}
                  renderItem={(row) => <PerformanceRow row={row} onChoose={chosen.show} />}
                />
              )
            }
          </Loaded>
        </Section>
      </SettingsPageBody>
      {chosen.subject && (
        <FeedbackStaffReviewsSheet open={chosen.isOpen} onOpenChange={chosen.setIsOpen} member={chosen.subject} />
      )}
    </Container>
  )
}

function PerformanceRow({ row, onChoose }: { row: FeedbackPerformanceRow; onChoose: (member: RatedMember) => void }) {
  const { t } = useTranslation('feedback')
  const { locationId, personnelId } = row
  // A row with a `locationId` is named as a branch, any other as a member. `||` rather than `??`
  // lets a name of spaces, which trims to an empty string, fall back to the unknown text as well.
  const name = locationId
    ? row.locationName?.trim() || t('performance.unknownBranch')
    : displayStaffName(row.staffName, t('performance.unknownStaff'))
  // Reviews are fetched by `personnelId`, so a branch row or a member without an id gets no
  // handler, and with it no chevron. The name passed on is the one already shown, fallback
  // included, so the drawer's title matches the row.
  const onClick = !locationId && personnelId ? () => onChoose({ personnelId, name }) : undefined
  return (
    <ActionListItem
      grouped
      title={name}
      subtitle={<FactLine facts={listPerformanceFacts(row)} />}
      subtitleClassName="line-clamp-none"
      leadingVisual="media"
      leadingIcon={<Avatar aria-hidden fallback={getInitials(name)} />}
      trailingIcon={onClick && <ChevronLeft aria-hidden />}
      onClick={onClick}
    />
  )
}
