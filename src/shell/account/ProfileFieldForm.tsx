import { zodResolver } from '@hookform/resolvers/zod'
import { Check, X } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import type { ZodType } from 'zod'
import { useUserProfile } from '@/session/shared-queries'
import { useRecordVersions } from '@/session/writes/under-way'
import { z } from '@/shared/zod'
import { Button } from '@/ui/Button'
import type { InputProps } from '@/ui/fields/Input'
import { TextField } from '@/ui/fields/TextField'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { PROFILE_WRITE_KEY, type ProfileChanges } from './account-api'

interface ProfileFieldFormProps
  extends Pick<InputProps, 'type' | 'dir' | 'placeholder' | 'autoComplete' | 'persianDigits'> {
  id: string
  label: string
  field: keyof ProfileChanges
  stored: string
  schema: ZodType<string, string>
  isSaving: boolean
  /** Only for a change. Promises whether it was saved; otherwise the form stays open. */
  onSubmit: (value: string) => Promise<boolean>
  onClose: () => void
}

/** Takes the place of a row of the profile while that is being changed. */
export function ProfileFieldForm({
  id,
  field,
  stored,
  schema,
  isSaving,
  onSubmit,
  onClose,
  ...looks
}: ProfileFieldFormProps) {
  const { t } = useTranslation('profile')
  // The page may have been open for hours.
  useUserProfile({ refetchOnMount: 'always' })
  const record = useRecordVersions(PROFILE_WRITE_KEY, (changes: ProfileChanges[]) => ({
    value: changes.reduce((before, change) => change[field] ?? before, stored).trim(),
  }))
  const { form, getChanges } = useRecordForm({ ...record, resolver: zodResolver(z.object({ value: schema })) })
  const { isSubmitting, submitCount } = form.formState
  const isBusy = isSaving || isSubmitting
  useEffect(() => {
    // The field lost the caret while it was disabled.
    if (submitCount > 0 && !isSubmitting) form.setFocus('value')
  }, [submitCount, isSubmitting, form])
  const submit = async ({ value }: { value: string }) => {
    // Spaces around it are no change.
    form.setValue('value', value)
    if (!('value' in getChanges()) || (await onSubmit(value))) onClose()
  }
  return (
    <form id={id} noValidate onSubmit={form.handleSubmit(submit)} className="flex flex-col gap-4 p-card lg:max-w-lg">
      <TextField {...looks} control={form.control} name="value" disabled={isBusy} autoFocus />
      <div className="grid grid-cols-2 gap-2">
        <Button type="button" variant="outline" disabled={isBusy} onClick={onClose}>
          <X aria-hidden />
          {t('cancel')}
        </Button>
        <Button type="submit" loading={isBusy} busyLabel={t('saving')}>
          <Check aria-hidden />
          {t('save')}
        </Button>
      </div>
    </form>
  )
}

/** For the button that opens such a form: it gets the focus back that the closed form has dropped. */
export function useEditButtonRef(isEditing: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const wasEditing = useRef(false)
  useEffect(() => {
    if (wasEditing.current && document.activeElement === document.body) button.current?.focus()
    wasEditing.current = isEditing
  }, [isEditing])
  return button
}
