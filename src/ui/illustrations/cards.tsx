import type { ReactNode } from 'react'

/*
 * The drawings of empty and failed pages are made of the app's own cards. They are part of the page's code, not
 * files: the one for a lost connection could not be fetched when it is needed.
 */

function Drawing({ children }: { children: ReactNode }) {
  return (
    <svg viewBox="0 0 148 88" fill="none" strokeLinecap="round" strokeLinejoin="round" aria-hidden="true">
      {children}
    </svg>
  )
}

/** Two cards behind, one in front; the front one holds the drawing's message. */
function Stack({ front = 'fill-surface stroke-line', children }: { front?: string; children: ReactNode }) {
  return (
    <Drawing>
      <path
        d="M26.5 22V11a10 10 0 0 1 10-10h75a10 10 0 0 1 10 10v11"
        className="fill-surface stroke-line"
        opacity=".6"
      />
      <path d="M14.5 38V27a10 10 0 0 1 10-10h99a10 10 0 0 1 10 10v11" className="fill-surface stroke-line" />
      <rect x=".5" y="37.5" width="147" height="49" rx="12" className={front} />
      {children}
    </Drawing>
  )
}

function TextLines() {
  return (
    <>
      <rect x="62" y="53" width="42" height="6" rx="3" className="fill-line" />
      <rect x="78" y="64.5" width="26" height="6" rx="3" className="fill-hairline" />
    </>
  )
}

export function EmptyDrawing() {
  return (
    <Stack>
      <TextLines />
      <circle cx="124" cy="62" r="12" className="fill-accent-tint" />
      {/* The plus promises a button below; an empty result without one keeps the bare disc. */}
      <path
        d="M118 62h12m-6-6v12"
        className="hidden stroke-accent group-has-data-[slot=empty-content]/empty:block"
        strokeWidth="2"
      />
    </Stack>
  )
}

export function AccessDeniedDrawing() {
  return (
    <Stack>
      <TextLines />
      <circle cx="124" cy="62" r="12" className="fill-sunken" />
      <rect x="118.5" y="61" width="11" height="7.5" rx="2" className="fill-ink-3" />
      <path d="M121 61v-2.5a3 3 0 0 1 6 0V61" className="stroke-ink-3" strokeWidth="1.75" />
    </Stack>
  )
}

export function NotFoundDrawing() {
  return (
    <Stack front="fill-canvas stroke-icon-faint [stroke-dasharray:5_5]">
      <circle cx="73" cy="60.5" r="9" className="fill-surface stroke-ink-3" strokeWidth="2" />
      <path d="m80 67.5 6 6" className="stroke-ink-3" strokeWidth="2.5" />
    </Stack>
  )
}

/** A card on either side, and the line between them torn. */
export function ConnectionLostDrawing() {
  return (
    <Drawing>
      <path d="M51 44h7.5M90 44h7.5" className="stroke-icon-faint" strokeWidth="2.5" strokeDasharray="0 7" />
      <rect x="8.5" y="12.5" width="36" height="63" rx="9" className="fill-surface stroke-line" />
      <rect x="16" y="22" width="21" height="5" rx="2.5" className="fill-line" />
      <rect x="16" y="32" width="21" height="14" rx="4" className="fill-sunken" />
      <rect x="16" y="50" width="21" height="14" rx="4" className="fill-sunken" />
      <rect x="103.5" y="24.5" width="36" height="17" rx="6" className="fill-surface stroke-line" />
      <rect x="103.5" y="46.5" width="36" height="17" rx="6" className="fill-surface stroke-line" />
      <path d="M117 33h15m-15 22h15" className="stroke-line" strokeWidth="4" />
      <circle cx="110.5" cy="33" r="2" className="fill-icon-faint" />
      <circle cx="110.5" cy="55" r="2" className="fill-icon-faint" />
      <circle cx="74" cy="44" r="12" className="fill-danger-tint" />
      <path d="m70 40 8 8m0-8-8 8" className="stroke-danger-solid" strokeWidth="2" />
    </Drawing>
  )
}
