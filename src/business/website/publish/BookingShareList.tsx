/*
 * Offers four ways to pass on the booking link: copying it, sharing it through WhatsApp or
 * Telegram, and showing it as a QR code. The rows are plain data, and one renderer turns them into
 * list items. The first three act at once, while the QR row sets a flag that useLateSheet takes
 * together with the loader of the sheet's module.
 */
import { ChevronLeft, Copy, MessageCircle, QrCode, Send } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { writeClipboardText } from '@/shared/device/clipboard'
import { buildTelegramShareUrl, buildWhatsAppShareUrl, openInNewWindow } from '@/shared/device/share-links'
import { useLateSheet } from '@/shell/page/LateSheet'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { toast } from '@/ui/toasts/toast'

/**
 * The dynamic import keeps the QR sheet and its drawing code out of this module's own bundle.
 */
const loadQrSheet = () => import('../qr-card/BookingQrSheet')

interface BookingShareListProps {
  bookingUrl: string
  /**
   * While false, a hint appears above the rows, but the rows still work. It is `disabled` that
   * blocks them.
   */
  isActive: boolean
  disabled: boolean
}

export function BookingShareList({ bookingUrl, isActive, disabled }: BookingShareListProps) {
  const { t } = useTranslation('booking', { keyPrefix: 'website' })
  const [isQrOpen, setIsQrOpen] = useState(false)
  // The opening flag lives here, and the hook gets its setter too. The sheet is rendered once
  // `qr.module` is there; until then the QR row can show `isOpening` as its loading state.
  const qr = useLateSheet(loadQrSheet, { open: isQrOpen, onOpenChange: setIsQrOpen })

  // writeClipboardText reports its outcome as a boolean, which picks the toast.
  const copy = async () => {
    if (await writeClipboardText(bookingUrl)) toast.success(t('copySuccess'))
    else toast.error(t('copyError'))
  }
  // The WhatsApp text has the link placed inside it by the translation, whereas the Telegram
  // builder takes link and text separately.
  const whatsApp = buildWhatsAppShareUrl(t('whatsappBody', { url: bookingUrl }))
  const telegram = buildTelegramShareUrl(bookingUrl, t('telegramBody'))
  // The id serves as the list key, and 'qr' also decides which row gets the chevron and the
  // loading state. Renaming it means changing renderItem too.
  const rows = [
    { id: 'copy', title: t('copyLink'), Icon: Copy, onClick: copy },
    { id: 'whatsapp', title: t('shareWhatsapp'), Icon: MessageCircle, onClick: () => openInNewWindow(whatsApp) },
    { id: 'telegram', title: t('shareTelegram'), Icon: Send, onClick: () => openInNewWindow(telegram) },
    { id: 'qr', title: t('shareQr'), Icon: QrCode, onClick: () => setIsQrOpen(true) },
  ]

  return (
    <LabeledGroup label={t('shareGroup')} footer={t('shareHint')}>
      {!isActive && <p className="px-4 text-caption text-waiting">{t('inactiveShareHint')}</p>}
      <Section flush>
        <ActionList
          showDividers
          items={rows}
          getKey={({ id }) => id}
          renderItem={({ id, title, Icon, onClick }) => (
            <ActionListItem
              grouped
              title={title}
              leadingIcon={<Icon aria-hidden />}
              leadingIconColor="primary"
              trailingIcon={id === 'qr' && <ChevronLeft aria-hidden />}
              loading={id === 'qr' && qr.isOpening}
              disabled={disabled}
              onClick={onClick}
            />
          )}
        />
      </Section>
      {qr.module && <qr.module.BookingQrSheet {...qr.sheet} bookingUrl={bookingUrl} />}
    </LabeledGroup>
  )
}
