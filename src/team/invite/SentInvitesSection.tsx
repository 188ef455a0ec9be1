/*
 * Lists the invites of the current business that `getPendingInvites` lets through, and revokes one
 * after a confirmation. A row's button hands its invite to `asked`, from which both the sheet and
 * the write take their subject, so a single sheet serves the whole list. A successful write closes
 * the sheet through `onDone`. The error section and the list have separate conditions: neither
 * shows during a first load or when nothing is pending.
 */
import { Send, X } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { revokePersonnelInviteMutation } from '@/session/salon/personnel.mutations'
import { getPendingInvites, usePersonnelInvitesQuery } from '@/session/salon/personnel.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useRecordWrite } from '@/session/writes/record-write'
import { toPersianDigits } from '@/shared/digits'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import type { PersonnelInvite } from '@/shared/lib/api/openapi/records/personnel'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Button } from '@/ui/Button'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'

/** The invitations that wait for an answer; nothing while there are none. */
export function SentInvitesSection() {
  const { t } = useTranslation('personnel')
  const businessId = useBusinessId()
  // They are accepted on other phones.
  const invites = usePersonnelInvitesQuery(businessId, { refetchOnMount: 'always' })
  // Before the first answer there is no data, and the empty array keeps the list hidden instead of
  // breaking the filter.
  const pending = getPendingInvites(invites.data ?? [])
  const asked = useSheetSubject<PersonnelInvite>()
  // Hooks run on each render, so this one is also called before a row was pressed, when there is
  // no subject. Nothing can be sent in that state: no pending id equals a missing one, so the
  // sheet stays shut.
  const revocation = useRecordWrite(
    revokePersonnelInviteMutation,
    { businessId, inviteId: asked.subject?.id ?? '' },
    { open: asked.isOpen },
  )
  const heading = { icon: <Send aria-hidden />, title: t('inviteSms.sentTitle') }

  // A 403 shows no error section, as a retry is offered only for the other failures.
  return (
    <>
      {isUnreadable(invites) && getHttpStatus(invites.error) !== 403 && (
        <Section
          {...heading}
          subtitle={t('list.errorTitle')}
          action={
            <Button size="xs" onClick={() => void invites.refetch()}>
              {t('list.errorRetry')}
            </Button>
          }
        />
      )}
      {pending.length > 0 && (
        <Section flush {...heading} subtitle={t('inviteSms.sentDescription')} wrapperClassName="mb-4">
          <ActionList
            showDividers
            items={pending}
            getKey={({ id }) => id}
            renderItem={(invite) => <SentInviteRow invite={invite} onRevoke={() => asked.show(invite)} />}
          />
        </Section>
      )}
      <ConfirmSheet
        // A colleague may have revoked it before.
        open={asked.isOpen && pending.some(({ id }) => id === asked.subject?.id)}
        onOpenChange={asked.setIsOpen}
        title={t('inviteSms.revokeDialogTitle')}
        description={t('inviteSms.revokeDialogDescription')}
        confirmLabel={t('inviteSms.revokeConfirmAction')}
        write={revocation}
        onConfirm={() =>
          void revocation.send({ success: t('inviteSms.revokeSuccess'), onDone: () => asked.setIsOpen(false) })
        }
      />
    </>
  )
}

function SentInviteRow({ invite, onRevoke }: { invite: PersonnelInvite; onRevoke: () => void }) {
  const { t } = useTranslation('personnel')
  // `||` rather than `??` in the title, because a name of mere spaces trims to an empty string and
  // must also fall back to the unnamed text. Of the phone only the suffix is known: '4567' is
  // shown as 09*****4567 in Persian digits, isolated as left-to-right so that the right-to-left
  // line around it can't reorder its parts.
  const { invitedDisplayName, invitedPhoneSuffix, createdAt } = invite
  return (
    <ActionListItem
      grouped
      leadingIcon={<Send aria-hidden />}
      title={invitedDisplayName?.trim() || t('inviteSms.unnamedInvitee')}
      subtitle={
        <span className="flex flex-wrap gap-x-3">
          {invitedPhoneSuffix && <bdi dir="ltr">{toPersianDigits(`09*****${invitedPhoneSuffix}`)}</bdi>}
          <span>{`${t('inviteSms.sentAt')}: ${formatPersianDate(createdAt, 'YYYY/MM/DD')}`}</span>
        </span>
      }
      subtitleClassName="line-clamp-none"
      badge={
        <Button
          icon
          variant="ghost"
          size="sm"
          className="-me-2"
          aria-label={t('inviteSms.revoke')}
          title={t('inviteSms.revoke')}
          onClick={onRevoke}
        >
          <X aria-hidden />
        </Button>
      }
    />
  )
}
