/*
 * Shows the settings for publishing the booking page: the on/off switch, the address, the sharing
 * rows and links to related settings. BookingPage hands the settings to WebsitePublishSections,
 * which spreads them over the groups. useOnlineBookingPage supplies the switch's state and the
 * shared `sectionsDisabled` flag, which also blocks editing the address and sharing while the
 * switch is being saved. The address sheet is opened from AddressGroup but rendered at the end of
 * the sections, with its state held by their common parent.
 */
import { ChevronLeft, Eye, Pencil } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import type { BookingSettingsView } from '@/session/salon/booking-settings'
import { openInNewWindow } from '@/shared/device/share-links'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { BookingPage } from '../page/BookingPage'
import { BookingSettingRow } from '../page/BookingSettingRow'
import { BookingAddressSheet } from './BookingAddressSheet'
import { BookingShareList } from './BookingShareList'
import { useOnlineBookingPage } from './use-online-booking-page'

/**
 * The settings come through a render function, so the sections' hooks run in a component that has
 * settings from its first render.
 */
export function WebsiteSettingsPage() {
  return <BookingPage variant="website">{(settings) => <WebsitePublishSections settings={settings} />}</BookingPage>
}

/**
 * The share list is left out while there is no bookingUrl, so it can take the link as a plain
 * string. A null slug becomes the empty text that the address sheet expects.
 */
function WebsitePublishSections({ settings }: { settings: BookingSettingsView }) {
  const { t } = useTranslation('booking', { keyPrefix: 'website' })
  const { bookingEnabled, bookingUrl, slug } = settings
  // Two values describe the same setting. The switch follows `isActive` from the autosave, while
  // the badge, the hint and the share list read the stored `bookingEnabled`, so they may differ
  // while a change is being saved.
  const { isActive, isActivationSaving, sectionsDisabled, onActivationChange } = useOnlineBookingPage(settings)
  // The sheet has a single subject, so 'address' merely marks that it was asked for. Until then it
  // isn't mounted and its hooks don't run. `opening` is the sheet's key: when it changes, React
  // mounts a new sheet with fresh form state instead of reusing the old one.
  const address = useSheetSubject<'address'>()
  return (
    <>
      <LabeledGroup label={t('publishGroup')}>
        <Section flush tourAnchor={TOUR_ANCHORS.websitePublishStatus}>
          <BookingSettingRow
            title={t('statusLabel')}
            description={t(bookingEnabled ? 'activeHint' : 'inactiveHint')}
            badge={
              <Badge size="sm" variant={bookingEnabled ? 'success' : 'outline'}>
                {t(bookingEnabled ? 'active' : 'inactive')}
              </Badge>
            }
          >
            <Switch
              aria-label={t('statusLabel')}
              checked={isActive}
              disabled={sectionsDisabled}
              loading={isActivationSaving}
              onCheckedChange={onActivationChange}
            />
          </BookingSettingRow>
        </Section>
      </LabeledGroup>
      <div data-tour={TOUR_ANCHORS.websitePublishLink} className="flex flex-col gap-7">
        <AddressGroup bookingUrl={bookingUrl} disabled={sectionsDisabled} onEdit={() => address.show('address')} />
        {bookingUrl && (
          <BookingShareList bookingUrl={bookingUrl} isActive={bookingEnabled} disabled={sectionsDisabled} />
        )}
      </div>
      <ContentGroup />
      {address.subject && (
        <BookingAddressSheet
          key={address.opening}
          open={address.isOpen}
          onOpenChange={address.setIsOpen}
          slug={slug ?? ''}
        />
      )}
    </>
  )
}

interface AddressGroupProps {
  /**
   * Null while there is no address. The group then shows the empty text, names its pencil button
   * "set" instead of "edit", and changes its footer.
   */
  bookingUrl: string | null
  disabled: boolean
  onEdit: () => void
}

/**
 * The two buttons are blocked by different things: editing by `disabled`, the preview by a missing
 * link alone. Someone who can't edit the settings can therefore still open the page.
 */
function AddressGroup({ bookingUrl, disabled, onEdit }: AddressGroupProps) {
  const { t } = useTranslation('booking', { keyPrefix: 'website' })
  // The const assertion keeps 'outline' and 'sm' as literal types, which spreading them into
  // Button's props relies on.
  const iconButton = { variant: 'outline', size: 'sm', icon: true } as const
  return (
    <LabeledGroup label={t('addressGroup')} footer={t(bookingUrl ? 'slugHint' : 'addressEmptyHint')}>
      <Section flush>
        <div dir="ltr" className="flex min-h-16 items-center gap-2 px-card text-body-2">
          {bookingUrl ? (
            <p className="min-w-0 flex-1 truncate font-latin text-ink">{bookingUrl}</p>
          ) : (
            <p className="min-w-0 flex-1 truncate text-ink-3">{t('addressEmpty')}</p>
          )}
          <Button
            {...iconButton}
            aria-label={t(bookingUrl ? 'editAddress' : 'setAddress')}
            disabled={disabled}
            onClick={onEdit}
          >
            <Pencil aria-hidden />
          </Button>
          <Button
            {...iconButton}
            aria-label={t('preview')}
            disabled={!bookingUrl}
            onClick={() => bookingUrl && openInNewWindow(bookingUrl)}
          >
            <Eye aria-hidden />
          </Button>
        </div>
      </Section>
    </LabeledGroup>
  )
}

/**
 * The labels are translation keys. As literals, they let `t` check them against the known texts,
 * where a plain string would lose that. The paths double as list keys, so they must differ from
 * one another.
 */
const CONTENT_LINKS = [
  { label: 'profileLinkLabel', path: SETTINGS_PATHS.businessProfile },
  { label: 'appearanceLinkLabel', path: SETTINGS_PATHS.websiteAppearance },
] as const

/**
 * This group takes no settings and isn't disabled with the others, since its rows only navigate.
 */
function ContentGroup() {
  const { t } = useTranslation('booking', { keyPrefix: 'website' })
  const navigate = useNavigate()
  return (
    <LabeledGroup label={t('profileGroup')} footer={t('profileHint')}>
      <Section flush>
        <ActionList
          size="sm"
          showDividers
          items={CONTENT_LINKS}
          getKey={({ path }) => path}
          renderItem={({ label, path }) => (
            <ActionListItem
              grouped
              title={t(label)}
              trailingIcon={<ChevronLeft aria-hidden />}
              onClick={() => navigate(path)}
            />
          )}
        />
      </Section>
    </LabeledGroup>
  )
}
