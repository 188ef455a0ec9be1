import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ConfirmSheet } from './ConfirmSheet'
import { useSheetSubject } from './use-sheet-subject'

/**
 * For links on a form that lead to further work and back: whoever follows one with unsaved edits would find them gone.
 * `go` asks first then; `question` belongs on the page.
 */
export function useSideWay(hasUnsavedEdits: () => boolean) {
  const { t } = useTranslation('common', { keyPrefix: 'unsavedEdits' })
  const navigate = useNavigate()
  const { subject: path, isOpen, setIsOpen, show } = useSheetSubject<string>()
  return {
    go: (to: string) => (hasUnsavedEdits() ? show(to) : void navigate(to)),
    question: path && (
      <ConfirmSheet
        open={isOpen}
        onOpenChange={setIsOpen}
        title={t('title')}
        confirmLabel={t('leave')}
        cancelLabel={t('stay')}
        write={null}
        onConfirm={() => void navigate(path)}
      />
    ),
  }
}
