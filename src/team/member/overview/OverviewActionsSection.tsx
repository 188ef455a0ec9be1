/*
 * Offers the two drastic actions on a member: switching her active state and removing her. Each
 * row owns its write and its confirmation sheet, and appears only if the viewer has the right to
 * it. Activation and deactivation are two writes over one mutation, and each can withdraw the
 * other while the record hasn't caught up. Removal has no such way back, and ends by leaving the
 * member's page.
 */
import { Trash2, UserRoundCheck, UserRoundX } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import {
  deactivateSelfMutation,
  deletePersonnelMutation,
  updatePersonnelMutation,
} from '@/session/salon/personnel.mutations'
import { useRecordWrite } from '@/session/writes/record-write'
import { RowDivider } from '@/shell/account/ProfileRow'
import { buildWorkspacePath } from '@/shell/places/auth-paths'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { useAwaitedPersonnel, usePersonnelDetail } from '../PersonnelDetailContext'
import { PERSONNEL_PATH } from '../personnel-detail-paths'

export function OverviewActionsSection() {
  const { t } = useTranslation('personnel')
  const { canToggleActiveInGeneral, canRemoveInGeneral } = usePersonnelDetail()
  // Without this the heading would stand over an empty section.
  if (!canToggleActiveInGeneral && !canRemoveInGeneral) return null
  return (
    <LabeledGroup label={t('detail.overview.actionsTitle')}>
      <Section flush>
        {canToggleActiveInGeneral && <ActivationRow />}
        {canToggleActiveInGeneral && canRemoveInGeneral && <RowDivider />}
        {canRemoveInGeneral && <RemovalRow />}
      </Section>
    </LabeledGroup>
  )
}

/** Bringing a member back takes one tap; sending her away asks first. */
function ActivationRow() {
  const { t } = useTranslation('personnel')
  const navigate = useNavigate()
  // Two readings of the member are used here. This personnel is what the handlers test before
  // writing, while the isActive below decides which row is shown.
  const { businessId, personnelId, personnel, fullName, isOwnRecord } = usePersonnelDetail()
  const { isActive } = useAwaitedPersonnel()
  const [isAsking, setIsAsking] = useState(false)
  // A viewer's own record goes through a mutation of its own. Both writes below share the chosen
  // one and differ only in the value they send.
  const mutation = (isOwnRecord ? deactivateSelfMutation : updatePersonnelMutation)(businessId, personnelId)
  const activation = useRecordWrite(mutation, { isActive: true })
  const deactivation = useRecordWrite(mutation, { isActive: false })

  // The row can already offer activation while the record still says active. Then a deactivation
  // is under way, and withdrawing it does the job without a second write.
  function activate() {
    if (personnel.isActive) deactivation.withdraw()
    else void activation.send({ success: t('actions.activateSuccess') })
  }

  // The mirror case: a record that is still inactive means that the activation is withdrawn, the
  // sheet closes, and no deactivation is sent.
  function deactivate() {
    const close = () => setIsAsking(false)
    if (!personnel.isActive) {
      activation.withdraw()
      return close()
    }
    // The page is left at once. Still open when the salon is gone, it would be where her next salon leads back to.
    const leave = () => navigate(buildWorkspacePath(null), { replace: true, flushSync: true })
    // After deactivating herself the viewer is led out of the workspace; after deactivating a
    // colleague she stays, and only the sheet closes.
    void deactivation.send({ success: t('actions.deactivateSuccess'), onDone: isOwnRecord ? leave : close })
  }

  // Each row shows the progress of the opposite write. Once activation is awaited, the row on
  // screen is already the one for deactivating, and it is the activation that may still be
  // running.
  return (
    <>
      {isActive ? (
        <ActionListItem
          grouped
          size="sm"
          title={t('detail.moreMenu.deactivateTitle')}
          leadingIcon={<UserRoundX aria-hidden />}
          loading={activation.isRunning}
          onClick={() => setIsAsking(true)}
        />
      ) : (
        <ActionListItem
          grouped
          size="sm"
          title={t('detail.moreMenu.activateTitle')}
          titleClassName="text-accent-pressed"
          leadingIcon={<UserRoundCheck aria-hidden />}
          leadingIconColor="primary"
          loading={deactivation.isRunning}
          onClick={activate}
        />
      )}
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        variant="warning"
        title={t('detail.moreMenu.deactivateConfirmTitle')}
        description={t('detail.moreMenu.deactivateConfirmDescription', { name: fullName })}
        confirmLabel={t('actions.deactivate')}
        write={deactivation}
        onConfirm={deactivate}
      />
    </>
  )
}

function RemovalRow() {
  const { t } = useTranslation('personnel')
  const navigate = useNavigate()
  const { businessId, personnelId, fullName } = usePersonnelDetail()
  const [isAsking, setIsAsking] = useState(false)
  // The ids travel as the variables of the write here, whereas the activation mutations are built
  // from them.
  const removal = useRecordWrite(
    deletePersonnelMutation,
    { businessId, personnelId },
    {
      // The member's page has nothing left to show, so it is replaced in the history and going
      // back doesn't lead to it.
      onDone: () => navigate(PERSONNEL_PATH, { replace: true }),
    },
  )

  // The result is dropped on purpose: what follows success is handled by the message and by
  // onDone, and the sheet gets the write itself.
  const remove = () => void removal.send({ success: t('delete.success') })

  return (
    <>
      <ActionListItem
        grouped
        size="sm"
        title={t('detail.moreMenu.removeTitle')}
        titleClassName="text-danger"
        leadingIcon={<Trash2 aria-hidden />}
        leadingIconColor="destructive"
        loading={removal.isRunning}
        onClick={() => setIsAsking(true)}
      />
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        title={t('detail.moreMenu.removeConfirmTitle')}
        description={t('detail.moreMenu.removeConfirmDescription', { name: fullName })}
        confirmLabel={t('detail.moreMenu.removeConfirmButton')}
        busyLabel={t('delete.deleting')}
        write={removal}
        onConfirm={remove}
      />
    </>
  )
}
