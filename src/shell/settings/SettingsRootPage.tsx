/*
 * Lays out the settings page: account and campaign first, then the menu sections, then help and
 * logout. The provider wraps it all because every SettingsSection reads the menu actions from
 * context and throws without it. The help link and the logout row navigate on their own and don't
 * use that context.
 */
import { ChevronLeft, CircleQuestionMark, LogOut } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { Container } from '@/ui/Container'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { SETTINGS_MENU_SECTIONS } from '../navigation/settings-menu'
import { AUTH_ROUTES } from '../places/auth-paths'
import { ReferralPromotionBanner } from './ReferralPromotionBanner'
import { SettingsAccountSection } from './SettingsAccountSection'
import { SettingsMenuProvider } from './SettingsMenuContext'
import { SettingsSection } from './SettingsSection'

export function SettingsRootPage() {
  // On large screens the content flows in two columns, where each direct child is kept whole and
  // spaced by its bottom margin. The wrapping divs make one child of two parts, so the account
  // stays with the campaign banner and help stays with logout.
  return (
    <SettingsMenuProvider>
      <Container>
        <PageContent className="lg:block lg:columns-2 lg:gap-7 lg:*:mb-7 lg:*:break-inside-avoid">
          <div className="flex flex-col gap-3">
            <SettingsAccountSection />
            <ReferralPromotionBanner />
          </div>
          {SETTINGS_MENU_SECTIONS.map((section) => (
            <SettingsSection key={section.titleKey} section={section} />
          ))}
          <div className="flex flex-col gap-3">
            <SettingsHelpBanner />
            <SettingsLogoutRow />
          </div>
        </PageContent>
      </Container>
    </SettingsMenuProvider>
  )
}

/**
 * A real link rather than a row with a click handler, so it can be opened in a new tab. It goes
 * straight to the form for a new ticket.
 */
function SettingsHelpBanner() {
  const { t } = useTranslation('settings')
  return (
    <Link
      to="/tickets/create"
      className="flex items-center gap-3 rounded-card border border-accent-edge bg-accent-tint p-card text-accent-deep focus-ring active:bg-accent-edge"
    >
      <CircleQuestionMark aria-hidden className="size-5 shrink-0" strokeWidth={1.75} />
      <span className="min-w-0 flex-1">
        <span className="block font-semibold text-body-2">{t('helpBanner.title')}</span>
        <span className="block text-caption">{t('helpBanner.message')}</span>
      </span>
      <ChevronLeft aria-hidden className="size-5 shrink-0" strokeWidth={1.75} />
    </Link>
  )
}

function SettingsLogoutRow() {
  const { t } = useTranslation('settings')
  // Logging out happens at the route, not here; this row only goes there. Replacing the history
  // entry keeps Back from returning to this settings page.
  const navigate = useNavigate()
  return (
    <Section flush>
      <ActionListItem
        grouped
        size="sm"
        title={t('logout')}
        titleClassName="text-danger"
        leadingIcon={<LogOut aria-hidden />}
        leadingIconColor="destructive"
        onClick={() => navigate(AUTH_ROUTES.logout, { replace: true })}
      />
    </Section>
  )
}
