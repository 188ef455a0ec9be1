import { zodResolver } from '@hookform/resolvers/zod'
import { CircleCheck, Copy, Lock, TriangleAlert } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { tellUntoldFailure } from '@/session/error-toasts'
import { isUnreadable } from '@/session/query-helpers'
import {
  inviteWriteKey,
  type NewInvite,
  type SentInvite,
  useCreatePersonnelInvite,
} from '@/session/salon/personnel.mutations'
import { useInviteServicesQuery } from '@/session/salon/personnel.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { EarlierWrites } from '@/session/writes/EarlierWrites'
import { useStay, useWrite } from '@/session/writes/use-write'
import { writeClipboardText } from '@/shared/device/clipboard'
import { toPersianDigits } from '@/shared/digits'
import { readApiFieldErrors } from '@/shared/lib/api/api-error-classifiers'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { Loaded } from '@/shell/page/Loaded'
import { i18n } from '@/texts'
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

const describeAlsoInvited = (phones: readonly string[]): string =>
  i18n.t('personnel:inviteWizard.success.alsoInvited', { phones: phones.map(toPersianDigits).join('، ') })

/** Asks a colleague into the team, by a link that the service sends to her phone. */
export function PersonnelInviteWizardPage() {
  const { t } = useTranslation('personnel')
  const services = useInviteServicesQuery(useBusinessId())
  const [sent, setSent] = useState<SentInvite | null>(null)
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
  if (!isUnreadable(services)) return content
  return <InviteNoticeFrame cancelLabel={t('inviteWizard.actions.cancel')}>{content}</InviteNoticeFrame>
}

interface InviteFormProps {
  services: readonly Service[]
  onSent: (invite: SentInvite) => void
}

function InviteForm({ services, onSent }: InviteFormProps) {
  const { t } = useTranslation('personnel')
  const businessId = useBusinessId()
  const maySend = useHasPermission(PERMISSIONS.STAFF_MANAGE)
  const invitation = useWrite(useCreatePersonnelInvite(businessId))
  const beginStay = useStay()
  const [schema] = useState(buildInviteFormSchema)
  const form = useForm<InviteFormValues>({ resolver: zodResolver(schema), defaultValues: INVITE_FORM_DEFAULTS })
  // From the foot of the form, a refused number is out of sight.
  useRefocusAfterRefusal(form, ...INVITE_FIELDS)
  // A colleague may have removed what was chosen; the invitation would be refused for it at every press.
  useEffect(() => {
    const chosen = form.getValues('serviceIds')
    const left = chosen.filter((id) => services.some((service) => service.id === id))
    if (left.length < chosen.length) form.setValue('serviceIds', left)
  }, [form, services])
  const block = { form, disabled: !maySend || invitation.isPending }

  function tellRefusal(error: unknown) {
    const messages = readApiFieldErrors(error)
    const refused = INVITE_FIELDS.filter((name) => messages[name]?.[0])
    for (const name of refused) form.setError(name, { message: messages[name]?.[0] })
    if (refused.length === 0) tellUntoldFailure(error, getApiErrorMessage(error, t('inviteWizard.submitError')))
  }

  /** The page itself says what was sent. These toasts say it to who has left the page while the invitation waited. */
  function tellSent({ isEarlier, alsoInvited }: SentInvite) {
    if (alsoInvited?.length) toast.warning(describeAlsoInvited(alsoInvited))
    if (!isEarlier) return t('inviteWizard.success.title')
    toast.warning(t('inviteWizard.success.earlierTitle'))
    return undefined
  }

  const submitInvite = form.handleSubmit(async (values) => {
    const hasStayed = beginStay()
    await invitation.send(
      { businessId, body: toInviteRequest(values) },
      {
        success: (invite) => (hasStayed() ? undefined : tellSent(invite)),
        onDone: onSent,
        onFailed: tellRefusal,
      },
    )
  })

  return (
    <Container className="pb-0">
      <EarlierWrites
        mutationKey={inviteWriteKey(businessId)}
        describe={({ body }: NewInvite) => body.invitedDisplayName}
      />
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

function InviteSent({ invite, onStartAgain }: { invite: SentInvite; onStartAgain: () => void }) {
  const { t } = useTranslation('personnel')
  const { link, isEarlier, alsoInvited } = invite
  const description = link ? t('inviteWizard.success.description') : undefined

  async function copy(text: string) {
    if (await writeClipboardText(text)) toast.success(t('inviteWizard.success.copySuccess'))
  }

  return (
    <Container className="pb-0">
      <section aria-label={t('inviteWizard.pageTitle')} aria-live="polite">
        <Section
          icon={
            isEarlier ? (
              <TriangleAlert aria-hidden className="text-waiting" />
            ) : (
              <CircleCheck aria-hidden className="text-settled" />
            )
          }
          title={t(isEarlier ? 'inviteWizard.success.earlierTitle' : 'inviteWizard.success.title')}
          subtitle={isEarlier ? t('inviteWizard.success.earlierDescription') : description}
        >
          {link ? (
            <Button tinted className="w-full md:w-auto" onClick={() => copy(link)}>
              <Copy aria-hidden />
              {t('inviteWizard.actions.copyInviteLink')}
            </Button>
          ) : null}
        </Section>
        {alsoInvited?.length ? (
          <InlineNotice
            className="mt-3"
            variant="warning"
            icon={<TriangleAlert />}
            message={describeAlsoInvited(alsoInvited)}
          />
        ) : null}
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
