/*
 * Binds a password input to one form field, with a button that shows or hides the text and, on
 * request, a checklist of rules. The checklist reads the same bound value as the input, so it
 * follows each change. The button goes in as the input's `appendIcon`, the one trailing adornment
 * that `Input` lets take presses. The checklist can also stand alone, given any password string.
 */
import { Circle, CircleCheck, Eye, EyeOff } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { FieldValues } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { getPasswordRequirementState, PASSWORD_REQUIREMENT_KEYS } from '@/shared/password-rules'
import { Field } from './Field'
import { Input } from './Input'
import { type BoundFieldProps, useFieldBinding } from './use-field-binding'

export interface PasswordFieldProps<Values extends FieldValues, Output> extends BoundFieldProps<Values, Output> {
  placeholder?: string
  hint?: ReactNode
  /** Lists below the field what the password still lacks, while it is typed. */
  showRequirements?: boolean
  /**
   * Falls back to 'current-password', which invites the browser to fill in a saved one; a form
   * that sets a new password needs to pass 'new-password'.
   */
  autoComplete?: string
  disabled?: boolean
  autoFocus?: boolean
}

export function PasswordField<Values extends FieldValues, Output = Values>({
  control,
  name,
  label,
  hint,
  showRequirements = false,
  autoComplete = 'current-password',
  disabled,
  ...rest
}: PasswordFieldProps<Values, Output>) {
  const { t } = useTranslation('auth')
  // The checklist takes the hint's place: with `showRequirements` on, a given `hint` is not shown.
  const { frame, input } = useFieldBinding({ control, name, label, hint: showRequirements ? undefined : hint })
  // Kept here and not in the form, so the password is hidden again whenever the field is mounted
  // anew.
  const [shown, setShown] = useState(false)
  const Icon = shown ? EyeOff : Eye
  // Without `type="button"` a press would submit the form around it. It shares the input's
  // `disabled`, which is therefore taken out of `rest` and passed to both.
  const toggle = (
    <button
      type="button"
      disabled={disabled}
      aria-label={shown ? t('profile.hidePassword') : t('profile.showPassword')}
      // The field keeps the focus and its caret, and the phone its keyboard.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => setShown(!shown)}
      className="flex size-11 items-center justify-center rounded-small focus-ring"
    >
      <Icon aria-hidden />
    </button>
  )
  return (
    <div className="flex w-full flex-col gap-3">
      <Field {...frame}>
        <Input
          {...rest}
          {...input}
          dir="ltr"
          type={shown ? 'text' : 'password'}
          autoComplete={autoComplete}
          autoCapitalize="none"
          spellCheck={false}
          disabled={disabled}
          appendIcon={toggle}
          inputClassName="font-latin placeholder:font-sans"
        />
      </Field>
      {showRequirements && <PasswordRequirements password={input.value} />}
    </div>
  )
}

export interface PasswordRequirementsProps {
  password: string
  className?: string
}

export function PasswordRequirements({ password, className }: PasswordRequirementsProps) {
  const { t } = useTranslation('auth')
  // Worked out anew on each render from the password alone, so there is no state to keep in step.
  const state = getPasswordRequirementState(password)
  return (
    <ul
      data-slot="password-requirements"
      aria-live="polite"
      className={joinClassNames('flex flex-col gap-1 text-caption', className)}
    >
      {PASSWORD_REQUIREMENT_KEYS.map((key) => {
        // One flag decides the icon, its colour, the text colour and `data-met`. A new key also
        // needs its text under `passwordRequirements` in the 'auth' translations.
        const Icon = state[key] ? CircleCheck : Circle
        return (
          <li
            key={key}
            data-met={state[key]}
            className={joinClassNames('flex items-center gap-2', state[key] ? 'text-ink-2' : 'text-ink-3')}
          >
            <Icon
              aria-hidden
              strokeWidth={1.75}
              className={joinClassNames('size-4 shrink-0', state[key] ? 'text-accent' : 'text-icon-faint')}
            />
            {t(`passwordRequirements.${key}`)}
          </li>
        )
      })}
    </ul>
  )
}
