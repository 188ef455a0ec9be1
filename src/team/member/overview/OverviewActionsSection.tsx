import { Trash2, UserRoundCheck, UserRoundX } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useDeactivateSelf, useDeletePersonnel, useUpdatePersonnel } from '@/session/salon/personnel.mutations'
import { useWrite } from '@/session/writes/use-write'
import { RowDivider } from '@/shell/account/ProfileRow'
import { buildWorkspacePath } from '@/shell/places/auth-paths'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
import { joinWrites } from '@/ui/pending-write'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { usePersonnelDetail } from '../PersonnelDetailContext'
import { PERSONNEL_PATH } from '../personnel-detail-paths'

export function OverviewActionsSection() {
  const { t } = useTranslation('personnel')
  const { canToggleActiveInGeneral, canRemoveInGeneral } = usePersonnelDetail()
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
  const { businessId, personnelId, personnel, fullName, isOwnRecord } = usePersonnelDetail()
  const [isAsking, setIsAsking] = useState(false)
  const toggle = useWrite(useUpdatePersonnel(businessId, personnelId))
  const leave = useWrite(useDeactivateSelf())
  const write = joinWrites(toggle, leave)

  const activate = () => void toggle.send({ isActive: true }, { success: t('actions.activateSuccess') })

  function deactivate() {
    const success = t('actions.deactivateSuccess')
    if (!isOwnRecord) return void toggle.send({ isActive: false }, { success, onDone: () => setIsAsking(false) })
    // At once: still on this page when the salon is gone, she would be led back here from her next one.
    const onDone = () => navigate(buildWorkspacePath(null), { replace: true, flushSync: true })
    void leave.send({ businessId, personnelId }, { success, onDone })
  }

  return (
    <>
      {personnel.isActive ? (
        <ActionListItem
          grouped
          size="sm"
          title={t('detail.moreMenu.deactivateTitle')}
          leadingIcon={<UserRoundX aria-hidden />}
          loading={write.isRunning}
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
          loading={write.isPending}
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
        write={write}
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
  const removal = useWrite(useDeletePersonnel())

  const remove = () =>
    void removal.send(
      { businessId, personnelId },
      { success: t('delete.success'), onDone: () => navigate(PERSONNEL_PATH, { replace: true }) },
    )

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
