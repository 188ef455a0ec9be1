/*
 * Edits one free-text field of a team member's record in a sheet. The stored record from the
 * page's context, with changes laid over it, gives the text to compare with; the form holds what
 * is typed. Submitting sends the trimmed text under the field's own key, and the sheet closes once
 * that write reports it is done. While a write of this same field is pending, the textarea is
 * locked.
 */
import { useMutation } from '@tanstack/react-query'
import { useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { updatePersonnelMutation } from '@/session/salon/personnel.mutations'
import { usePersonnelDetailQuery } from '@/session/salon/personnel.query'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { findFieldWrites, useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import type { PersonnelChanges } from '@/shared/lib/api/openapi/records/personnel'
import { TextareaField } from '@/ui/fields/TextareaField'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { usePersonnelDetail } from '../PersonnelDetailContext'

/**
 * The value is used as the key in the record and in the change sent, and as part of the
 * translation keys, so a new one needs a `detail.` title and a `fields.…Placeholder` text too.
 */
export type ProfileField = 'description' | 'notes'

interface ProfileFieldEditorDrawerProps {
  field: ProfileField
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function ProfileFieldEditorDrawer({ field, open, onOpenChange }: ProfileFieldEditorDrawerProps) {
  const { t } = useTranslation('personnel')
  const { businessId, personnelId, personnel } = usePersonnelDetail()
  const mutation = updatePersonnelMutation(businessId, personnelId)
  const { send } = useWrite(useMutation(mutation), { open })
  const write = usePendingWrites(findFieldWrites(mutation.mutationKey, field))
  // The page may have been open for hours.
  usePersonnelDetailQuery(businessId, personnelId, { refetchOnMount: 'always' })
  const record = useRecordVersions(mutation.mutationKey, (changes: PersonnelChanges[]) => {
    // Later changes win, and the empty target keeps the context's record from being altered. With
    // notes 'a' stored and the changes 'b' and ' c ', the text is 'c'; a missing text becomes ''.
    const { [field]: text }: PersonnelChanges = Object.assign({}, personnel, ...changes)
    return { text: text?.trim() ?? '' }
  })
  const { form, getSetBack } = useRecordForm(record)
  // Trimmed like the text it is compared with, so blanks added at either end don't count as a
  // change.
  const typed = useWatch({ control: form.control, name: 'text' }).trim()

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t(`detail.${field}`)}
      write={write}
      canSubmit={typed !== record.awaited.text || 'text' in getSetBack()}
      submitLabel={t('detail.settingsTab.save')}
      busyLabel={t('edit.submitting')}
      onSubmit={form.handleSubmit(({ text }) =>
        send({ [field]: text.trim() }, { success: t('edit.messages.success'), onDone: () => onOpenChange(false) }),
      )}
    >
      <TextareaField
        control={form.control}
        name="text"
        autoFocus
        showLabel={false}
        label={t(`detail.${field}`)}
        rows={field === 'notes' ? 5 : 4}
        placeholder={t(`fields.${field}Placeholder`)}
        disabled={write.isPending}
      />
    </FormSheet>
  )
}
