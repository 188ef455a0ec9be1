/*
 * Renders the form for adding money to the wallet and drives the payment that follows. A submitted
 * amount passes the schema, goes out through the write, and the payment address that comes back is
 * handed to the gateway opener. The hook lays its own leaving flag over the write's state, so the
 * fields stay locked between the service's answer and the departure. A failed opening unlocks them
 * again, while a payment that runs above the app closes the sheet and moves on to the result page.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useQueryClient } from '@tanstack/react-query'
import { Info } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useForm, useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useWrite } from '@/session/writes/use-write'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { CurrencyAmountField } from '@/ui/fields/CurrencyAmountField'
import { InlineNotice } from '@/ui/InlineNotice'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { toast } from '@/ui/toasts/toast'
import { isPaidAboveApp, openPaymentUrl } from '../gateway/payment-redirect'
import { PAYMENT_RESULT_PATH } from '../gateway/payment-return-destination'
import { usePageRestored } from '../gateway/use-page-restored'
import { useWalletTopUpMutation } from './wallet.mutations'
import {
  describeTopUpFailure,
  isPlainDigits,
  proposeTopUpAmount,
  QUICK_TOP_UP_AMOUNTS,
  topUpSchema,
} from './wallet-forms'

interface WalletTopUpSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  defaultAmount?: number
  /** Where the payment's result leads on to. */
  returnTo?: string
}

/** Asks for the payment and stays busy until the gateway has taken the page's place. */
function useTopUp({ open, onOpenChange, returnTo = '/wallet' }: WalletTopUpSheetProps) {
  const businessId = useBusinessId()
  const cache = useQueryClient()
  const navigate = useNavigate()
  const { t } = useTranslation('wallet')
  const topUp = useWrite(useWalletTopUpMutation(businessId), { open })
  const [isLeaving, setIsLeaving] = useState(false)
  // Set during render, so React renders again at once and a closed sheet doesn't keep the busy
  // state for its next opening. The check of isLeaving prevents a loop, as the condition is false
  // after the reset.
  if (isLeaving && !open) setIsLeaving(false)
  usePageRestored(() => {
    // A restored page comes back with its old state, in which the flag is still set and the form
    // locked. The wallet may also have changed in the meantime, so its queries are marked stale.
    setIsLeaving(false)
    void invalidateWalletQueries(cache, businessId)
  })

  async function openGateway(paymentUrl: string): Promise<void> {
    // Set before the await: the address is still being opened when the request itself is over, and
    // a free button would let a second payment be asked for.
    setIsLeaving(true)
    if (!(await openPaymentUrl(paymentUrl))) {
      setIsLeaving(false)
      toast.error(t('topUp.errorGeneric'))
      return
    }
    // This return leaves the flag set on purpose, since the page is about to be replaced. In the
    // other case the app stays on screen, so the sheet has to be closed and the result page shown
    // from here.
    if (!isPaidAboveApp()) return
    onOpenChange(false)
    navigate(PAYMENT_RESULT_PATH)
  }

  return {
    write: { ...topUp, isPending: topUp.isPending || isLeaving, isRunning: topUp.isRunning || isLeaving },
    pay: (amount: number) =>
      void topUp.send({ amount, returnTo }, { onDone: openGateway, failure: describeTopUpFailure }),
  }
}

/** Charges the wallet through the gateway, which only the owner may do. */
export function WalletTopUpSheet(props: WalletTopUpSheetProps) {
  const { open, onOpenChange, defaultAmount } = props
  const { t } = useTranslation('wallet')
  // As long as businessMeta is absent the user counts as not the owner, which locks the form and
  // shows the hint.
  const isOwner = useWorkspace().businessMeta?.isOwner === true
  const { write, pay } = useTopUp(props)
  const isLocked = write.isPending || !isOwner

  // Text, because the field and the schema work on strings. Without a defaultAmount it is
  // "500000"; 1200000.6 becomes "1200001".
  const proposal = String(proposeTopUpAmount(defaultAmount))
  const form = useForm({ resolver: zodResolver(topUpSchema), defaultValues: { amount: proposal } })
  const typed = useWatch({ control: form.control, name: 'amount' })
  // The form takes its defaultValues once, at its first render, so an opening needs this reset to
  // drop what was typed earlier. A proposal that changes while the sheet is open also replaces the
  // input.
  useEffect(() => {
    if (open) form.reset({ amount: proposal })
  }, [open, proposal, form])

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t('topUp.title')}
      description={t('topUp.description')}
      preventOpenAutoFocus
      write={write}
      onSubmit={form.handleSubmit(({ amount }) => pay(amount))}
      submitLabel={t('topUp.continue')}
      busyLabel={t('topUp.submitting')}
      canSubmit={isOwner}
    >
      <div className="grid gap-3">
        {!isOwner && <InlineNotice icon={<Info />} message={t('topUp.memberHint')} />}
        <CurrencyAmountField control={form.control} name="amount" label={t('topUp.amountLabel')} disabled={isLocked} />
        <div className="grid grid-cols-3 gap-2">
          {QUICK_TOP_UP_AMOUNTS.map((amount) => {
            // Compared as text: "1000000" marks the middle button, "01000000" marks none, though
            // both convert to the same number.
            const isChosen = typed === String(amount)
            return (
              <Button
                key={amount}
                type="button"
                variant={isChosen ? 'default' : 'outline'}
                tinted
                aria-pressed={isChosen}
                disabled={isLocked}
                className={joinClassNames('px-0 text-body-2', isChosen && 'border border-accent')}
                onClick={() => form.setValue('amount', String(amount), { shouldValidate: true, shouldDirty: true })}
              >
                {formatNumber(amount)}
              </Button>
            )
          })}
        </div>
        <p className="text-caption text-ink-3 wrap-anywhere">
          {t('topUp.summary', { amount: formatNumber(isPlainDigits(typed) ? Number(typed) : 0) })}
        </p>
      </div>
    </FormSheet>
  )
}
