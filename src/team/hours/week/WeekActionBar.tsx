import { useTranslation } from 'react-i18next'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import type { WeekForm } from './use-week-form'

interface WeekSaveProps {
  form: WeekForm
  label: string
}

export function WeekSaveButton({ form, label }: WeekSaveProps) {
  return (
    <Button
      type="submit"
      form={form.id}
      className="min-w-fit flex-1"
      disabled={!form.isChanged}
      loading={form.save.isPending}
    >
      {label}
    </Button>
  )
}

/** The foot of the two settings pages. */
export function WeekActionBar({ form, label }: WeekSaveProps) {
  const { t } = useTranslation('common')
  return (
    <StickyActionBar tourAnchor={TOUR_ANCHORS.scheduleSave}>
      <GiveUpButton to={SETTINGS_PATHS.root} write={form.save}>
        {t('actions.cancel')}
      </GiveUpButton>
      <WeekSaveButton form={form} label={label} />
    </StickyActionBar>
  )
}
