/*
 * Renders one titled group of menu entries, filtered by permission, and passes a pressed entry to
 * the shared menu actions. Rows and the changelog dialog read the same context, so they must be
 * rendered inside SettingsMenuProvider. An entry can also carry a badge: a coming-soon mark or the
 * live state of online booking.
 */
import { ChevronLeft } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { Badge } from '@/ui/Badge'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ChangelogDialog } from '../changelog/ChangelogDialog'
import { getVisibleSectionItems, type SettingsMenuItem, type SettingsMenuSection } from '../navigation/settings-menu'
import { useSettingsMenuActionsContext } from './SettingsMenuContext'

export function SettingsSection({ section }: { section: SettingsMenuSection }) {
  const { t } = useTranslation('settings')
  const titleId = useId()
  // Filtering comes before the markup, so a section whose entries are all hidden leaves no lone
  // heading behind.
  const items = getVisibleSectionItems(section, usePermissions().hasPermission)
  if (items.length === 0) return null
  return (
    <section aria-labelledby={titleId} data-tour={section.tourAnchor} className="flex flex-col gap-2">
      <h2 id={titleId} className="px-4 text-caption text-ink-3">
        {t(section.titleKey)}
      </h2>
      <Section flush>
        <ActionList
          size="sm"
          items={items}
          getKey={({ titleKey }) => titleKey}
          renderItem={(item) => <SettingsItemRow item={item} />}
          showDividers
          dividerClassName="ms-14.75"
        />
      </Section>
    </section>
  )
}

function SettingsItemRow({ item }: { item: SettingsMenuItem }) {
  const { t } = useTranslation(['settings', 'common'])
  // The clearing flag is shared by every row, which is why a row must also check its own action
  // type before it shows progress.
  const { runMenuAction, isClearingCache } = useSettingsMenuActionsContext()
  const { titleKey, subtitleKey, icon: Icon, tone, action, previewId } = item
  // Such an entry stays in the list but is inert: greyed title, no chevron and no click handler.
  // Its badge also takes precedence over a booking preview.
  const isComingSoon = action.type === 'coming-soon'
  const isLoading = isClearingCache && action.type === 'clear-cache'
  return (
    <ActionListItem
      grouped
      title={t(titleKey)}
      subtitle={subtitleKey && t(subtitleKey)}
      leadingIcon={<Icon aria-hidden />}
      leadingIconColor={tone}
      loading={isLoading}
      loadingLabel={t('menu.clearCacheLoading')}
      className={isLoading ? 'cursor-progress' : undefined}
      titleClassName={isComingSoon ? 'text-disabled' : undefined}
      badge={
        isComingSoon ? <Badge variant="secondary">{t('common:comingSoon')}</Badge> : previewId && <BookingStatus />
      }
      trailingIcon={!isComingSoon && <ChevronLeft aria-hidden />}
      onClick={isComingSoon ? undefined : () => runMenuAction(item)}
    />
  )
}

/** Says nothing when the record could not be read: online booking may well be on. */
function BookingStatus() {
  const { t } = useTranslation('settings')
  const { settings, isLoading } = useBookingSettings()
  // Settings already read win over the loading flag, so a later reload doesn't replace the known
  // state with the loading text. With none read, loading shows that text and anything else shows
  // nothing.
  if (!settings && !isLoading) return null
  const text = settings ? t(settings.bookingEnabled ? 'bookingEnabled' : 'bookingDisabled') : t('previewLoading')
  return <span className="max-w-40 truncate text-caption text-ink-3">{text}</span>
}

/**
 * The dialog's open state lives in the provider, because the row that opens it and the dialog
 * itself are rendered apart. Closing it here lowers the same flag that the 'changelog' action
 * raised.
 */
export function SettingsChangelogSheet() {
  const { showChangelog, setShowChangelog } = useSettingsMenuActionsContext()
  return <ChangelogDialog manualOpen={showChangelog} onManualClose={() => setShowChangelog(false)} />
}
