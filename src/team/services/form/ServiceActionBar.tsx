/*
 * Shows the cancel and submit buttons below a service form, both tied to the same pending write:
 * cancelling gets the write and the return path, and submitting shows as loading while it is
 * pending. The submit button has no click handler and relies on the form around it.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import type { PendingWrite } from '@/ui/press/pending-write'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { useServicesReturnPath } from './use-services-return-path'

interface ServiceActionBarProps {
  submitLabel: string
  save: PendingWrite
  disabled?: boolean
}

export function ServiceActionBar({ submitLabel, save, disabled }: ServiceActionBarProps) {
  const { t } = useTranslation('services')
  const returnPath = useServicesReturnPath()
  return (
    <StickyActionBar>
      <GiveUpButton to={returnPath} write={save}>
        {t('create.buttons.cancel')}
      </GiveUpButton>
      <Button type="submit" className="flex-1" loading={save.isPending} disabled={disabled}>
        {submitLabel}
      </Button>
    </StickyActionBar>
  )
}
