import { useQueryClient } from '@tanstack/react-query'
import { Trash2, UserRoundCheck, UserRoundX } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { BUSINESSES_QUERY_KEY } from '@/session/query-keys'
import { useDeletePersonnel, useUpdatePersonnel } from '@/session/salon/personnel.mutations'
import { useWrite } from '@/session/use-write'
import { RowDivider } from '@/shell/account/ProfileRow'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem } from '@/ui/lists/ActionList'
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
  const cache = useQueryClient()
  const { businessId, personnelId, personnel, fullName, isOwnRecord } = usePersonnelDetail()
  const [isAsking, setIsAsking] = useState(false)
  const toggle = useWrite(useUpdatePersonnel())

  async function setActive(isActive: boolean) {
    setIsAsking(false)
    const isDone = await toggle.send(
      { businessId, personnelId, body: { isActive } },
      { success: t(isActive ? 'actions.activateSuccess' : 'actions.deactivateSuccess') },
    )
    // Who deactivates herself loses the business.
    if (isDone && isOwnRecord) void cache.invalidateQueries({ queryKey: BUSINESSES_QUERY_KEY })
  }

  return (
    <>
      {personnel.isActive ? (
        <ActionListItem
          grouped
          size="sm"
          title={t('detail.moreMenu.deactivateTitle')}
          leadingIcon={<UserRoundX aria-hidden />}
          loading={toggle.isPending}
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
          loading={toggle.isPending}
          onClick={() => setActive(true)}
        />
      )}
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        variant="warning"
        title={t('detail.moreMenu.deactivateConfirmTitle')}
        description={t('detail.moreMenu.deactivateConfirmDescription', { name: fullName })}
        confirmLabel={t('actions.deactivate')}
        isBusy={toggle.isPending}
        onConfirm={() => setActive(false)}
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

  function remove() {
    setIsAsking(false)
    void removal.send(
      { businessId, personnelId },
      { success: t('delete.success'), onDone: () => navigate(PERSONNEL_PATH, { replace: true }) },
    )
  }

  return (
    <>
      <ActionListItem
        grouped
        size="sm"
        title={t('detail.moreMenu.removeTitle')}
        titleClassName="text-danger"
        leadingIcon={<Trash2 aria-hidden />}
        leadingIconColor="destructive"
        loading={removal.isPending}
        onClick={() => setIsAsking(true)}
      />
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        title={t('detail.moreMenu.removeConfirmTitle')}
        description={t('detail.moreMenu.removeConfirmDescription', { name: fullName })}
        confirmLabel={t('detail.moreMenu.removeConfirmButton')}
        busyLabel={t('delete.deleting')}
        isBusy={removal.isPending}
        onConfirm={remove}
      />
    </>
  )
}
