import { ChevronLeft } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { useBookingSettings } from '@/session/salon/BookingSettingsContext'
import { joinClassNames } from '@/shared/class-names'
import { Badge } from '@/ui/Badge'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ChangelogDialog } from '../changelog/ChangelogDialog'
import type { SettingsMenuItem } from '../navigation/settings-menu'
import { SETTINGS_ITEM_COLORS } from '../navigation/settings-menu-look'
import type { TourAnchor } from '../places/tour-anchors'
import { useSettingsMenuActionsContext } from './SettingsMenuContext'

interface SettingsSectionProps {
  title: string
  items: readonly SettingsMenuItem[]
  tourAnchor?: TourAnchor
}

export function SettingsSection({ title, items, tourAnchor }: SettingsSectionProps) {
  const titleId = useId()
  if (items.length === 0) return null
  const hasIcons = items.some(({ icon }) => icon)
  return (
    <section aria-labelledby={titleId} data-tour={tourAnchor} className="flex flex-col gap-2">
      <h2 id={titleId} className="px-4 text-caption text-ink-3">
        {title}
      </h2>
      <Section flush>
        <ActionList
          size="sm"
          items={items}
          getKey={({ id }) => id}
          renderItem={(item) => <SettingsItemRow item={item} />}
          showDividers
          dividerClassName={joinClassNames(hasIcons && 'ms-14.75')}
        />
      </Section>
    </section>
  )
}

function SettingsItemRow({ item }: { item: SettingsMenuItem }) {
  const { t } = useTranslation(['settings', 'common'])
  const { runMenuAction, isItemLoading } = useSettingsMenuActionsContext()
  const { id, titleKey, subtitleKey, icon: Icon, action, previewId } = item
  const isComingSoon = action.type === 'coming-soon'
  const isLoading = isItemLoading(id)
  return (
    <ActionListItem
      grouped
      title={t(titleKey)}
      subtitle={subtitleKey && t(subtitleKey)}
      leadingIcon={Icon && <Icon aria-hidden />}
      leadingIconColor={SETTINGS_ITEM_COLORS[id]}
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
  if (!settings && !isLoading) return null
  const text = settings ? t(settings.bookingEnabled ? 'bookingEnabled' : 'bookingDisabled') : t('previewLoading')
  return <span className="max-w-40 truncate text-caption text-ink-3">{text}</span>
}

export function SettingsChangelogSheet() {
  const { showChangelog, setShowChangelog } = useSettingsMenuActionsContext()
  return <ChangelogDialog manualOpen={showChangelog} onManualClose={() => setShowChangelog(false)} />
}
