import { type ChangeEvent, type FocusEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { Section } from '@/ui/Section'
import { updateFinanceSettings } from '../books/calls'
import type { FinanceSettings } from '../books/records'
import { FinanceFailureAlert } from '../kit/FinanceNotices'
import { type CardField, type CardTexts, readCardTexts, toCardTexts } from './settings-values'
import { useCoalescedSave } from './use-coalesced-save'

const TYPING_PAUSE_MS = 600

const FIELDS: readonly CardField[] = ['card', 'holder', 'deposit']

export function CardSection({ settings }: { settings: FinanceSettings | null }) {
  const { t } = useTranslation(['finance', 'common'])
  const [texts, setTexts] = useState(toCardTexts(settings))
  const [left, setLeft] = useState<ReadonlySet<CardField>>(new Set())
  const { body, isRefused } = readCardTexts(texts)
  const { save, failure } = useCoalescedSave(updateFinanceSettings, body)
  const group = useRef<HTMLDivElement>(null)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  function saveNow(latest: CardTexts) {
    clearTimeout(timer.current)
    const valid = readCardTexts(latest).body
    if (valid) void save(valid)
  }

  const isMarked = (name: CardField) => left.has(name) && isRefused[name]
  const bind = (name: CardField) => ({
    value: texts[name],
    error: isMarked(name),
    autoComplete: 'off',
    onChange: ({ target }: ChangeEvent<HTMLInputElement>) => {
      const latest = { ...texts, [name]: target.value }
      setTexts(latest)
      clearTimeout(timer.current)
      timer.current = setTimeout(() => saveNow(latest), TYPING_PAUSE_MS)
    },
    onBlur: ({ relatedTarget }: FocusEvent) => {
      // Whoever leaves the whole card is also told of the fields that she never entered.
      setLeft(new Set(group.current?.contains(relatedTarget) ? [...left, name] : FIELDS))
      saveNow(texts)
    },
  })

  return (
    <Section title={t('settings.card')}>
      <div ref={group} className="flex flex-col gap-4">
        <Field
          label={t('settings.card')}
          error={isMarked('card')}
          caption={t(isMarked('card') ? 'settings.invalidCard' : 'settings.cardHint')}
        >
          <Input {...bind('card')} dir="ltr" inputMode="numeric" />
        </Field>
        <Field
          label={t('settings.holder')}
          error={isMarked('holder')}
          caption={isMarked('holder') && t('desk.required')}
        >
          <Input {...bind('holder')} />
        </Field>
        <Field
          label={t('settings.deposit')}
          error={isMarked('deposit')}
          caption={isMarked('deposit') && t('settings.invalidDeposit')}
        >
          <Input {...bind('deposit')} currency postfix={t('common:units.toman')} />
        </Field>
        <FinanceFailureAlert failure={failure} />
      </div>
    </Section>
  )
}
