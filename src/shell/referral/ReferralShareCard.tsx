/*
 * Lets the user pass on the referral code and link, and explains the scheme in three steps. After
 * loading, `WaysToShare` offers a copy button for each value and three ways to send the link:
 * WhatsApp, Telegram and `shareReferralLink`. Copying and sharing report through the same two
 * helpers, which show a toast and, on success, mark the copied row. That mark is the one piece of
 * state here, and a timer takes it away.
 */
import { Check, Copy } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { writeClipboardText } from '@/shared/device/clipboard'
import { buildTelegramShareUrl, buildWhatsAppShareUrl, openInNewWindow } from '@/shared/device/share-links'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'
import { toast } from '@/ui/toasts/toast'
import { shareReferralLink, stripUrlScheme } from './referral-share'

const COPIED_FEEDBACK_MS = 2000
const REFERRAL_STEP_KEYS = ['howItWorks.step1Title', 'howItWorks.step2Title', 'howItWorks.step3Title'] as const

interface Invitation {
  code: string
  shareUrl: string
}

/**
 * The steps stay outside the loading branch, as they need nothing from the summary. `WaysToShare`
 * is mounted only once loading is over, so its state starts empty then.
 */
export function ReferralShareCard({ isLoading, ...invitation }: Invitation & { isLoading: boolean }) {
  const { t } = useTranslation('referral')
  return (
    <Section title={t('share.title')} className="flex flex-col gap-2">
      {isLoading ? (
        <>
          <Skeleton className="h-16 rounded-control" />
          <Skeleton className="h-16 rounded-control" />
          <Skeleton className="mt-1 h-11 rounded-control" />
        </>
      ) : (
        <WaysToShare {...invitation} />
      )}
      <ol className="mt-2 grid grid-cols-3 gap-2 border-hairline border-t pt-4">
        {REFERRAL_STEP_KEYS.map((key, index) => (
          <li key={key} className="flex flex-col items-center gap-1 text-center text-caption text-ink-2">
            <span className="flex size-7 items-center justify-center rounded-full bg-sunken pt-px font-semibold text-ink">
              {toPersianDigits(index + 1)}
            </span>
            {t(key)}
          </li>
        ))}
      </ol>
    </Section>
  )
}

type Copyable = 'code' | 'link'

function WaysToShare({ code, shareUrl }: Invitation) {
  const { t } = useTranslation('referral')
  // An object, so that copying the same value again starts the wait anew.
  const [copied, setCopied] = useState<{ what: Copyable } | null>(null)
  // Clearing the old timer keeps it from ending a newer mark. With the code copied at 0 ms and the
  // link at 1500 ms, the link stays marked until 3500 ms; the first timer would have ended that at
  // 2000 ms. Leaving the page clears the timer too.
  useEffect(() => {
    if (!copied) return
    const timer = setTimeout(() => setCopied(null), COPIED_FEEDBACK_MS)
    return () => clearTimeout(timer)
  }, [copied])

  const tellCopied = (what: Copyable) => {
    setCopied({ what })
    toast.success(t(what === 'code' ? 'share.copyCodeSuccess' : 'share.copyLinkSuccess'))
  }
  const tellNotCopied = () => toast.error(t('share.copyError'))
  const copy = async (what: Copyable) => {
    // The clipboard may refuse, so success is told only after the write has reported it.
    if (await writeClipboardText(what === 'code' ? code : shareUrl)) tellCopied(what)
    else tellNotCopied()
  }
  const share = () =>
    shareReferralLink({
      shareUrl,
      shareText: t('share.shareText'),
      shareTitle: t('title'),
      // Sharing can end in a copy of the link, and the link row then gets the same mark as with
      // its own button.
      onCopySuccess: () => tellCopied('link'),
      onError: tellNotCopied,
    })
  const whatsApp = buildWhatsAppShareUrl(t('share.whatsappBody', { url: shareUrl }))
  const telegram = buildTelegramShareUrl(shareUrl, t('share.telegramBody'))

  // The link row shows the address without its scheme, but `copy` hands over the full `shareUrl`.
  return (
    <>
      <CopyValueRow
        label={t('share.codeLabel')}
        value={code}
        valueClassName="font-semibold"
        buttonLabel={t('share.copyCode')}
        isCopied={copied?.what === 'code'}
        onCopy={() => copy('code')}
      />
      <CopyValueRow
        label={t('share.linkLabel')}
        value={stripUrlScheme(shareUrl)}
        buttonLabel={t('share.copyLink')}
        isCopied={copied?.what === 'link'}
        onCopy={() => copy('link')}
      />
      <div className="mt-1 grid grid-cols-3 gap-2 *:px-0">
        <Button variant="outline" disabled={!shareUrl} onClick={() => openInNewWindow(whatsApp)}>
          {t('share.whatsapp')}
        </Button>
        <Button variant="outline" disabled={!shareUrl} onClick={() => openInNewWindow(telegram)}>
          {t('share.telegram')}
        </Button>
        <Button disabled={!shareUrl} onClick={share}>
          {t('share.share')}
        </Button>
      </div>
    </>
  )
}

interface CopyValueRowProps {
  label: string
  value: string
  valueClassName?: string
  buttonLabel: string
  isCopied: boolean
  onCopy: () => void
}

/**
 * An empty value shows as a dash and can't be copied. While the tick is shown, the button loses
 * its `aria-label`, because that would hide the visible word for copied from screen readers. The
 * value runs left to right, whatever the direction of the page.
 */
function CopyValueRow({ label, value, valueClassName, buttonLabel, isCopied, onCopy }: CopyValueRowProps) {
  const { t } = useTranslation('referral')
  return (
    <div className="flex h-16 items-center justify-between gap-3 rounded-control bg-sunken px-3.5">
      <div className="flex min-w-0 flex-col items-start">
        <span className="text-caption text-ink-3">{label}</span>
        <span
          dir="ltr"
          className={joinClassNames('max-w-full truncate font-latin text-body-2 text-ink', valueClassName)}
        >
          {value || '—'}
        </span>
      </div>
      <Button
        variant="outline"
        size="sm"
        icon={!isCopied}
        aria-label={isCopied ? undefined : buttonLabel}
        disabled={!value}
        onClick={onCopy}
      >
        {isCopied ? <Check aria-hidden className="text-settled" /> : <Copy aria-hidden />}
        {isCopied && t('share.copied')}
      </Button>
    </div>
  )
}
