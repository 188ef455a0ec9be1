/*
 * Draws the whole menu, for the drawer as well as for the place beside the page; `onDismiss` tells
 * the two apart. The address decides which entry is marked: the closest link is found first,
 * `currentState` turns it into `aria-current`, and the effect then looks for that attribute to
 * scroll the entry into view. Clicks pass the handler on the outer element before they reach a
 * link.
 */
import { ChevronsUpDown, CircleUserRound, LogOut, Store } from 'lucide-react'
import { type MouseEvent, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { createPath, Link, useLocation } from 'react-router'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '@/ui/Button'
import { AUTH_ROUTES } from '../places/auth-paths'
import { TOUR_ANCHORS } from '../places/tour-anchors'
import { NavigationLink } from './NavigationLink'
import { findClosestLink, type NavigationSection, type NavigationTarget } from './navigation-sections'

/**
 * This link isn't among those given to `findClosestLink`, so it is marked on an exact match and
 * not for pages below it.
 */
const PROFILE_PATH = '/profile'

interface NavigationPanelProps {
  sections: NavigationSection[]
  /** Absent for members who may not book. */
  createLink?: NavigationTarget
  workspaceName: string
  accountName: string
  /** Given when the panel is a drawer: its links then take the place of the drawer's own history entry. */
  onDismiss?: () => void
}

/** Whether a click would open its link here, and not in another tab. */
const isPlainClick = (event: MouseEvent) =>
  event.button === 0 && !event.metaKey && !event.ctrlKey && !event.shiftKey && !event.altKey

/** Not by `scrollIntoView`, which also moves the place where the Tab key starts. */
function revealCurrentLink(list: HTMLElement): void {
  // Searches the scrolling list alone. If the marked entry is the create button or the profile
  // link, which stand outside it, nothing is found and nothing moves.
  const link = list.querySelector('[aria-current]')?.getBoundingClientRect()
  const { top, bottom, height } = list.getBoundingClientRect()
  // Moves only when the link is cut off or out of sight, and then centres it. With the list's top
  // at 100 and height 400, a link at 700 of height 40 adds 700 - 100 - 180 = 420. The link then
  // starts at 280, with its middle at 300, as the list's is. The browser itself limits `scrollTop`
  // at both ends.
  if (link && (link.top < top || link.bottom > bottom)) list.scrollTop += link.top - top - (height - link.height) / 2
}

export function NavigationPanel({ sections, createLink, workspaceName, accountName, onDismiss }: NavigationPanelProps) {
  const { t } = useTranslation(['settings', 'common', 'workspace'])
  const location = useLocation()
  const isDrawer = onDismiss !== undefined
  const links = sections.flatMap((section) => section.links.map(({ to }) => to))
  // The create link takes part although it lies outside the sections, so that a page below it can
  // mark the button.
  const closest = findClosestLink(location.pathname, createLink ? [...links, createLink.to] : links)
  const currentState = (to: string) => {
    // Tested first, because the open page's own link can also be the closest one and must then
    // count as `page`, not `location`.
    if (to === location.pathname) return 'page'
    return to === closest ? 'location' : undefined
  }

  // The list is longer than most screens: "you are here" must not lie below its edge.
  const list = useRef<HTMLElement>(null)
  useEffect(() => {
    // Runs again when `closest` changes, for example once the sections arrive after the
    // permissions have loaded. While it stays the same, the place to which the member scrolled is
    // left alone.
    if (closest && !isDrawer && list.current) revealCurrentLink(list.current)
  }, [closest, isDrawer])

  // The page that is open already is reached by closing the drawer.
  const handleClick = (event: MouseEvent) => {
    // The click usually lands on the icon or the text within a link, hence the search upwards for
    // the `<a>`.
    const link = event.target instanceof Element ? event.target.closest('a') : null
    // `createPath` joins path, search and hash, so only the very same address counts. On
    // `/customers?page=2` a link to `/customers` differs and navigates as usual. Clicks with a
    // modifier key are left to the browser, which may open another tab.
    if (!onDismiss || !link || !isPlainClick(event) || link.getAttribute('href') !== createPath(location)) return
    // Both calls are needed: this one keeps the browser from following the `href`, and the next,
    // made in the capture phase, keeps the click from the router link's own handler, which would
    // navigate.
    event.preventDefault()
    event.stopPropagation()
    onDismiss()
  }

  return (
    <div
      onClickCapture={handleClick}
      className="flex h-full flex-col pt-(--kavendo-safe-area-top) pb-(--kavendo-safe-area-bottom)"
    >
      <div className="flex shrink-0 flex-col gap-2 px-3 pt-3 pb-2 [@media(max-height:480px)]:gap-0.5 [@media(max-height:480px)]:pt-1">
        <div className="flex h-11 items-center gap-3 ps-3">
          <img src="/mask-icon.svg" alt="" className="size-8" />
          <span className="font-semibold text-title-3">{t('common:appName')}</span>
        </div>
        <Link
          to="/workspace"
          replace={isDrawer}
          title={workspaceName}
          aria-label={`${t('workspace:switcher.menuLabel')}، ${workspaceName}`}
          className="flex min-h-11 items-center gap-3 rounded-control px-3 font-semibold text-body-2 text-ink transition-colors duration-120 hover:bg-sunken focus-ring active:bg-sunken"
        >
          <Store aria-hidden className="size-5.5 shrink-0 text-ink-2" strokeWidth={1.75} />
          <span className="min-w-0 flex-1 truncate">{workspaceName}</span>
          <ChevronsUpDown aria-hidden className="size-5 shrink-0 text-icon-faint" strokeWidth={1.75} />
        </Link>
        {createLink && (
          <Button asChild className="w-full" data-tour={TOUR_ANCHORS.dashboardNav}>
            <Link to={createLink.to} replace={isDrawer} aria-current={currentState(createLink.to)}>
              <createLink.icon aria-hidden />
              {createLink.label}
            </Link>
          </Button>
        )}
      </div>
      <nav
        ref={list}
        aria-label={t('navigation.label')}
        className="min-h-0 flex-1 overflow-y-auto overscroll-contain px-3 pb-3 [scrollbar-width:thin]"
      >
        {sections.map(({ label, links: sectionLinks }) => (
          <section key={label} aria-label={label}>
            <h2 className="px-3 pt-3 pb-1 text-caption text-ink-3">{label}</h2>
            <ul>
              {sectionLinks.map((link) => (
                <li key={link.to}>
                  <NavigationLink {...link} current={currentState(link.to)} replace={isDrawer} />
                </li>
              ))}
            </ul>
          </section>
        ))}
      </nav>
      <div className={joinClassNames('shrink-0 border-line border-t px-3 py-2', '[@media(max-height:480px)]:flex')}>
        <NavigationLink
          to={PROFILE_PATH}
          label={accountName}
          icon={CircleUserRound}
          current={location.pathname === PROFILE_PATH ? 'page' : undefined}
          replace={isDrawer}
        />
        <NavigationLink to={AUTH_ROUTES.logout} label={t('logout')} icon={LogOut} replace />
      </div>
    </div>
  )
}
