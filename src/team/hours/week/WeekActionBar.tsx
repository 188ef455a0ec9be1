import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import type { WeekForm } from './use-week-form'

interface WeekSaveProps {
  form: WeekForm
  label: string
}

export function WeekSaveButton({ form, label }: WeekSaveProps) {
  return (
    <Button type="submit" form={form.id} className="min-w-fit flex-1" disabled={!form.isDirty} loading={form.isSaving}>
      {label}
    </Button>
  )
}

/** The foot of the two settings pages. */
export function WeekActionBar({ form, label }: WeekSaveProps) {
  const { t } = useTranslation('common')
  const navigate = useNavigate()
  return (
    <StickyActionBar tourAnchor={TOUR_ANCHORS.scheduleSave}>
      <Button
        type="button"
        variant="outline"
        className="flex-1"
        disabled={form.isRunning}
        onClick={() => navigate(SETTINGS_PATHS.root, { replace: true })}
      >
        {t('actions.cancel')}
      </Button>
      <WeekSaveButton form={form} label={label} />
    </StickyActionBar>
  )
}
