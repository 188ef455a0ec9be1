/*
 * Edits the salon's card, its holder and the default deposit as one group that saves itself. Text
 * that is being typed lives in local state, and its parsed value goes to the settings group with
 * each keystroke. Leaving a field decides whether its fault is shown, drops the typed text if it
 * is valid, and asks the group to save. The group sends changes only when all three fields pass,
 * because they are written together.
 */
import { type ChangeEvent, type FocusEvent, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { Section } from '@/ui/Section'
import type { CardSettings } from '../data/calls'
import type { FinanceSettings } from '../data/records'
import { FinanceFailureAlert } from '../kit/FinanceNotices'
import { changeCardMutation } from './settings.mutations'
import { type CardTexts, findCardFaults, readCardTexts, toCardSettings, toCardTexts } from './settings-values'
import { useSettingsGroup } from './use-settings-group'

const FIELDS = ['cardNumber', 'accountHolderName', 'defaultDepositBaseRials'] as const

const isComplete = (card: CardSettings) => !Object.values(findCardFaults(card)).includes(true)

export function CardSection({ settings }: { settings: FinanceSettings | null }) {
  const { t } = useTranslation(['finance', 'common'])
  const card = useSettingsGroup({
    stored: toCardSettings(settings),
    mutation: changeCardMutation(useBusinessId()),
    // One refused field empties the whole change: a new card number beside a blank holder sends
    // neither.
    pickValid: (changes, values) => (isComplete(values) ? changes : {}),
  })
  // Only the fields that are being typed in, or are refused. All others follow the stored card.
  const [typed, setTyped] = useState<Partial<CardTexts>>({})
  const [left, setLeft] = useState<ReadonlySet<keyof CardSettings>>(new Set())
  const group = useRef<HTMLDivElement>(null)
  // The typed texts come last and win, so a half-written number is not reformatted while someone
  // is still at it.
  const texts = { ...toCardTexts(card.values), ...typed }
  const faults = findCardFaults(readCardTexts(texts))

  function followStored(name: keyof CardSettings) {
    // Without its entry in typed, the field shows the group's value again, in its formatted form.
    const { [name]: _, ...others } = typed
    setTyped(others)
  }

  // An empty card has faults from the first render on, but a field turns red only after it has
  // been left.
  const isMarked = (name: keyof CardSettings) => left.has(name) && faults[name]
  const bind = (name: keyof CardSettings) => ({
    value: texts[name],
    error: isMarked(name),
    autoComplete: 'off',
    onChange: ({ target }: ChangeEvent<HTMLInputElement>) => {
      setTyped({ ...typed, [name]: target.value })
      // Only the field that changed is passed on, already parsed: a deposit typed as 2000 toman
      // arrives as 20000 rials.
      card.type({ [name]: readCardTexts({ ...texts, [name]: target.value })[name] })
    },
    // relatedTarget is null when focus goes nowhere, and contains(null) is false, so that counts
    // as leaving the whole card.
    onBlur: ({ relatedTarget }: FocusEvent) => {
      // Whoever leaves the whole card is also told of the fields that she never entered.
      setLeft(new Set(group.current?.contains(relatedTarget) ? [...left, name] : FIELDS))
      // A refused text stays in typed, so that it can be corrected where it stands.
      if (!faults[name]) followStored(name)
      card.save()
    },
  })

  return (
    <Section title={t('settings.card')}>
      <div ref={group} className="flex flex-col gap-4">
        <Field
          required
          label={t('settings.card')}
          error={isMarked('cardNumber')}
          caption={t(isMarked('cardNumber') ? 'settings.invalidCard' : 'settings.cardHint')}
        >
          <Input {...bind('cardNumber')} placeholder="۶۰۳۷ ۹۹۰۰ ۰۰۰۰ ۱۲۳۴" dir="ltr" inputMode="numeric" />
        </Field>
        <Field
          required
          label={t('settings.holder')}
          error={isMarked('accountHolderName')}
          caption={isMarked('accountHolderName') && t('desk.required')}
        >
          <Input {...bind('accountHolderName')} placeholder={t('examples.holder')} />
        </Field>
        <Field
          required
          label={t('settings.deposit')}
          error={isMarked('defaultDepositBaseRials')}
          caption={isMarked('defaultDepositBaseRials') && t('settings.invalidDeposit')}
        >
          <Input
            {...bind('defaultDepositBaseRials')}
            currency
            placeholder={t('desk.amountExample')}
            postfix={t('common:units.toman')}
          />
        </Field>
        <FinanceFailureAlert failure={card.failure} />
      </div>
    </Section>
  )
}
