import { useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import type { WeekForm } from './use-week-form'

interface WeekActionBarProps {
  form: WeekForm
  label: string
  /** The page that the week was opened from. */
  leadsTo?: string
  /** The service keeps no such week yet: what is shown can be saved as it is. */
  isNew?: boolean
}

/** The foot of every page with a week. */
export function WeekActionBar({ form, label, leadsTo = SETTINGS_PATHS.root, isNew = false }: WeekActionBarProps) {
  const { t } = useTranslation('common')
  useWatch({ control: form.control })
  const hasEdits = form.hasUnsavedEdits() || (isNew && !form.write.isPending)
  return (
    <StickyActionBar tourAnchor={TOUR_ANCHORS.scheduleSave}>
      <GiveUpButton to={leadsTo} write={form.write}>
        {t('actions.cancel')}
      </GiveUpButton>
      <Button
        type="submit"
        form={form.id}
        className="min-w-fit flex-1"
        disabled={!hasEdits}
        loading={form.write.isPending && !hasEdits}
      >
        {label}
      </Button>
    </StickyActionBar>
  )
}
