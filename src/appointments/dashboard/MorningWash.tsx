import type { CSSProperties } from 'react'

const WASH: CSSProperties = {
  // Behind the header, and as far beyond it as the page can be pulled down.
  top: 'calc(-120px - var(--main-header-height) - var(--kavendo-safe-area-top))',
  height: 'calc(340px + var(--main-header-height) + var(--kavendo-safe-area-top))',
  background: 'linear-gradient(to left, #ffe9dd, #fbe6f0 45%, #dfe0ff)',
  // Before version 120, Chrome knows it only by this name.
  WebkitMaskImage: 'linear-gradient(black 32%, rgb(0 0 0 / 60%) 55%, rgb(0 0 0 / 15%) 82%, transparent)',
}

/** The light on which the greeting stands. */
export function MorningWash() {
  return <div aria-hidden className="pointer-events-none absolute inset-x-0 -z-10" style={WASH} />
}
