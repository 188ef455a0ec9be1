/*
 * Lets the user set, change or remove the address of the booking page in a form sheet. The form
 * starts from the stored slug combined with changes under way, and bookingSlugSchema checks what
 * is typed. Submitting either closes the sheet at once or sends the slug through useWrite, whose
 * callbacks close the sheet or tell the failure. One mutation key links the sending, the pending
 * state and the record's versions, so these must keep using the same `update`.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMutation } from '@tanstack/react-query'
import type { Control } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useFreshBookingSettings } from '@/session/salon/BookingSettingsContext'
import { updateBookingSlugMutation } from '@/session/salon/booking-settings.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { appConfig } from '@/shared/app-config'
import { getApiErrorMessage, isRefusal } from '@/shared/lib/api/api-errors'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { useFieldBinding } from '@/ui/fields/use-field-binding'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { tellSaveFailure } from '../../record/saving'
import { bookingSlugSchema } from './booking-slug'

interface BookingAddressSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** The stored one; empty while there is none. */
  slug: string
}

export function BookingAddressSheet({ open, onOpenChange, slug }: BookingAddressSheetProps) {
  const { t } = useTranslation('booking', { keyPrefix: 'website' })
  const update = updateBookingSlugMutation(useBusinessId())
  const { send } = useWrite(useMutation(update), { open })
  const write = usePendingWrites({ mutationKey: update.mutationKey })
  // The last change wins over the stored slug, and a removal, which travels as null, reads as the
  // empty text. With slug 'rose' and changes ['lily', null] the form gets ''; with no changes it
  // gets 'rose'.
  const record = useRecordVersions(update.mutationKey, (changes: (string | null)[]) => ({
    slug: [slug, ...changes].at(-1) ?? '',
  }))
  // The page may have been open for hours.
  useFreshBookingSettings()
  const { form, getSetBack } = useRecordForm({ ...record, resolver: zodResolver(bookingSlugSchema) })

  const close = () => onOpenChange(false)
  const submit = form.handleSubmit((typed) => {
    // An address equal to the awaited one needs no request, so the sheet just closes. The
    // exception is a slug listed by getSetBack, which is sent even though it is equal.
    if (typed.slug === record.awaited.slug && !('slug' in getSetBack())) return close()
    // The form knows "no address" as the empty text, while the mutation takes null for it.
    return send(typed.slug || null, {
      success: t('saveSuccess'),
      onDone: close,
      onFailed: (error) => {
        // A refusal concerns the typed address, so its message goes to the field, with the
        // slugInvalid text as fallback. Other errors are told by tellSaveFailure.
        if (isRefusal(error)) form.setError('slug', { message: getApiErrorMessage(error, t('slugInvalid')) })
        else tellSaveFailure(error)
      },
    })
  })

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t('editTitle')}
      description={t('editDescription')}
      write={write}
      submitLabel={t('saveAddress')}
      onSubmit={submit}
    >
      <SlugField control={form.control} disabled={write.isPending} />
    </FormSheet>
  )
}

function SlugField({ control, disabled }: { control: Control<{ slug: string }>; disabled: boolean }) {
  const { t } = useTranslation('booking', { keyPrefix: 'website' })
  const { frame, input } = useFieldBinding({ control, name: 'slug', label: t('slugFieldLabel') })
  return (
    <Field {...frame}>
      <Input
        {...input}
        dir="ltr"
        inputMode="url"
        inputClassName="font-latin placeholder:font-sans"
        prefix={<span className="font-latin">https://</span>}
        postfix={<span className="font-latin">.{appConfig.booking.baseUrl}</span>}
        // A Persian line in a field for Latin ones.
        placeholder={`\u2067${t('slugPlaceholder')}\u2069`}
        autoComplete="off"
        autoCapitalize="none"
        autoCorrect="off"
        spellCheck={false}
        disabled={disabled}
      />
    </Field>
  )
}
