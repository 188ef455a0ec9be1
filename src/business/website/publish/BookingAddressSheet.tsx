import { zodResolver } from '@hookform/resolvers/zod'
import { useEffect, useEffectEvent } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useStay } from '@/session/writes/use-write'
import { appConfig } from '@/shared/app-config'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { useFieldBinding } from '@/ui/fields/use-field-binding'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { bookingSlugSchema } from './booking-slug'

const FORM_ID = 'website-address-form'

interface BookingAddressSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  slug: string
  saving: { isPending: boolean; isRunning: boolean }
  /** False keeps the sheet open. */
  onSave: (slug: string) => Promise<boolean>
}

export function BookingAddressSheet({ open, onOpenChange, slug, saving, onSave }: BookingAddressSheetProps) {
  const { t } = useTranslation(['booking', 'common'])
  const { control, handleSubmit, reset } = useForm({
    resolver: zodResolver(bookingSlugSchema),
    defaultValues: { slug },
  })
  const { frame, input } = useFieldBinding({ control, name: 'slug', label: t('website.slugFieldLabel') })

  const showStored = useEffectEvent(() => reset({ slug }))
  useEffect(() => {
    if (open) showStored()
  }, [open])

  const beginStay = useStay(open)
  const submit = handleSubmit(async (values) => {
    const hasStayed = beginStay()
    if ((await onSave(values.slug)) && hasStayed()) onOpenChange(false)
  })

  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      dismissible={!saving.isRunning}
      title={t('website.editTitle')}
      description={t('website.editDescription')}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button variant="outline" disabled={saving.isRunning} onClick={() => onOpenChange(false)}>
            {t('common:actions.cancel')}
          </Button>
          <Button type="submit" form={FORM_ID} loading={saving.isPending}>
            {t('website.saveAddress')}
          </Button>
        </div>
      }
    >
      <form id={FORM_ID} noValidate onSubmit={submit}>
        <Field {...frame}>
          <Input
            {...input}
            dir="ltr"
            inputMode="url"
            inputClassName="font-latin placeholder:font-sans"
            prefix={<span className="font-latin">https://</span>}
            postfix={<span className="font-latin">.{appConfig.booking.baseUrl}</span>}
            placeholder={t('website.slugPlaceholder')}
            autoComplete="off"
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            disabled={saving.isPending}
          />
        </Field>
      </form>
    </ResponsiveDrawer>
  )
}
