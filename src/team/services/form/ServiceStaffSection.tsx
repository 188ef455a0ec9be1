/*
 * Decides who may hand out services, loads the team for that, and renders the choice between
 * everybody and specific members. The rights gate both the query and the section, and the loaded
 * team comes back in as a prop from the form that uses it. The picker writes two form fields,
 * staffMode and assignedStaffIds, which have to change together: everybody goes with an empty
 * list, specific with at least one id. The rows hold no state of their own and report each press
 * upwards.
 */
import { User } from 'lucide-react'
import { useController, useFormContext, useFormState } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { type Read, whenOff } from '@/session/read-state'
import type { PersonnelPage } from '@/session/salon/personnel.query'
import { useBusinessPersonnelListQuery } from '@/session/salon/personnel-list.query'
import { findOwnerUserId, getPersonnelInitials, isBusinessOwnerPersonnel } from '@/session/salon/personnel-names'
import { useHasPermission, usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber, toPersianDigits } from '@/shared/digits'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { i18n } from '@/texts'
import { Avatar } from '@/ui/Avatar'
import { FormSection } from '@/ui/fields/FormSection'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Skeleton } from '@/ui/Skeleton'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { ChosenMark } from '../../member/ChosenMark'
import type { StaffSelection } from '../data/staff-assignments'

type StaffMode = StaffSelection['staffMode']

const NO_TEAM: PersonnelPage = { items: [] }

/** Either right will do. */
const ASSIGNMENT_RIGHTS = [PERMISSIONS.PERSONNEL_ASSIGN, PERMISSIONS.PERSONNEL_UPDATE]

/**
 * Needs the right to read the team as well as one of the assignment rights, since the choice is
 * made from the list of members.
 */
export function useMayAssignStaff(): boolean {
  const { hasPermission } = usePermissions()
  return hasPermission(PERMISSIONS.PERSONNEL_READ) && ASSIGNMENT_RIGHTS.some(hasPermission)
}

/** The members that a form offers: none to whoever may not see the team, or not hand out services. */
export function useServiceTeam() {
  // Without the rights the query stays disabled and sends no request. With them the team is
  // fetched on every mount, even if the cached list still counts as fresh, because the choice is
  // made by comparing with who holds the service now.
  const options = { enabled: useMayAssignStaff(), meta: QUIET, refetchOnMount: 'always' } as const
  return whenOff(useBusinessPersonnelListQuery(useBusinessId(), options), NO_TEAM)
}

interface ServiceStaffSectionProps {
  team: Read<PersonnelPage>
  /** Closed at first: a new service is mostly everybody's. */
  collapsible?: boolean
}

export function ServiceStaffSection({ team, collapsible }: ServiceStaffSectionProps) {
  const { t } = useTranslation('services')
  const seesTeam = useHasPermission(PERMISSIONS.PERSONNEL_READ)
  const mayAssign = useMayAssignStaff()
  // Subscribes to the error of this one field, so the section can show it in its heading while the
  // picker below is closed.
  const problem = useFormState<StaffSelection>({ name: 'assignedStaffIds' }).errors.assignedStaffIds?.message
  // Hidden from those who see the team but may not assign. Whoever can't see the team at all still
  // gets the section.
  if (seesTeam && !mayAssign) return null
  return (
    <FormSection
      title={t('staff.title')}
      subtitle={t('staff.whoSubtitle')}
      // A closed block must not hide why nothing is saved.
      summary={problem && <span className="text-danger">{problem}</span>}
      tourAnchor={TOUR_ANCHORS.serviceStaff}
      collapsible={collapsible}
      defaultOpen={false}
    >
      <Loaded query={team} size="compact" placeholder={<Skeleton className="h-11.5" />}>
        {({ items }) =>
          items.length > 0 ? (
            <ServiceStaffPicker personnel={items} />
          ) : (
            <p className="text-caption text-ink-3">{t('staff.emptyCatalog')}</p>
          )
        }
      </Loaded>
    </FormSection>
  )
}

function ServiceStaffPicker({ personnel }: { personnel: BusinessPersonnel[] }) {
  const { t } = useTranslation('services')
  const { control } = useFormContext<StaffSelection>()
  const { field: mode } = useController({ control, name: 'staffMode' })
  const { field: chosen, fieldState } = useController({ control, name: 'assignedStaffIds' })
  // Counts members in the list, not ids in the field: if two ids are chosen and one of them
  // belongs to nobody listed, the note says 1.
  const count = personnel.filter(({ id }) => chosen.value.includes(id)).length

  // Both fields are set in one go. Switching to specific picks the first listed member, so the
  // choice doesn't start out as an error. An earlier selection isn't restored: with two members
  // chosen, going to everybody and back leaves just the first of the list.
  function changeMode(next: StaffMode) {
    mode.onChange(next)
    chosen.onChange(next === 'all' ? [] : personnel.slice(0, 1).map(({ id }) => id))
  }

  // Passes a new array each time instead of changing the field's own value, which the form
  // compares with its defaults. The last member can be taken out too; the empty list is then
  // refused by validation, not here.
  const toggle = (id: string) =>
    chosen.onChange(chosen.value.includes(id) ? chosen.value.filter((other) => other !== id) : [...chosen.value, id])

  // The fieldset carries the field's ref and a tabIndex of -1, because a fieldset can't take focus
  // by itself and react-hook-form moves focus to the first invalid field after a failed submit.
  return (
    <div className="flex flex-col gap-2">
      <AssignmentModeToggle value={mode.value} onChange={changeMode} />
      <p className="text-caption text-ink-3">
        {mode.value === 'all'
          ? t('staff.allNote', { count: formatNumber(personnel.length) })
          : t(count > 0 ? 'staff.selectedCount' : 'staff.selectedNone', { count: formatNumber(count) })}
      </p>
      {mode.value === 'specific' && (
        <fieldset
          ref={chosen.ref}
          tabIndex={-1}
          aria-label={t('staff.selectStaff')}
          className={joinClassNames(
            'min-w-0 overflow-hidden rounded-control border outline-none',
            fieldState.invalid ? 'border-danger-solid' : 'border-line',
          )}
        >
          <StaffRows personnel={personnel} chosenIds={chosen.value} onToggle={toggle} />
        </fieldset>
      )}
      {fieldState.error && (
        <p role="alert" className="text-caption text-danger">
          {fieldState.error.message}
        </p>
      )}
    </div>
  )
}

function AssignmentModeToggle({ value, onChange }: { value: StaffMode; onChange: (mode: StaffMode) => void }) {
  const { t } = useTranslation('services')
  return (
    <Tabs value={value} onValueChange={onChange}>
      <TabsList aria-label={t('staff.who')} className="*:flex-1">
        <TabsTrigger value="all">{t('staff.modeAll')}</TabsTrigger>
        <TabsTrigger value="specific">{t('staff.modeSpecific')}</TabsTrigger>
      </TabsList>
    </Tabs>
  )
}

/**
 * Uses || rather than ??, so that a blank name or an empty phone falls through to the next choice
 * and a row is never left without a title.
 */
const getStaffRowTitle = ({ member }: BusinessPersonnel): string =>
  member?.name?.trim() || toPersianDigits(member?.phone ?? '') || member?.email || i18n.t('personnel:roles.staff')

function getStaffRowSubtitle(record: BusinessPersonnel, ownerId: string | undefined): string {
  const role = isBusinessOwnerPersonnel(record, ownerId) && i18n.t('personnel:roles.owner')
  // Converted in the same way as in the title, so the two can be compared. A member without a name
  // has the phone as title, and it isn't repeated below; the owner's role still is shown.
  const phone = toPersianDigits(record.member?.phone ?? '')
  return [role, phone !== getStaffRowTitle(record) && phone].filter(Boolean).join(' • ')
}

interface StaffRowsProps {
  personnel: BusinessPersonnel[]
  chosenIds: string[]
  onToggle: (id: string) => void
}

function StaffRows({ personnel, chosenIds, onToggle }: StaffRowsProps) {
  // The owner is looked up once from the whole list, and each row is then compared with that id.
  const ownerId = findOwnerUserId(personnel)
  return (
    <ActionList
      size="sm"
      showDividers
      items={personnel}
      getKey={({ id }) => id}
      renderItem={(record) => {
        // Drives both the pressed state, which assistive technology reads, and the visible mark,
        // so the two can't disagree.
        const isChosen = chosenIds.includes(record.id)
        return (
          <ActionListItem
            grouped
            title={getStaffRowTitle(record)}
            subtitle={getStaffRowSubtitle(record, ownerId)}
            pressed={isChosen}
            leadingVisual="media"
            leadingIcon={
              <Avatar
                aria-hidden
                size="sm"
                fallback={record.member?.name?.trim() ? getPersonnelInitials(record) : <User className="size-4" />}
              />
            }
            trailingIcon={<ChosenMark isChosen={isChosen} />}
            onClick={() => onToggle(record.id)}
          />
        )
      }}
    />
  )
}
