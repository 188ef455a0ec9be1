import { type MouseEvent, type RefObject, useEffect, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { isRecord } from '@/shared/record'
import { useNavigationLeaveGuard } from '@/ui/navigation-leave-guard'

interface MenuDrawerOptions {
  /** The menu may be shown, and stands not beside the page anyway. */
  isAvailable: boolean
  isWide: boolean
  titleRef: RefObject<HTMLElement | null>
}

/** Whether a place in the history is the one that opening the menu has added. */
export const isMenuEntry = (state: unknown): boolean => isRecord(state) && state.appMenuOpen === true

/** The drawer is open through a mark in the browser's history alone, so that the phone's own back closes it. */
export function useMenuDrawer({ isAvailable, isWide, titleRef }: MenuDrawerOptions) {
  const navigate = useNavigate()
  const location = useLocation()
  const { pathname, search, hash, key } = location
  const state: unknown = location.state
  const isMarked = isMenuEntry(state)
  // A page that asks whether to leave it could not be answered from behind the menu.
  const isAsked = useNavigationLeaveGuard((guard) => guard.pending !== null)
  const isOpen = isMarked && isAvailable && !isAsked
  const opener = useRef<{ element: HTMLElement; pathname: string }>(null)

  // Two quick presses are one: until the address has followed, nothing more is asked of the history.
  const isMoving = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new history entry ends the wait
  useEffect(() => {
    isMoving.current = false
  }, [key])
  const move = (action: () => void) => {
    if (isMoving.current) return
    isMoving.current = true
    action()
  }

  const open = (event: MouseEvent<HTMLElement>) => {
    if (isOpen) return
    const element = event.currentTarget
    move(() => {
      opener.current = { element, pathname }
      const marked = { ...(isRecord(state) && state), appMenuOpen: true }
      navigate({ pathname, search, hash }, { state: marked, preventScrollReset: true })
    })
  }
  const close = () => {
    if (isOpen) move(() => navigate(-1))
  }

  useEffect(() => {
    if (isMarked && isWide) navigate(-1)
  }, [isMarked, isWide, navigate])

  /** Back to the button that opened the menu, or to the title of the page that was chosen in it. */
  const restoreFocus = () => {
    const { element, pathname: openedOn } = opener.current ?? {}
    if (!isWide && element?.isConnected && openedOn === window.location.pathname) {
      element.focus({ preventScroll: true })
      if (document.activeElement === element) return
    }
    titleRef.current?.focus({ preventScroll: true })
  }
  return { isOpen, open, close, restoreFocus }
}
