/*
 * Loads the services that can be assigned, collects an invitation in a form, sends it and then
 * shows the result in place of the form. The page component holds the created invitation, and that
 * state alone decides between form and result. Sending goes through a write wrapper whose
 * callbacks lead either to the result or to errors on the fields. The blocks share one form
 * object, and the services list feeds both their options and a cleanup of choices that have
 * disappeared.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMutation } from '@tanstack/react-query'
import { CircleCheck, Copy, Lock, TriangleAlert } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { tellUntoldFailure } from '@/session/error-toasts'
import { isUnreadable } from '@/session/query-helpers'
import { createPersonnelInviteMutation, type NewInvite } from '@/session/salon/personnel.mutations'
import { useInviteServicesQuery } from '@/session/salon/personnel.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { EarlierWrites } from '@/session/writes/EarlierWrites'
import { useStay, useWrite } from '@/session/writes/use-write'
import { writeClipboardText } from '@/shared/device/clipboard'
import { readApiFieldErrors } from '@/shared/lib/api/api-error-classifiers'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import type { CreatedPersonnelInvite } from '@/shared/lib/api/openapi/records/personnel'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { Loaded } from '@/shell/page/Loaded'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { useRefocusAfterRefusal } from '@/ui/fields/use-refocus'
import { InlineNotice } from '@/ui/InlineNotice'
import { FormSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { PageContent } from '@/ui/screens/PageContent'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { toast } from '@/ui/toasts/toast'
import { PERSONNEL_PATH } from '../member/personnel-detail-paths'
import { InviteAssignmentsBlock, InviteContactBlock, InviteMessageBlock } from './InviteFormFields'
import { InviteNoticeFrame } from './InviteNoticeFrame'
import {
  buildInviteFormSchema,
  INVITE_FIELDS,
  INVITE_FORM_DEFAULTS,
  type InviteFormValues,
  toInviteRequest,
} from './invite-form'

/** Asks a colleague into the team, by a link that the service sends to her phone. */
export function PersonnelInviteWizardPage() {
  const { t } = useTranslation('personnel')
  const services = useInviteServicesQuery(useBusinessId())
  const [sent, setSent] = useState<CreatedPersonnelInvite | null>(null)
  // Swapping the form for the result unmounts it. Clearing `sent` therefore mounts a new one with
  // default values, and nothing of the last invitation carries over. The return comes after all
  // hooks of this component, as React requires.
  if (sent) return <InviteSent invite={sent} onStartAgain={() => setSent(null)} />

  const content = (
    <Loaded
      query={services}
      placeholder={
        <Container className="pb-3">
          <FormSkeleton fields={4} />
        </Container>
      }
    >
      {(list) => <InviteForm services={list} onSent={setSent} />}
    </Loaded>
  )
  // The form brings its own container and action bar. When the services cannot be read there is no
  // form, so the frame supplies a container and a way out around what `Loaded` shows.
  if (!isUnreadable(services)) return content
  return <InviteNoticeFrame cancelLabel={t('inviteWizard.actions.cancel')}>{content}</InviteNoticeFrame>
}

/**
 * `services` may be empty: the form is still shown, with a notice and a submit button that stays
 * disabled.
 */
interface InviteFormProps {
  services: readonly Service[]
  onSent: (invite: CreatedPersonnelInvite) => void
}

function InviteForm({ services, onSent }: InviteFormProps) {
  const { t } = useTranslation('personnel')
  const businessId = useBusinessId()
  const maySend = useHasPermission(PERMISSIONS.STAFF_MANAGE)
  // Kept in a variable because it is used twice: to run the mutation, and for its key, by which
  // `EarlierWrites` below is tied to the same kind of write.
  const creation = createPersonnelInviteMutation(businessId)
  const invitation = useWrite(useMutation(creation))
  const beginStay = useStay()
  // The builder is passed, not called, so React runs it as the initial state and later renders
  // reuse that schema.
  const [schema] = useState(buildInviteFormSchema)
  const form = useForm<InviteFormValues>({ resolver: zodResolver(schema), defaultValues: INVITE_FORM_DEFAULTS })
  // From the foot of the form, a refused number is out of sight.
  useRefocusAfterRefusal(form, ...INVITE_FIELDS)
  // A colleague may have removed what was chosen; the invitation would be refused for it at every press.
  useEffect(() => {
    // Reads without subscribing, as the effect needs to run when the services change and not at
    // each selection. With "a" and "b" chosen and only "b" still offered, `left` holds one id
    // against two, and the field is set to "b".
    const chosen = form.getValues('serviceIds')
    const left = chosen.filter((id) => services.some((service) => service.id === id))
    // Written only when something was dropped, so an unchanged choice is left alone each time the
    // list is refreshed.
    if (left.length < chosen.length) form.setValue('serviceIds', left)
  }, [form, services])
  // Handed to all three blocks. A pending write locks the fields, so what is on screen stays what
  // was sent.
  const block = { form, disabled: !maySend || invitation.isPending }

  // Puts a refusal where it can be corrected: on the fields that the service names, otherwise in a
  // general message.
  function tellRefusal(error: unknown) {
    const messages = readApiFieldErrors(error)
    // A field counts as refused when its first message is not empty, and that message is the one
    // shown. Errors for names outside `INVITE_FIELDS` have no place in the form; if there are no
    // others, the general message below speaks for them.
    const refused = INVITE_FIELDS.filter((name) => messages[name]?.[0])
    for (const name of refused) form.setError(name, { message: messages[name]?.[0] })
    if (refused.length === 0) tellUntoldFailure(error, getApiErrorMessage(error, t('inviteWizard.submitError')))
  }

  // `handleSubmit` calls this only with values that passed the schema; otherwise the errors appear
  // on the fields and nothing is sent.
  const submitInvite = form.handleSubmit(async (values) => {
    // Taken before sending, so that the later `hasStayed()` answers for the visit in which the
    // button was pressed.
    const hasStayed = beginStay()
    await invitation.send(
      { businessId, body: toInviteRequest(values) },
      {
        // The page itself says what was sent, but not to who has left it while the invitation waited.
        success: () => (hasStayed() ? undefined : t('inviteWizard.success.title')),
        onDone: onSent,
        onFailed: tellRefusal,
      },
    )
  })

  return (
    <Container className="pb-0">
      <EarlierWrites mutationKey={creation.mutationKey} describe={({ body }: NewInvite) => body.invitedDisplayName} />
      <form
        noValidate
        aria-label={t('inviteWizard.pageTitle')}
        onSubmit={submitInvite}
        className="flex flex-1 flex-col"
      >
        <PageContent className="gap-3">
          {!maySend && (
            <InlineNotice variant="warning" icon={<Lock />} message={t('inviteWizard.submitPermissionDenied')} />
          )}
          {services.length === 0 && (
            <InlineNotice
              variant="warning"
              icon={<TriangleAlert />}
              message={t('inviteWizard.emptyStates.dependenciesMissing')}
            />
          )}
          <Section flush>
            <InviteContactBlock {...block} />
            <InviteAssignmentsBlock {...block} services={services} />
            <InviteMessageBlock {...block} />
          </Section>
        </PageContent>
        <StickyActionBar>
          <GiveUpButton to={PERSONNEL_PATH} write={invitation}>
            {t('inviteWizard.actions.cancel')}
          </GiveUpButton>
          <Button
            type="submit"
            className="flex-1"
            disabled={block.disabled || services.length === 0}
            loading={invitation.isPending}
          >
            {t('inviteWizard.actions.sendInvite')}
          </Button>
        </StickyActionBar>
      </form>
    </Container>
  )
}

/**
 * The link can be missing from the answer. Then the description and the copy button are left out
 * and the title alone confirms the invitation.
 */
function InviteSent({ invite, onStartAgain }: { invite: CreatedPersonnelInvite; onStartAgain: () => void }) {
  const { t } = useTranslation('personnel')
  const { link } = invite

  async function copy(text: string) {
    // Success is announced only once the clipboard write reports it; a false answer shows no
    // message from here.
    if (await writeClipboardText(text)) toast.success(t('inviteWizard.success.copySuccess'))
  }

  return (
    <Container className="pb-0">
      <section aria-label={t('inviteWizard.pageTitle')} aria-live="polite">
        <Section
          icon={<CircleCheck aria-hidden className="text-settled" />}
          title={t('inviteWizard.success.title')}
          subtitle={link ? t('inviteWizard.success.description') : undefined}
        >
          {link ? (
            <Button tinted className="w-full md:w-auto" onClick={() => copy(link)}>
              <Copy aria-hidden />
              {t('inviteWizard.actions.copyInviteLink')}
            </Button>
          ) : null}
        </Section>
      </section>
      <StickyActionBar>
        <Button variant="outline" className="flex-1" onClick={onStartAgain}>
          {t('inviteWizard.actions.sendAnother')}
        </Button>
        <Button asChild className="flex-1">
          <Link replace to={PERSONNEL_PATH}>
            {t('inviteWizard.actions.goToList')}
          </Link>
        </Button>
      </StickyActionBar>
    </Container>
  )
}
