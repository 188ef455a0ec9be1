/*
 * Draws the cancel and save buttons of a form; saving has no handler here, so the surrounding
 * form's own submit does the work, and both buttons are disabled while it lasts.
 */
import { Check, LoaderCircle, X } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'

export function ProfileFormActions({ isSaving, onCancel }: { isSaving: boolean; onCancel: () => void }) {
  const { t } = useTranslation('profile')
  return (
    <div className="grid grid-cols-2 gap-2">
      <Button type="button" variant="outline" disabled={isSaving} onClick={onCancel}>
        <X aria-hidden />
        {t('cancel')}
      </Button>
      <Button type="submit" disabled={isSaving} aria-busy={isSaving}>
        {isSaving ? <LoaderCircle aria-hidden className="animate-spin" /> : <Check aria-hidden />}
        {t(isSaving ? 'saving' : 'save')}
      </Button>
    </div>
  )
}
