import { type Config, driver } from 'driver.js'
import { prefersReducedMotion } from '@/ui/device/media-query'
import 'driver.js/dist/driver.css'
import './highlighter.css'
import { i18n } from '@/texts'

export interface Highlight {
  element: Element
  side: 'top' | 'bottom'
  align: 'center' | 'end'
  allowInteraction: boolean
  /** These two are written into the page as markup: only the app's own texts, never what people have typed. */
  title: string
  description: string
  progress: string
  isLast: boolean
  onNext: () => void
  /** Missing where there is no way back. */
  onBack?: () => void
  onLater: () => void
  onEscape: () => void
}

function isPinned(element: Element | null): boolean {
  if (!element) return false
  return ['sticky', 'fixed'].includes(getComputedStyle(element).position) || isPinned(element.parentElement)
}

/** Out from under the page's own bars, with room for the explanation beside it. */
function bringIntoView(element: Element): void {
  if (isPinned(element)) return
  const isTall = element.getBoundingClientRect().height > window.innerHeight * 0.6
  element.scrollIntoView({ block: isTall ? 'start' : 'center' })
}

function configure({ allowInteraction, ...popover }: Highlight): Config {
  const isCalm = prefersReducedMotion()
  return {
    animate: !isCalm,
    duration: isCalm ? 0 : 200,
    overlayOpacity: 0.55,
    stagePadding: 8,
    stageRadius: 12,
    overlayClickBehavior: () => {},
    scrollIntoView: false,
    focus: 'none',
    popoverClass: 'kavendo-tour-popover',
    closeBtnLabel: i18n.t('tours:close'),
    disableActiveInteraction: !allowInteraction,
    onPopoverRender: ({ wrapper, progress, footerButtons }) => {
      wrapper.dir = 'rtl'
      progress.textContent = popover.progress
      const later = document.createElement('button')
      later.type = 'button'
      later.className = 'driver-popover-footer-btn kavendo-tour-later'
      later.textContent = i18n.t('tours:later')
      later.addEventListener('click', popover.onLater)
      footerButtons.prepend(later)
    },
    // The popover itself takes the focus: on a button it would draw a ring around what nobody has chosen yet.
    onPopoverPositioned: ({ wrapper }) => {
      if (wrapper.contains(document.activeElement)) return
      wrapper.tabIndex = -1
      wrapper.focus({ preventScroll: true })
    },
    onNextClick: popover.onNext,
    onPrevClick: popover.onBack,
    onCloseClick: popover.onLater,
    onDestroyed: (_element, _step, { reason }) => {
      if (reason === 'escape') popover.onEscape()
    },
  }
}

export interface Highlighter {
  show: (highlight: Highlight) => void
  close: () => void
}

/** Dims the page around one element and explains it. From one element to the next the page stays dimmed. */
export function createHighlighter(): Highlighter {
  const tour = driver()
  const show = (highlight: Highlight) => {
    const { element, side, align, ...popover } = highlight
    bringIntoView(element)
    tour.setConfig(configure(highlight))
    tour.highlight({
      element,
      popover: {
        title: popover.title,
        description: popover.description,
        side,
        align,
        showButtons: popover.onBack ? ['next', 'previous', 'close'] : ['next', 'close'],
        showProgress: true,
        nextBtnText: i18n.t(popover.isLast ? 'tours:done' : 'tours:next'),
        prevBtnText: i18n.t('tours:back'),
      },
    })
  }
  return { show, close: () => tour.destroy() }
}
