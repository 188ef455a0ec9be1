/*
 * Shows the sentence on terms and privacy, with a link to each document on the public site.
 */
import { ArrowUpLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { appConfig } from '@/shared/app-config'

/**
 * Opens a new tab, so the sign-in keeps what was typed. The arrow is drawn for right-to-left text
 * and mirrored for left-to-right.
 */
function PublicPageLink({ path, children }: { path: string; children: ReactNode }) {
  return (
    <a
      href={`${appConfig.publicSite.origin}${path}`}
      target="_blank"
      rel="noopener noreferrer"
      className="press-area inline-flex items-center gap-1 rounded-small font-semibold text-ink focus-ring"
    >
      {children}
      <ArrowUpLeft aria-hidden strokeWidth={1.75} className="size-4 text-ink-3 ltr:-scale-x-100" />
    </a>
  )
}

/**
 * The links sit between separate texts, so a translation can change the words but not the order of
 * the links.
 */
export function TermsNotice() {
  const { t } = useTranslation('auth')
  return (
    <p className="text-caption text-ink-3">
      {t('entry.termsPrefix')} <PublicPageLink path="/terms-and-conditions">{t('entry.termsLink')}</PublicPageLink>{' '}
      {t('entry.termsAnd')} <PublicPageLink path="/privacy-policy">{t('entry.privacyLink')}</PublicPageLink>{' '}
      {t('entry.termsSuffix')}
    </p>
  )
}
