/*
 * Lets the user type a free note for the visit. Every change goes straight into the shared draft
 * store and comes back from there as the field's value, so no local copy exists and resetting the
 * draft empties the field.
 */
import { useTranslation } from 'react-i18next'
import { FormSection } from '@/ui/fields/FormSection'
import { Textarea } from '@/ui/fields/Textarea'
import { useAppointmentDraftStore } from './appointment-draft.store'

export function NotesSection() {
  const { t } = useTranslation('appointments')
  const notes = useAppointmentDraftStore((draft) => draft.notes)
  const setNotes = useAppointmentDraftStore((draft) => draft.setNotes)
  return (
    <FormSection title={t('create.notes.sectionTitle')}>
      <Textarea
        rows={3}
        value={notes}
        onChange={(event) => setNotes(event.target.value)}
        placeholder={t('create.notes.placeholder')}
        aria-label={t('create.notes.sectionTitle')}
      />
    </FormSection>
  )
}
