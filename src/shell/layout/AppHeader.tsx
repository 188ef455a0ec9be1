import { ArrowRight, Menu } from 'lucide-react'
import { type MouseEvent, type RefObject, useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { useOutageNotice } from '@/session/use-outage-notice'
import { SaveSign } from '@/session/writes/SaveSign'
import { joinClassNames } from '@/shared/class-names'
import { placeStandingNotice } from '@/ui/toasts/StandingNotice'
import { useBackNavigation } from '../page/use-back-navigation'
import { HeaderToolbar } from './HeaderToolbar'
import { ToolbarButton } from './ToolbarButton'

function subscribeToScroll(onChange: () => void) {
  window.addEventListener('scroll', onChange, { passive: true })
  return () => window.removeEventListener('scroll', onChange)
}

interface AppHeaderProps {
  title: string
  titleRef: RefObject<HTMLHeadingElement | null>
  /** Given where the header has to offer the menu itself. */
  onOpenMenu?: (event: MouseEvent<HTMLElement>) => void
  menuOpen: boolean
}

export function AppHeader({ title, titleRef, onOpenMenu, menuOpen }: AppHeaderProps) {
  const { t } = useTranslation(['common', 'settings'])
  const { pathname } = useLocation()
  const { back, goBack } = useBackNavigation()
  useOutageNotice()
  const isScrolled = useSyncExternalStore(subscribeToScroll, () => window.scrollY > 0)
  return (
    <header
      className={joinClassNames(
        'sticky top-0 z-30 border-b pt-(--kavendo-safe-area-top) transition-colors duration-160',
        // Until the page scrolls, the header stands on whatever the page lays behind it.
        isScrolled ? 'border-line bg-canvas' : 'border-transparent',
      )}
    >
      {/* The icons stand on the page's text edge; the room around them reaches beyond it. */}
      <div className="mx-auto flex h-[calc(var(--main-header-height)-1px)] w-full max-w-[1144px] items-center ps-7 pe-4.25 md:ps-12 md:pe-9.25">
        {back && (
          // Each page's own: the second half of a double tap must not leave the page that it leads to.
          <ToolbarButton key={pathname} label={t('back')} onClick={goBack} className="-ms-2.75 me-1">
            <ArrowRight className="ltr:rotate-180" />
          </ToolbarButton>
        )}
        <div className="relative flex min-w-0 flex-1 items-center self-stretch">
          <h1
            ref={titleRef}
            tabIndex={-1}
            className="min-w-0 flex-auto truncate font-semibold text-ink text-title-3 outline-none"
          >
            {title}
          </h1>
          <SaveSign />
          {/* At a desk there is room beside the title. */}
          <div
            ref={placeStandingNotice}
            className="flex items-center empty:hidden max-md:@container max-md:absolute max-md:inset-y-0 max-md:start-0 max-md:end-1.5 md:me-4"
          />
        </div>
        <HeaderToolbar hideChromeActions={back !== undefined} />
        {onOpenMenu && (
          <ToolbarButton
            label={t('settings:more')}
            onClick={onOpenMenu}
            aria-haspopup="dialog"
            aria-expanded={menuOpen}
          >
            <Menu />
          </ToolbarButton>
        )}
      </div>
    </header>
  )
}
