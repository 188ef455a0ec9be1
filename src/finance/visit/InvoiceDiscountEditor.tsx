import { RefreshCw } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ChoiceButton } from '@/ui/ChoiceButton'
import { FormSection } from '@/ui/fields/FormSection'
import { formatMoney } from '../data/money'
import type { SalonVisitInvoice } from '../data/records'
import { DigitsField } from '../kit/DigitsField'
import { FinanceDone } from '../kit/FinanceNotices'
import { type DiscountMode, parseDiscount } from './panel-rules'
import type { InvoiceWrites } from './use-invoice-writes'

const MODES = {
  amount: { label: 'invoice.discountAmount', example: 'desk.amountExample', fault: 'desk.invalidAmount' },
  percent: { label: 'invoice.discountPercent', example: 'examples.percent', fault: 'invoice.invalidPercent' },
} as const

interface InvoiceDiscountEditorProps {
  writes: InvoiceWrites
  invoice: SalonVisitInvoice
  disabled: boolean
}

/** What changes the amount of an invoice that is not closed: a discount, or the visit's services as they are now. */
export function InvoiceDiscountEditor({ writes, invoice, disabled }: InvoiceDiscountEditorProps) {
  const { t } = useTranslation('finance')
  const { discount, refresh } = writes
  const [mode, setMode] = useState<DiscountMode>('amount')
  const [text, setText] = useState('')
  const [isRefused, setIsRefused] = useState(false)
  const body = parseDiscount(mode, text)
  const hasChanged = [discount, refresh].some((write) => write.isSuccess)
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
          currency={mode === 'amount'}
          placeholder={t(MODES[mode].example)}
          error={isRefused && !body && t(MODES[mode].fault)}
          value={text}
          onChange={setText}
        />
        <Button type="submit" variant="outline" disabled={disabled} loading={discount.isPending}>
          {t('invoice.saveDiscount')}
        </Button>
      </form>
      {/* On a phone the totals stand a screen further up. */}
      {hasChanged && <FinanceDone>{`${t('invoice.final')}: ${formatMoney(invoice.finalService?.rials)}`}</FinanceDone>}
      <Button
        variant="ghost"
        disabled={disabled}
        loading={refresh.isPending}
        onClick={() => void refresh.send(invoice.subtotal?.rials)}
      >
        <RefreshCw aria-hidden />
        {t('invoice.refresh')}
      </Button>
    </FormSection>
  )
}
