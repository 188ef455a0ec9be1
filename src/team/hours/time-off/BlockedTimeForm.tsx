/*
 * Creates a blocked time or edits an existing one, depending on whether a block is passed in.
 * Values live in a record form laid over the stored block or the defaults, and are validated on
 * each render against the target's mode. Submitting sends either the changes or a full creation
 * payload, and success leads back to the return path. The write in use also drives the button's
 * loading state and the way to give up.
 */
import { useMutation } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { EarlierWrites } from '@/session/writes/EarlierWrites'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import type { BlockedTime, CreateBlockedTimeRequest } from '@/shared/lib/api/openapi/records/scheduling'
import { Button } from '@/ui/Button'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { BlockedTimeFormFields } from './BlockedTimeFormFields'
import { changeBlockedTimeMutation, createBlockedTimeMutation } from './blocked-time.mutations'
import {
  type BlockedTimeFormValues,
  buildCreateBlockedTimePayload,
  getDefaultBlockedTimeFormValues,
  toBlockedTimeFormValues,
  validateBlockedTimeForm,
} from './blocked-time-form'
import type { BlockedTimeTarget } from './blocked-time-rights'

interface BlockedTimeFormProps {
  /** Without one, the form creates a block. */
  block?: BlockedTime
  target: BlockedTimeTarget
  isColleagues: boolean
  locationId?: string
  returnPath: string
}

function useBlockedTimeForm({ block, locationId }: Pick<BlockedTimeFormProps, 'block' | 'locationId'>) {
  // Hooks can't be skipped, so this mutation is built for a new block too; submit then sends
  // through the creation instead.
  const mutation = changeBlockedTimeMutation(useBusinessId(), block?.id ?? '')
  const stored: BlockedTimeFormValues = block
    ? toBlockedTimeFormValues(block)
    : getDefaultBlockedTimeFormValues(locationId)
  // Lays changes over the stored values from left to right, so the last one wins: a stored title A
  // with changes B and then C gives C. The fresh object keeps stored itself unchanged.
  const lay = (changes: Partial<BlockedTimeFormValues>[]): BlockedTimeFormValues =>
    Object.assign({}, stored, ...changes)
  const record = useRecordForm(useRecordVersions(mutation.mutationKey, lay))
  const update = useWrite(useMutation(mutation))
  // Giving up also takes back what waits since before the page was left and opened again.
  const { withdraw } = usePendingWrites({ mutationKey: mutation.mutationKey })
  // Puts the withdraw from the pending writes over the one that came with update, if it had any.
  // The order of the spread matters.
  return { ...record, update: { ...update, withdraw } }
}

export function BlockedTimeForm({ target, isColleagues, returnPath, ...subject }: BlockedTimeFormProps) {
  const { t } = useTranslation('blockedTimes', { keyPrefix: 'form' })
  const navigate = useNavigate()
  const isEditing = subject.block !== undefined
  const { form, getChanges, hasChangedSince, update } = useBlockedTimeForm(subject)
  const creation = createBlockedTimeMutation(useBusinessId())
  const create = useWrite(useMutation(creation))
  // The cancel and submit buttons follow this one write, so they reflect the request that submit
  // will really send.
  const save = isEditing ? update : create
  // Errors are worked out from the start but shown only after the first attempt to submit, so an
  // untouched form isn't full of complaints. After that they follow each change.
  const [isAttempted, setIsAttempted] = useState(false)
  const values = form.watch()
  const errors = validateBlockedTimeForm(values, target.mode)

  // Replaces the form in the history, so that going back doesn't open it again.
  const leave = () => void navigate(returnPath, { replace: true })

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    // Rendered at once, because showFirstError searches the page for fields marked invalid. With
    // an ordinary state update, the first attempt would find no marks yet.
    flushSync(() => setIsAttempted(true))
    const { startDate } = values
    // The separate check of startDate also narrows its type, which the payload below relies on.
    if (!startDate || Object.keys(errors).length > 0) return showFirstError(event.currentTarget)
    if (isEditing) {
      // These values are the ones on screen at submit. If the form has changed since, it stays
      // open after the save, so that later typing isn't lost by leaving.
      const onDone = () => hasChangedSince(values) || leave()
      return void update.send(getChanges(), { success: t('updateSuccess'), onDone })
    }
    const payload = buildCreateBlockedTimePayload({ ...values, startDate }, target.personnelId)
    void create.send(payload, { success: t('createSuccess'), onDone: leave })
  }

  // Takes several fields at once, such as a start date together with its end date. A key whose
  // value is undefined is written too, which is how clearing the location works.
  function change(changes: Partial<BlockedTimeFormValues>) {
    for (const [name, value] of Object.entries(changes)) {
      form.setValue(name as keyof BlockedTimeFormValues, value, { shouldDirty: true })
    }
  }

  return (
    <form noValidate onSubmit={submit} className="flex flex-1 flex-col">
      {!isEditing && (
        <EarlierWrites
          mutationKey={creation.mutationKey}
          describe={({ title, personnelId }: CreateBlockedTimeRequest) =>
            personnelId === target.personnelId ? title : undefined
          }
        />
      )}
      <BlockedTimeFormFields
        mode={target.mode}
        isEditing={isEditing}
        isColleagues={isColleagues}
        values={values}
        errors={isAttempted ? errors : {}}
        onChange={change}
      />
      <StickyActionBar>
        <GiveUpButton to={returnPath} write={save}>
          {t('cancel')}
        </GiveUpButton>
        <Button type="submit" className="flex-1" loading={save.isPending}>
          {t(isEditing ? 'save' : 'create')}
        </Button>
      </StickyActionBar>
    </form>
  )
}

/** The form is longer than a phone's screen, and its button floats. */
function showFirstError(form: HTMLFormElement): void {
  // Takes the first match in document order, which is the topmost invalid field. If none is
  // marked, nothing happens.
  const control = form.querySelector<HTMLElement>('[aria-invalid=true]')
  // Focus comes without its own scrolling, so that the next line alone decides the position: the
  // middle of the screen, away from the floating button.
  control?.focus({ preventScroll: true })
  control?.scrollIntoView({ block: 'center' })
}
