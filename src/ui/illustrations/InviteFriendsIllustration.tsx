/*
 * Draws a decorative gift box as inline SVG on a pale disc. The box floats as one group while two
 * sparks twinkle beside it, the second with its own delay and duration so that they don't blink in
 * step. Coordinates belong to a 64 by 64 grid, so `size` scales the drawing without touching them.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** The gift of the referral screens. */
export function InviteFriendsIllustration({
  size = 48,
  className,
  ...props
}: ComponentProps<'svg'> & { size?: number }) {
  // `props` comes last, so a caller can replace attributes set before it, even `aria-hidden`.
  // `className` is taken out and joined, or it would push out `shrink-0`.
  return (
    <svg
      viewBox="0 0 64 64"
      width={size}
      height={size}
      fill="none"
      aria-hidden="true"
      className={joinClassNames('shrink-0', className)}
      {...props}
    >
      <circle cx="32" cy="32" r="31" fill="#fae8ff" />
      <g className="animate-float">
        <path fill="#c026d3" d="M18 31h28v15a4 4 0 0 1-4 4H22a4 4 0 0 1-4-4z" />
        <path fill="#a21caf" d="M18 31h28v3H18z" />
        <rect x="15" y="23" width="34" height="9" rx="2.5" fill="#d946ef" />
        <path fill="#f5d0fe" d="M29 23h6v27h-6z" />
        <path
          stroke="#86198f"
          strokeWidth="2.5"
          strokeLinejoin="round"
          d="M32 23c-3-7-10-9-11.5-5.5S25 23 32 23c7 0 13-2 11.5-5.5S35 16 32 23z"
        />
      </g>
      <path
        fill="#e879f9"
        className="origin-center animate-twinkle [transform-box:fill-box]"
        d="m52 11 1.3 3.7L57 16l-3.7 1.3L52 21l-1.3-3.7L47 16l3.7-1.3z"
      />
      <path
        fill="#e879f9"
        className="origin-center animate-twinkle [animation-delay:400ms] [animation-duration:2800ms] [transform-box:fill-box]"
        d="m10.5 35 1 2.5 2.5 1-2.5 1-1 2.5-1-2.5-2.5-1 2.5-1z"
      />
    </svg>
  )
}
