/*
 * Asks for a gift code in a form sheet and redeems it for the current business. The code has to
 * pass the schema before it is sent; when the write is done the sheet asks its parent to close it,
 * and describeGiftFailure words a failure. The parent owns `open` and keeps this component mounted
 * while the sheet is closed.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { TextField } from '@/ui/fields/TextField'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { useRedeemGiftMutation } from './wallet.mutations'
import { describeGiftFailure, giftCodeSchema } from './wallet-forms'

export function GiftCodeSheet({ open, onOpenChange }: { open: boolean; onOpenChange: (open: boolean) => void }) {
  const { t } = useTranslation('wallet')
  const redemption = useWrite(useRedeemGiftMutation(useBusinessId()), { open })
  const form = useForm({ resolver: zodResolver(giftCodeSchema), defaultValues: { code: '' } })
  // Since the form outlives the closing, it is reset here, whichever way the sheet was closed.
  // Otherwise the next opening would show the last code.
  useEffect(() => {
    if (!open) form.reset()
  }, [open, form])

  const submit = form.handleSubmit(
    ({ code }) =>
      void redemption.send(code, {
        onDone: () => onOpenChange(false),
        failure: describeGiftFailure,
      }),
  )
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t('gift.title')}
      description={t('gift.description')}
      write={redemption}
      onSubmit={submit}
      submitLabel={t('gift.submit')}
      busyLabel={t('gift.submitting')}
    >
      <TextField
        control={form.control}
        name="code"
        label={t('gift.codeLabel')}
        dir="ltr"
        inputClassName="font-latin"
        autoComplete="off"
      />
    </FormSheet>
  )
}
