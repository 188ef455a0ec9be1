import { Circle, CircleCheck, User } from 'lucide-react'
import { useController, useFormContext, useFormState } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { type Read, whenOff } from '@/session/read-state'
import type { PersonnelPage } from '@/session/salon/personnel.query'
import { useBusinessPersonnelListQuery } from '@/session/salon/personnel-list.query'
import { findOwnerUserId, getPersonnelInitials, isBusinessOwnerPersonnel } from '@/session/salon/personnel-names'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { joinClassNames } from '@/shared/class-names'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import { Loaded } from '@/shell/page/Loaded'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Avatar } from '@/ui/Avatar'
import { FormSection } from '@/ui/fields/FormSection'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Skeleton } from '@/ui/Skeleton'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { QUIET } from '../data/service.query'
import type { StaffSelection } from '../data/staff-assignments'

const NO_TEAM: PersonnelPage = { items: [] }

/** The members that a form offers: none to whoever may not see the team. */
export function useServiceTeam(refetchOnMount: true | 'always' = true) {
  const query = useBusinessPersonnelListQuery(useBusinessId(), { meta: QUIET, refetchOnMount })
  return { team: whenOff(query, NO_TEAM), isReading: query.isFetching }
}

interface ServiceStaffSectionProps {
  team: Read<PersonnelPage>
  /** Closed at first: a new service is mostly everybody's. */
  collapsible?: boolean
}

export function ServiceStaffSection({ team, collapsible }: ServiceStaffSectionProps) {
  const { t } = useTranslation('services')
  const problem = useFormState<StaffSelection>({ name: 'assignedStaffIds' }).errors.assignedStaffIds?.message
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
  const count = personnel.filter(({ id }) => chosen.value.includes(id)).length

  function changeMode(next: StaffSelection['staffMode']) {
    mode.onChange(next)
    chosen.onChange(next === 'all' ? [] : personnel.slice(0, 1).map(({ id }) => id))
  }

  const toggle = (id: string) =>
    chosen.onChange(chosen.value.includes(id) ? chosen.value.filter((other) => other !== id) : [...chosen.value, id])

  return (
    <div className="flex flex-col gap-2">
      <Tabs value={mode.value} onValueChange={changeMode}>
        <TabsList aria-label={t('staff.who')} className="*:flex-1">
          <TabsTrigger value="all">{t('staff.modeAll')}</TabsTrigger>
          <TabsTrigger value="specific">{t('staff.modeSpecific')}</TabsTrigger>
        </TabsList>
      </Tabs>
      <p className="text-caption text-ink-3">
        {mode.value === 'all'
          ? t('staff.allNote', { count: personnel.length })
          : t(count > 0 ? 'staff.selectedCount' : 'staff.selectedNone', { count })}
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

interface StaffRowsProps {
  personnel: BusinessPersonnel[]
  chosenIds: string[]
  onToggle: (id: string) => void
}

function StaffRows({ personnel, chosenIds, onToggle }: StaffRowsProps) {
  const { t } = useTranslation('personnel')
  const ownerId = findOwnerUserId(personnel)
  return (
    <ActionList
      size="sm"
      showDividers
      items={personnel}
      getKey={({ id }) => id}
      renderItem={(record) => {
        const { name, phone, email } = record.member ?? {}
        const title = name?.trim() || phone || email || t('roles.staff')
        const role = isBusinessOwnerPersonnel(record, ownerId) && t('roles.owner')
        const isChosen = chosenIds.includes(record.id)
        return (
          <ActionListItem
            grouped
            title={title}
            subtitle={[role, phone !== title && phone].filter(Boolean).join(' • ')}
            pressed={isChosen}
            leadingVisual="media"
            leadingIcon={
              <Avatar
                aria-hidden
                size="sm"
                fallback={name?.trim() ? getPersonnelInitials(record) : <User className="size-4" />}
              />
            }
            trailingIcon={isChosen ? <CircleCheck aria-hidden className="text-accent" /> : <Circle aria-hidden />}
            onClick={() => onToggle(record.id)}
          />
        )
      }}
    />
  )
}
