/*
 * Edits one line of a walk-in invoice: service, quantity, price and, where one is called for, a
 * reason for the price. The component keeps no state; each change goes to `onChange` as a new
 * draft, which comes back as `line`. `checkLine` judges the draft on each render, and its faults
 * serve both to mark fields and to decide whether the reason is shown.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { FormGrid, FormSection } from '@/ui/fields/FormSection'
import { Input } from '@/ui/fields/Input'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { AmountField } from '../kit/AmountField'
import { DigitsField } from '../kit/DigitsField'
import { checkLine, chooseService, MAX_REASON_LENGTH, type PricedService, type WalkInLineDraft } from './walk-in'

interface WalkInLineFieldsProps {
  line: WalkInLineDraft
  services: readonly PricedService[]
  /** Faults are told only after the first press of the button. */
  isAttempted: boolean
  disabled: boolean
  /**
   * Gets a new draft and leaves `line` unchanged. The form finds the one to replace by comparing
   * references, so `line` must be the very object that it handed down.
   */
  onChange: (line: WalkInLineDraft) => void
  /** Absent for the only line. */
  onRemove?: () => void
}

export function WalkInLineFields({ line, services, isAttempted, disabled, onChange, onRemove }: WalkInLineFieldsProps) {
  const { t } = useTranslation('finance')
  const { faults } = checkLine(line, services)
  // The reason field looks at `faults` directly, not at this gated copy, because the user has to
  // find the field before her first attempt. It also stays while it holds text, so a written
  // reason can't vanish from view.
  const shown = isAttempted ? faults : undefined
  const remove = onRemove && (
    <Button type="button" variant="ghost" size="xs" className="-me-3" disabled={disabled} onClick={onRemove}>
      {t('desk.removeLine')}
    </Button>
  )
  return (
    <FormSection required title={t('books.service')} action={remove}>
      <Field
        error={shown?.service}
        caption={services.length === 0 ? t('desk.noPricedServices') : shown?.service && t('desk.required')}
      >
        <SelectDrawer
          aria-label={t('books.service')}
          title={t('books.service')}
          placeholder={t('books.service')}
          options={services.map(({ id, name }) => ({ value: id, label: name }))}
          value={line.serviceId}
          disabled={disabled}
          onChange={(chosen) => {
            // `chooseService` takes the whole service, not its id; an id that isn't in the list
            // changes nothing.
            const service = services.find(({ id }) => id === chosen)
            if (service) onChange(chooseService(line, service))
          }}
        />
      </Field>
      <FormGrid recipe="form-1-2">
        <DigitsField
          required
          label={t('books.quantity')}
          value={line.quantity}
          error={shown?.quantity && t('desk.required')}
          disabled={disabled}
          onChange={(quantity) => onChange({ ...line, quantity })}
        />
        <AmountField
          required
          label={t('books.agreed')}
          value={line.price}
          error={shown?.price && t('desk.invalidAmount')}
          disabled={disabled}
          onChange={(price) => onChange({ ...line, price })}
        />
      </FormGrid>
      {(faults.reason || line.reason !== '') && (
        <Field
          required={faults.reason}
          label={t('books.priceReason')}
          error={shown?.reason}
          caption={shown?.reason && t('desk.required')}
        >
          <Input
            placeholder={t('examples.priceReason')}
            maxLength={MAX_REASON_LENGTH}
            autoComplete="off"
            value={line.reason}
            disabled={disabled}
            onChange={(event) => onChange({ ...line, reason: event.target.value })}
          />
        </Field>
      )}
    </FormSection>
  )
}
