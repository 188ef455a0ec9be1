/*
 * Opens the blocked time form for a new block or for the one named in the address. The user's own
 * record is loaded first, as it helps decide whose time the form is about, and for an edit the
 * block is loaded with it. Target and return path are then resolved from the block, the search
 * parameters and the user's rights. A refusal ends in a screen that says so; otherwise a header
 * names whose time is being closed, and the form follows.
 */
import '@/texts/blockedTimes'
import { useTranslation } from 'react-i18next'
import { Link, useParams, useSearchParams } from 'react-router'
import { usePersonnelDetailQuery, useSelfPersonnel } from '@/session/salon/personnel.query'
import { getPersonnelTitle } from '@/session/salon/personnel-names'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { Loaded } from '@/shell/page/Loaded'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSkeleton, TextSkeleton } from '@/ui/Placeholders'
import { PageStateScreen } from '@/ui/screens/StateScreen'
import { BlockedTimeForm } from './BlockedTimeForm'
import { resolveBlockedTimeTarget, useBlockedTimeRights } from './blocked-time-rights'
import { useBlockedTimeDetailQuery } from './blocked-times.query'
import { type BlockedTimeFormMode, resolveBlockedTimeReturnPath } from './scheduling-routes'

const placeholder = (
  <>
    <TextSkeleton className="px-4 pt-1 pb-3.5" />
    <FormSkeleton fields={['textarea', 'textarea', 'field']} />
  </>
)

/** Closes a time for booking, or changes one that is closed. */
export function BlockedTimeFormPage() {
  // Undefined on the create route. Its presence is what separates editing from creating on this
  // page.
  const { blockedTimeId } = useParams()
  const businessId = useBusinessId()
  const rights = useBlockedTimeRights()
  const self = useSelfPersonnel(businessId)
  const selfId = self.data?.id
  // Called on the create route as well, where blockedTimeId is undefined, because hooks can't
  // stand behind a condition.
  const detail = useBlockedTimeDetailQuery({
    businessId,
    blockedTimeId,
    personnelId: selfId,
    canManageAll: rights.canManageStaffBlocks || rights.canManageBusinessBlocks,
  })
  // A null answer, a 403 and a 404 all lead to the same screen, so a block that is refused looks
  // just like one that doesn't exist. An error without a status becomes 0 and isn't counted as
  // missing; it is left to Loaded.
  const isMissing = detail.data === null || [403, 404].includes(getHttpStatus(detail.error) ?? 0)
  // The const assertion keeps size as the literal 'page', where it would otherwise widen to string
  // when spread into Loaded.
  const loading = { size: 'page', placeholder } as const
  // An edit waits for both queries, because the target needs the block and selfId together. The
  // key remounts the editor when another block is opened, so the form's state doesn't carry over.
  // For a new block the record itself is ignored, and a user without one still reaches the editor,
  // which deals with her case.
  return (
    <Container className="pb-0">
      {isMissing ? (
        <BlockNotFound selfId={selfId} />
      ) : blockedTimeId ? (
        <Loaded {...loading} query={[detail, self]}>
          {([block]) => block && <BlockedTimeEditor key={block.id} block={block} selfId={selfId} />}
        </Loaded>
      ) : (
        <Loaded {...loading} query={self}>
          {() => <BlockedTimeEditor selfId={selfId} />}
        </Loaded>
      )}
    </Container>
  )
}

interface EditorProps {
  block?: BlockedTime
  /** The user's own record in the team. */
  selfId: string | undefined
}

/**
 * Resolves the target first, since the return path depends on its mode and personnelId.
 * BlockNotFound calls this too, but without a block, so its way back rests on the address and the
 * rights.
 */
function useFormAddress({ block, selfId }: EditorProps) {
  const [address] = useSearchParams()
  const rights = useBlockedTimeRights()
  const target = resolveBlockedTimeTarget({ block, address, selfId, rights })
  const locationId = address.get('locationId') ?? undefined
  const returnPath = resolveBlockedTimeReturnPath({
    returnTo: address.get('returnTo'),
    formMode: target.mode,
    locationId,
    targetPersonnelId: target.personnelId,
    selfPersonnelId: selfId,
    canManageStaffBlocks: rights.canManageStaffBlocks,
  })
  return { target, locationId, returnPath }
}

function BlockedTimeEditor({ block, selfId }: EditorProps) {
  const { t } = useTranslation('blockedTimes')
  const { target, locationId, returnPath } = useFormAddress({ block, selfId })
  // This has to come before the general check below, which would otherwise answer it with the hint
  // about location access.
  if (target.refusal === 'notHers') return <BlockNotFound selfId={selfId} />
  if (target.refusal) {
    const hint = t(target.refusal === 'noRecord' ? 'noPersonnelRecordHint' : 'locationAccessHint')
    return <PageStateScreen variant="access-denied" title={hint} />
  }
  // Set only when the target is someone other than the user. If both ids are undefined they are
  // equal, and the block isn't treated as a colleague's.
  const colleagueId = target.personnelId === selfId ? undefined : target.personnelId
  return (
    <>
      <BlockedTimeContextHeader mode={target.mode} block={block} colleagueId={colleagueId} />
      <BlockedTimeForm
        block={block}
        target={target}
        isColleagues={colleagueId !== undefined}
        locationId={locationId}
        returnPath={returnPath}
      />
    </>
  )
}

interface ContextHeaderProps {
  mode: BlockedTimeFormMode
  block?: BlockedTime
  colleagueId?: string
}

/** Says whose time is being closed. */
function BlockedTimeContextHeader({ mode, block, colleagueId }: ContextHeaderProps) {
  const { t } = useTranslation('blockedTimes', { keyPrefix: 'form' })
  const colleague = usePersonnelDetailQuery(useBusinessId(), colleagueId).data
  // Prefers the colleague's loaded record and falls back to the name stored on the block, so an
  // edit can show a name before the record arrives. Without a colleagueId there is no name.
  const name = colleagueId && (colleague ? getPersonnelTitle(colleague) : block?.personnelName)
  const verb = block ? 'edit' : 'create'

  // The personal texts are the starting point. Location mode overrides them first, and a name
  // counts only outside that mode. Editing in location mode, for example, reads
  // editLocationDescription, so both verbs need a text for each of the three cases.
  let texts = { label: t('contextSubtitlePersonal'), description: t(`${verb}Description`) }
  if (mode === 'location') {
    texts = { label: t('contextSubtitleLocation'), description: t(`${verb}LocationDescription`) }
  } else if (name) {
    texts = { label: t('contextSubtitleStaff', { name }), description: t(`${verb}StaffDescription`, { name }) }
  }
  return (
    <div className="px-4 pb-3 wrap-anywhere">
      <p className="font-semibold text-caption text-ink-3">{texts.label}</p>
      <p className="text-caption text-ink-3">{texts.description}</p>
    </div>
  )
}

/**
 * Serves both the missing block and the one that isn't hers, and offers the form's usual way back.
 */
function BlockNotFound({ selfId }: Pick<EditorProps, 'selfId'>) {
  const { t } = useTranslation('blockedTimes')
  const { returnPath } = useFormAddress({ selfId })
  return (
    <PageStateScreen variant="not-found" title={t('form.editTitle')} description={t('edit.notFound')}>
      <Button asChild variant="outline" size="sm">
        <Link to={returnPath}>{t('form.cancel')}</Link>
      </Button>
    </PageStateScreen>
  )
}
