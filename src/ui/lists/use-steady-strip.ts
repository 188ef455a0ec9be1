import { type RefObject, useLayoutEffect } from 'react'
import { isSafari } from '@/shared/device/safari'

/**
 * Safari measures a strip that snaps from its left, where new cards are added: it would show another one with each that
 * comes or goes. Laid out once without snapping, the strip stays where it is.
 */
export function useSteadyStrip(strip: RefObject<HTMLElement | null>, count: number) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another number of cards is what moves the strip
  useLayoutEffect(() => {
    if (!strip.current || !isSafari()) return
    strip.current.style.scrollSnapType = 'none'
    strip.current.getBoundingClientRect()
    strip.current.style.scrollSnapType = ''
  }, [strip, count])
}
