import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useUpdatePersonnel } from '@/session/salon/personnel.mutations'
import { useWrite } from '@/session/writes/use-write'
import { Button } from '@/ui/Button'
import { Textarea } from '@/ui/fields/Textarea'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { usePersonnelDetail } from '../PersonnelDetailContext'

export type ProfileField = 'description' | 'notes'

interface ProfileFieldEditorDrawerProps {
  field: ProfileField
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function ProfileFieldEditorDrawer({ field, open, onOpenChange }: ProfileFieldEditorDrawerProps) {
  const { t } = useTranslation('personnel')
  const { businessId, personnelId, personnel } = usePersonnelDetail()
  const save = useWrite(useUpdatePersonnel(), { open })
  const stored = personnel[field]?.trim() ?? ''
  // Until something is typed the stored text shows, at every opening anew.
  const [draft, setDraft] = useState<{ open: boolean; typed?: string }>({ open })
  if (draft.open !== open) setDraft(open ? { open } : { ...draft, open })
  const text = draft.typed ?? stored

  const submit = () =>
    void save.send(
      { businessId, personnelId, body: { [field]: text.trim() } },
      { success: t('edit.messages.success'), onDone: () => onOpenChange(false) },
    )

  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      title={t(`detail.${field}`)}
      footer={
        <div className="grid w-full grid-cols-2 gap-2">
          <Button variant="outline" disabled={save.isRunning} onClick={() => onOpenChange(false)}>
            {t('delete.cancel')}
          </Button>
          <Button
            disabled={!open || text.trim() === stored || save.isPending}
            aria-busy={save.isPending}
            onClick={submit}
          >
            {t(save.isPending ? 'edit.submitting' : 'detail.settingsTab.save')}
          </Button>
        </div>
      }
    >
      <div className="pt-1">
        <Textarea
          autoFocus
          rows={field === 'notes' ? 5 : 4}
          aria-label={t(`detail.${field}`)}
          placeholder={t(`fields.${field}Placeholder`)}
          value={text}
          disabled={save.isPending}
          onChange={({ target }) => setDraft({ open, typed: target.value })}
        />
      </div>
    </ResponsiveDrawer>
  )
}
