import { type FormEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useCreateBlockedTimeMutation, useUpdateBlockedTimeMutation } from '@/session/salon/blocked-times.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import { Button } from '@/ui/Button'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { BlockedTimeFormFields } from './BlockedTimeFormFields'
import {
  type BlockedTimeFormValues,
  buildCreateBlockedTimePayload,
  buildUpdateBlockedTimePayload,
  type DatedFormValues,
  validateBlockedTimeForm,
} from './blocked-time-form'
import type { BlockedTimeTarget } from './blocked-time-rights'

interface BlockedTimeFormProps {
  /** Without one, the form creates a block. */
  blockId?: string
  target: BlockedTimeTarget
  isColleagues: boolean
  /** Taken once. */
  defaultValues: BlockedTimeFormValues
  returnPath: string
}

export function BlockedTimeForm({ blockId, target, isColleagues, defaultValues, returnPath }: BlockedTimeFormProps) {
  const { t } = useTranslation('blockedTimes', { keyPrefix: 'form' })
  const navigate = useNavigate()
  const businessId = useBusinessId()
  const create = useWrite(useCreateBlockedTimeMutation())
  const update = useWrite(useUpdateBlockedTimeMutation())
  const save = blockId ? update : create
  const [values, setValues] = useState(defaultValues)
  const [isAttempted, setIsAttempted] = useState(false)
  // A second press can be quicker than the render that disables the button.
  const isSent = useRef(false)
  const errors = validateBlockedTimeForm(values, target.mode)
  const leave = () => void navigate(returnPath, { replace: true })

  const send = (dated: DatedFormValues) =>
    blockId
      ? update.send(
          { businessId, id: blockId, payload: buildUpdateBlockedTimePayload(dated) },
          { success: t('updateSuccess'), onDone: leave },
        )
      : create.send(
          { businessId, payload: buildCreateBlockedTimePayload(dated, target.personnelId) },
          { success: t('createSuccess'), onDone: leave },
        )

  async function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    flushSync(() => setIsAttempted(true))
    const { startDate } = values
    if (!startDate || Object.keys(errors).length > 0) return showFirstError(event.currentTarget)
    if (isSent.current) return
    isSent.current = true
    isSent.current = await send({ ...values, startDate })
  }

  return (
    <form noValidate onSubmit={submit} className="flex flex-1 flex-col">
      <BlockedTimeFormFields
        mode={target.mode}
        isEditing={blockId !== undefined}
        isColleagues={isColleagues}
        values={values}
        errors={isAttempted ? errors : {}}
        onChange={(change) => setValues((current) => ({ ...current, ...change }))}
      />
      <StickyActionBar>
        <GiveUpButton to={returnPath} write={save}>
          {t('cancel')}
        </GiveUpButton>
        <Button type="submit" className="flex-1" loading={save.isPending}>
          {t(blockId ? 'save' : 'create')}
        </Button>
      </StickyActionBar>
    </form>
  )
}

/** The form is longer than a phone's screen, and its button floats. */
function showFirstError(form: HTMLFormElement): void {
  const control = form.querySelector<HTMLElement>('[aria-invalid=true]')
  control?.focus({ preventScroll: true })
  control?.scrollIntoView({ block: 'center' })
}
