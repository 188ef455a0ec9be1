/*
 * Setting up the libraries and drawing the frame takes a slow phone a second, in which the line would stand idle.
 * This runs before all that, and sends for the first screen's data and code. Keep its imports light.
 */
import { askEarly } from '@/session/early-answers'
import { useWorkspaceStore } from '@/session/workspace.store'
import { isSafari } from '@/shared/device/safari'
import { getDayWindow } from '@/shared/time/time-windows'
import { getAccessToken, getRefreshToken, isLogoutPending, isTokenExpired } from '@/shared/token-store'

const DASHBOARD = '/dashboard'
const BOOK = '/appointments'

function askForData(pathname: string): void {
  const token = getAccessToken()
  if (!token || isTokenExpired(token) || isLogoutPending()) return
  const paths = ['/v1/auth/session', '/v1/users/me']
  // Who has a business open was let in before.
  const { currentBusinessId } = useWorkspaceStore.getState()
  if (currentBusinessId) {
    const business = `/v1/business/${encodeURIComponent(currentBusinessId)}`
    const { from, to } = getDayWindow(new Date())
    paths.push('/v1/business', `${business}/permissions`)
    if ([DASHBOARD, BOOK].includes(pathname))
      paths.push(`${business}/appointments?page=1&limit=100&from=${from}&to=${to}`)
  }
  for (const path of paths) askEarly(path, token)
}

async function askForCode(pathname: string, isSignedIn: boolean): Promise<void> {
  if (!isSignedIn) await import('@/shell/auth/SignInPage')
  else if (pathname === DASHBOARD) await import('@/appointments/dashboard/load-dashboard')
  else if (pathname === BOOK) await import('@/appointments/book/AppointmentsHomePage')
}

/** The two weights that every page uses. Asked for any earlier, they would hold up the code that writes with them. */
const preloadFonts = () => Promise.all([400, 600].map((weight) => document.fonts.load(`${weight} 1em IRANSansX`)))

/**
 * Safari answers every later import of a file from a preload that has failed, also after a reload. An import that has
 * failed it forgets, so there the files are imported ahead instead.
 */
function avoidPreloads(): void {
  const { head } = document
  const append = head.appendChild
  head.appendChild = (node) => {
    // Before version 17 such a link is a plain "preload".
    if (node instanceof HTMLLinkElement && node.as === 'script') import(/* @vite-ignore */ node.href).catch(() => {})
    else append.call(head, node)
    return node
  }
}

if (isSafari()) avoidPreloads()
const isSignedIn = getRefreshToken() !== null
// The installed app starts at "/", from where the router would lead on only once the session is known.
if (isSignedIn && location.pathname === '/' && !location.search) history.replaceState(null, '', DASHBOARD)
askForData(location.pathname)
// The route asks again, and tells of a failure.
askForCode(location.pathname, isSignedIn)
  .catch(() => {})
  .then(preloadFonts)
  .catch(() => {})
