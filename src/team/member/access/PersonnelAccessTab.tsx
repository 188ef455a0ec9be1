/*
 * Lets a viewer see and change a member's permission codes. The tab decides whether they may be
 * read and loads them; the editor keeps the unsaved choice in `useTicks` and derives from it which
 * role is marked. Roles and single checkboxes both end in `change`, so there is one set of ticks,
 * and the action bar saves it. The checkbox list appears only under the custom role.
 */
import { ConciergeBell, Info, Lock, Scissors, ShieldCheck, SlidersHorizontal } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { changeMemberPermissionsMutation } from '@/session/salon/personnel.mutations'
import { useMemberPermissions } from '@/session/salon/personnel.query'
import { findTicks } from '@/shared/ticks'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { InlineNotice } from '@/ui/InlineNotice'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { shortenName } from '@/ui/toasts/toast'
import { ChosenMark } from '../ChosenMark'
import { usePersonnelDetail } from '../PersonnelDetailContext'
import { PersonnelTabSkeleton } from '../PersonnelDetailSkeleton'
import { TicksActionBar } from '../TicksActionBar'
import { useTicks } from '../use-ticks'
import { GroupedMultiSelect } from './GroupedMultiSelect'
import {
  detectPermissionPreset,
  getPresetPermissionKeys,
  isPresetAvailable,
  PERMISSION_PRESET_IDS,
  type PermissionPresetId,
} from './permission-presets'
import { applyPermissionSelection, buildPermissionOptions, getAccessGroup } from './permission-rules'

type Codes = readonly string[]

/**
 * Indexed with each preset id when the rows are drawn, so a new preset needs an icon here.
 */
const PRESET_ICONS = {
  manager: <ShieldCheck aria-hidden />,
  receptionist: <ConciergeBell aria-hidden />,
  specialist: <Scissors aria-hidden />,
  custom: <SlidersHorizontal aria-hidden />,
}

/** What a member may do: one of the usual roles, or rights ticked one by one. */
export function PersonnelAccessTab() {
  const { businessId, personnel, canReadPermissionKeys } = usePersonnelDetail()
  const userId = personnel.member?.id
  const codes = useMemberPermissions(businessId, userId, { enabled: canReadPermissionKeys, refetchOnMount: 'always' })
  // A record without a linked user has no codes to read, and gets the same hint as a viewer who
  // may not read them. The query is called above this return to keep the hook order fixed, and
  // `enabled` holds it back for such a viewer.
  if (!canReadPermissionKeys || !userId) {
    return (
      <Container>
        <ManageHint />
      </Container>
    )
  }
  return (
    <Loaded query={codes} size="page" placeholder={<PersonnelTabSkeleton />}>
      {(stored) => <PersonnelAccessEditor memberUserId={userId} stored={stored} />}
    </Loaded>
  )
}

function ManageHint() {
  const { t } = useTranslation('personnel')
  const { fullName } = usePersonnelDetail()
  return <InlineNotice icon={<Lock />} message={t('detail.permissions.manageHint', { name: fullName })} />
}

interface PersonnelAccessEditorProps {
  memberUserId: string
  stored: Codes
}

function PersonnelAccessEditor({ memberUserId, stored }: PersonnelAccessEditorProps) {
  const { t } = useTranslation('personnel')
  const { businessId, fullName, canManagePermissionKeys, grantablePermissionKeys: grantable } = usePersonnelDetail()
  const mutation = changeMemberPermissionsMutation(businessId, memberUserId, grantable)
  const ticks = useTicks({ stored, mutation })
  const { awaited, chosen, tick } = ticks
  // The role pressed last, which the codes alone can't tell. Custom can hold the very codes of a
  // specialist, and two roles can come down to the same codes for a viewer with few rights.
  const [pressed, setPressed] = useState<PermissionPresetId | null>(null)
  // Derived on each render and not stored, so the marked role follows the ticks. It is null while
  // nothing is chosen, unless custom was pressed.
  const preset = detectPermissionPreset(chosen, grantable, pressed)

  // Callers give the whole wanted list; only its difference from what is chosen now is passed on
  // as ticks.
  const change = (next: Codes) => tick(findTicks(chosen, next))

  // Custom changes no codes: it opens the list with the present ticks as a starting point.
  // Pressing the role that is already marked leaves the ticks alone too.
  function choose(id: PermissionPresetId) {
    setPressed(id)
    if (id !== 'custom' && id !== preset) change(getPresetPermissionKeys(id, grantable))
  }

  const submit = () =>
    ticks.save({
      success: t('detail.accessTab.saveSuccess', { name: shortenName(fullName) }),
      // From here on the role is read from the codes again. A custom choice that equals a role is
      // then marked as that role, and its list closes.
      onDone: () => setPressed(null),
    })

  return (
    <Container className={canManagePermissionKeys ? 'pb-0' : undefined}>
      <PageContent className="gap-3">
        {preset === null && (
          <InlineNotice icon={<Info />} message={t('detail.accessTab.emptyBanner', { name: fullName })} />
        )}
        {!canManagePermissionKeys && <ManageHint />}
        <Section flush>
          <ActionList
            showDividers
            items={PERMISSION_PRESET_IDS.filter((id) => isPresetAvailable(id, grantable))}
            getKey={(id) => id}
            renderItem={(id) => (
              <ActionListItem
                grouped
                title={t(`detail.accessTab.presets.${id}.title`)}
                subtitle={
                  id === 'specialist' && awaited.length === 0
                    ? t('detail.accessTab.presets.specialist.subtitleRecommended')
                    : t(`detail.accessTab.presets.${id}.subtitle`)
                }
                subtitleClassName="line-clamp-2"
                leadingIcon={PRESET_ICONS[id]}
                leadingIconColor="primary"
                trailingIcon={<ChosenMark isChosen={id === preset} />}
                pressed={id === preset}
                disabled={!canManagePermissionKeys}
                onClick={() => choose(id)}
              />
            )}
          />
          {preset === 'custom' && (
            <div className="border-hairline border-t">
              <PermissionList
                assigned={awaited}
                codes={chosen}
                onChange={(next) => {
                  // Holds the list open. Without it, a tick that happens to complete a role, or
                  // the removal of the last one, would change `preset` and take the list away in
                  // the middle of the work.
                  setPressed('custom')
                  change(applyPermissionSelection(chosen, next, grantable))
                }}
              />
            </div>
          )}
        </Section>
      </PageContent>
      {canManagePermissionKeys && <TicksActionBar ticks={ticks} label={t('detail.accessTab.save')} onSave={submit} />}
    </Container>
  )
}

/**
 * `assigned` decides which rows exist and `codes` which of them are ticked, so unticking a box
 * doesn't remove its row.
 */
interface PermissionListProps {
  assigned: Codes
  codes: Codes
  onChange: (codes: Codes) => void
}

function PermissionList({ assigned, codes, onChange }: PermissionListProps) {
  const { t } = useTranslation('personnel')
  const { canManagePermissionKeys, grantablePermissionKeys } = usePersonnelDetail()
  // A row is locked for one of two reasons: the rule for that code makes it read-only, or the
  // viewer may not manage codes at all. In the second case the groups also lose their own
  // checkboxes, as `selectAllLabel` is undefined.
  const options = buildPermissionOptions(grantablePermissionKeys, assigned).map(({ key, label, readOnly }) => ({
    value: key,
    label,
    group: t(`detail.accessTab.groups.${getAccessGroup(key)}`),
    disabled: readOnly || !canManagePermissionKeys,
  }))
  if (options.length === 0) return <p className="p-card text-body-2 text-ink-3">{t('detail.permissions.empty')}</p>
  return (
    <GroupedMultiSelect
      options={options}
      value={codes}
      onChange={onChange}
      searchPlaceholder={t('detail.permissions.searchPlaceholder')}
      emptyText={t('detail.permissions.emptyFiltered')}
      selectAllLabel={canManagePermissionKeys ? t('detail.permissions.selectAll') : undefined}
    />
  )
}
