/*
 * Draws the hub's two cards of links, the tools and the shortcuts. `hub-rules` picks the links
 * that the user's permissions open, and each becomes a `LinkRow` that navigates on click. The
 * maintenance tile is the one that reads data, to put a live count in its second line.
 */
import { BellRing, ChartColumn, ChevronLeft, MessageSquareText, Star, Timer } from 'lucide-react'
import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { useMaintenanceDueQuery } from '@/appointments/visit-data/maintenance-due.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import { i18n } from '@/texts'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionListItem, type ActionListItemProps } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import {
  buildShortcutItems,
  buildToolTiles,
  getMaintenanceTileState,
  readListTotal,
  type ShortcutItem,
  type ToolTile,
} from './hub-rules'

/**
 * Keyed by the ids of both link types, so a new id in `hub-rules` needs an icon here. The two
 * feedback tiles share an id and so a star.
 */
const ICONS = {
  maintenance: Timer,
  'bulk-sms': MessageSquareText,
  feedback: Star,
  reports: ChartColumn,
  'auto-messages': BellRing,
}

/** Rows of one card on a phone, its columns at a desk. */
function LinkGroup({ label, children }: { label: string; children: ReactNode[] }) {
  // With no permitted links the whole card goes, so no heading stands above an empty box.
  if (children.length === 0) return null
  return (
    <LabeledGroup label={label}>
      <Section flush>
        <ul className="grid divide-hairline max-lg:divide-y lg:auto-cols-fr lg:grid-flow-col lg:divide-x">
          {children}
        </ul>
      </Section>
    </LabeledGroup>
  )
}

/**
 * `looks` is spread last and wins over the defaults. That is how the maintenance tile replaces the
 * hint, even with null.
 */
function LinkRow({ link, ...looks }: { link: ToolTile | ShortcutItem } & ActionListItemProps) {
  const navigate = useNavigate()
  const Icon = ICONS[link.id]
  return (
    <li className="min-w-0">
      <ActionListItem
        grouped
        title={i18n.t(link.title)}
        subtitle={link.hint && i18n.t(link.hint)}
        leadingIcon={<Icon aria-hidden />}
        trailingIcon={<ChevronLeft aria-hidden />}
        onClick={() => navigate(link.path)}
        {...looks}
      />
    </li>
  )
}

/**
 * A component of its own, so that the count is requested only when the tile is shown, which takes
 * the right to read appointments.
 */
function MaintenanceTile({ tile }: { tile: ToolTile }) {
  // Only the total in the meta is wanted, so one row is enough: with 12 due, one row comes back
  // beside a total of 12.
  const { data, isLoading, isSuccess } = useMaintenanceDueQuery(useBusinessId(), { page: 1, limit: 1 })
  const total = readListTotal(data?.meta)
  const state = getMaintenanceTileState({ isLoading, isSuccess, total })
  // All four lines are built on each render, whatever the state. Hence the `?? 0`, though `due`
  // itself implies a number above 0.
  const lines = {
    loading: <Skeleton className="my-0.75 h-3.5 w-24 rounded-small" />,
    unknown: null,
    due: i18n.t('customers:hub.maintenanceDue', { count: formatNumber(total ?? 0) }),
    none: i18n.t('customers:hub.maintenanceClear'),
  }
  return <LinkRow link={tile} subtitle={lines[state]} leadingIconColor={state === 'due' ? 'gold' : 'primary'} />
}

/**
 * The id can serve as the key because `buildToolTiles` gives at most one of the two feedback
 * tiles.
 */
export function CustomerToolsCard() {
  const { hasPermission } = usePermissions()
  return (
    <LinkGroup label={i18n.t('customers:hub.toolsTitle')}>
      {buildToolTiles(hasPermission).map((tile) =>
        tile.id === 'maintenance' ? (
          <MaintenanceTile key={tile.id} tile={tile} />
        ) : (
          <LinkRow key={tile.id} link={tile} leadingIconColor="primary" />
        ),
      )}
    </LinkGroup>
  )
}

export function CustomerShortcutsCard() {
  const { hasPermission } = usePermissions()
  return (
    <LinkGroup label={i18n.t('customers:hub.manageTitle')}>
      {buildShortcutItems(hasPermission).map((item) => (
        <LinkRow key={item.id} link={item} size="sm" />
      ))}
    </LinkGroup>
  )
}
