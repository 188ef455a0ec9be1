import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect, useId } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { Button } from '@/ui/Button'
import { TextField } from '@/ui/fields/TextField'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { toast } from '@/ui/toasts/toast'
import { useRedeemGiftMutation } from './wallet.mutations'
import { describeGiftFailure, giftCodeSchema } from './wallet-forms'

export function GiftCodeSheet({ open, onOpenChange }: { open: boolean; onOpenChange: (open: boolean) => void }) {
  const { t } = useTranslation('wallet')
  const formId = useId()
  const { send, isPending } = useWrite(useRedeemGiftMutation(useBusinessId()), { open })
  const form = useForm({ resolver: zodResolver(giftCodeSchema), defaultValues: { code: '' } })
  useEffect(() => {
    if (!open) form.reset()
  }, [open, form])

  const submit = form.handleSubmit(
    ({ code }) =>
      void send(code, {
        onDone: () => onOpenChange(false),
        onFailed: (error) => toast.error(describeGiftFailure(error)),
      }),
  )
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      title={t('gift.title')}
      description={t('gift.description')}
      footer={
        <Button type="submit" form={formId} size="lg" className="w-full" disabled={isPending} aria-busy={isPending}>
          {t(isPending ? 'gift.submitting' : 'gift.submit')}
        </Button>
      }
    >
      <form id={formId} noValidate onSubmit={submit}>
        <TextField
          control={form.control}
          name="code"
          label={t('gift.codeLabel')}
          dir="ltr"
          inputClassName="font-latin"
          autoComplete="off"
        />
      </form>
    </ResponsiveDrawer>
  )
}
