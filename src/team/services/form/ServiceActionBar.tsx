import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { useServicesReturnPath } from './use-service-save'

interface ServiceActionBarProps {
  submitLabel: string
  save: { isPending: boolean; isRunning: boolean }
  disabled?: boolean
}

export function ServiceActionBar({ submitLabel, save, disabled }: ServiceActionBarProps) {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  const returnPath = useServicesReturnPath()
  return (
    <StickyActionBar>
      <Button
        type="button"
        variant="outline"
        className="flex-1"
        disabled={save.isRunning}
        onClick={() => navigate(returnPath, { replace: true })}
      >
        {t('create.buttons.cancel')}
      </Button>
      <Button type="submit" className="flex-1" loading={save.isPending} disabled={disabled}>
        {submitLabel}
      </Button>
    </StickyActionBar>
  )
}
