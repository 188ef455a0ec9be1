import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Loaded } from '@/shell/page/Loaded'
import { Switch } from '@/ui/fields/Switch'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Skeleton } from '@/ui/Skeleton'
import type { PersonnelWeek } from './personnel-hours.query'
import type { WeekForm } from './use-week-form'
import { WorkingHoursGrid, WorkingHoursReadOnlyGrid } from './WorkingHoursGrid'

interface PersonnelWorkingHoursEditorProps {
  week: PersonnelWeek
  form: WeekForm
  /** `personal` speaks to the member herself. */
  variant: 'personal' | 'staff'
  readOnly: boolean
}

/** The content of a card; the page brings the card and, once the week is read, the save button. */
export function PersonnelWorkingHoursEditor({ week, form, variant, readOnly }: PersonnelWorkingHoursEditorProps) {
  const { t } = useTranslation(['personnel', 'schedule'])
  const texts = variant === 'personal' ? 'workingHours.personal' : 'workingHours'
  const [wantsOwnHours, setWantsOwnHours] = useState(false)
  const hint = t(`${texts}.inheritsLocationHint`)
  const switchTitle = t(`${texts}.setPersonalHours`)
  const following = <p className="text-body-2 text-ink-2">{t(`${texts}.followingLocationSchedule`)}</p>
  // Opened again, the page may hold her first own hours, which still wait for the connection.
  const isFollowing = week.inherits && !wantsOwnHours && !form.isChanged
  return (
    <Loaded
      query={week.read}
      size="compact"
      placeholder={<Skeleton className="h-61" />}
      failure={{ title: t('schedule:mySchedule.loadFailed'), description: null }}
      // This much can be said even to who may not read the business's hours.
      forbidden={week.inherits && !week.rows ? following : undefined}
    >
      {(rows) => (
        <div className="flex flex-col gap-4">
          {isFollowing ? following : week.inherits && <p className="text-caption text-ink-3">{hint}</p>}
          {isFollowing || readOnly ? <WorkingHoursReadOnlyGrid rows={rows} /> : <WorkingHoursGrid form={form} />}
          {isFollowing && !readOnly && (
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
      )}
    </Loaded>
  )
}
