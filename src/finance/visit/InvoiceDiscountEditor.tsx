import { RefreshCw } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ChoiceButton } from '@/ui/ChoiceButton'
import { FormSection } from '@/ui/fields/FormSection'
import { DigitsField } from '../kit/DigitsField'
import { type DiscountMode, parseDiscount } from './panel-rules'
import type { InvoiceWrites } from './use-invoice-writes'

const MODES = {
  amount: { label: 'invoice.discountAmount', fault: 'desk.invalidAmount' },
  percent: { label: 'invoice.discountPercent', fault: 'invoice.invalidPercent' },
} as const

/** What changes the amount of an invoice that is not closed: a discount, or the visit's services as they are now. */
export function InvoiceDiscountEditor({ writes, disabled }: { writes: InvoiceWrites; disabled: boolean }) {
  const { t } = useTranslation('finance')
  const { discount, refresh } = writes
  const [mode, setMode] = useState<DiscountMode>('amount')
  const [text, setText] = useState('')
  const [isRefused, setIsRefused] = useState(false)
  const body = parseDiscount(mode, text)
  const save = (event: FormEvent) => {
    event.preventDefault()
    setIsRefused(!body)
    if (body) void discount.send(body)
  }
  const modes = (['amount', 'percent'] as const).map((one) => (
    <ChoiceButton key={one} type="button" isChosen={one === mode} onClick={() => setMode(one)}>
      {t(MODES[one].label)}
    </ChoiceButton>
  ))
  return (
    <FormSection title={t('invoice.discountTitle')} action={modes} className="gap-3">
      <form noValidate onSubmit={save} className="flex flex-col gap-3">
        <DigitsField
          label={t('invoice.discount')}
          postfix={mode === 'amount' ? t('unit') : '٪'}
          hint={t('invoice.discountHint')}
          error={isRefused && !body && t(MODES[mode].fault)}
          value={text}
          onChange={setText}
        />
        <Button type="submit" variant="outline" disabled={disabled} loading={discount.isPending}>
          {t('invoice.saveDiscount')}
        </Button>
      </form>
      <Button variant="ghost" disabled={disabled} loading={refresh.isPending} onClick={() => void refresh.send()}>
        <RefreshCw aria-hidden />
        {t('invoice.refresh')}
      </Button>
    </FormSection>
  )
}
