/*
 * Shows the identifier used for the sign-in, with a button to change it if the caller passes a
 * handler.
 */
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'

/**
 * Without onChangePhone there is no button, and the label and the disabled flag then have no
 * effect.
 */
interface IdentifierSummaryProps {
  identifier: string
  onChangePhone?: () => void
  changePhoneLabel?: string
  changePhoneDisabled?: boolean
}

/** Whose sign-in this is. */
export function IdentifierSummary({
  identifier,
  onChangePhone,
  changePhoneLabel,
  changePhoneDisabled,
}: IdentifierSummaryProps) {
  const { t } = useTranslation('auth')
  // The digits turn Persian for display only. In a left-to-right paragraph text-end means the
  // right edge, so the number keeps its order and still lines up with right-to-left text.
  return (
    <div className="flex flex-wrap items-center justify-between gap-x-3 rounded-control bg-sunken px-4 py-2.5">
      <div className="min-w-0">
        <p className="text-caption text-ink-3">{t('entry.identifierSummary')}</p>
        <p dir="ltr" className="text-end font-semibold text-body-1 text-ink wrap-anywhere">
          {toPersianDigits(identifier)}
        </p>
      </div>
      {onChangePhone && (
        <Button
          type="button"
          variant="ghost"
          size="sm"
          disabled={changePhoneDisabled}
          onClick={onChangePhone}
          className="-me-3 h-11"
        >
          {changePhoneLabel ?? t('password.changePhone')}
        </Button>
      )}
    </div>
  )
}
