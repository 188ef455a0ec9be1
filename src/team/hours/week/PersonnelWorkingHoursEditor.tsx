import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { Switch } from '@/ui/fields/Switch'
import { ActionListItem } from '@/ui/lists/ActionList'
import { useWeekForm } from './use-week-form'
import { WorkingHoursGrid, WorkingHoursReadOnlyGrid } from './WorkingHoursGrid'
import { changePersonnelWeekMutation } from './week.mutations'

interface PersonnelWeekOptions {
  personnelId: string
  businessRows: WorkingHoursRow[]
  memberRows: WorkingHoursRow[]
  success: string
  failure: string
}

/** A member without a week of her own follows the business's, and starts from it. */
export function usePersonnelWeek({ personnelId, businessRows, memberRows, ...toasts }: PersonnelWeekOptions) {
  const mutation = changePersonnelWeekMutation(useBusinessId(), personnelId)
  const inherits = memberRows.length === 0
  const rows = inherits ? businessRows : memberRows
  const form = useWeekForm({ rows, within: businessRows, mutation, ...toasts })
  return { rows, inherits, form }
}

interface PersonnelWorkingHoursEditorProps {
  week: ReturnType<typeof usePersonnelWeek>
  /** `personal` speaks to the member herself. */
  variant: 'personal' | 'staff'
  readOnly: boolean
}

/** The content of a card; the page brings the card and the save button. */
export function PersonnelWorkingHoursEditor({ week, variant, readOnly }: PersonnelWorkingHoursEditorProps) {
  const { t } = useTranslation('personnel')
  const texts = variant === 'personal' ? 'workingHours.personal' : 'workingHours'
  const [wantsOwnHours, setWantsOwnHours] = useState(false)
  const hint = t(`${texts}.inheritsLocationHint`)

  // Opened again, the page may hold her first own hours, which still wait for the connection.
  if (week.inherits && !wantsOwnHours && !week.form.isChanged) {
    const switchTitle = t(`${texts}.setPersonalHours`)
    return (
      <div className="flex flex-col gap-4">
        <p className="text-body-2 text-ink-2">{t(`${texts}.followingLocationSchedule`)}</p>
        <WorkingHoursReadOnlyGrid rows={week.rows} />
        {!readOnly && (
          <ActionListItem
            grouped
            className="border-hairline border-t px-0 pt-3 pb-0"
            title={switchTitle}
            subtitle={hint}
            subtitleClassName="line-clamp-none"
            badge={<Switch aria-label={switchTitle} checked={false} onCheckedChange={setWantsOwnHours} />}
          />
        )}
      </div>
    )
  }
  return (
    <div className="flex flex-col gap-4">
      {week.inherits && <p className="text-caption text-ink-3">{hint}</p>}
      {readOnly ? <WorkingHoursReadOnlyGrid rows={week.rows} /> : <WorkingHoursGrid form={week.form} />}
    </div>
  )
}
