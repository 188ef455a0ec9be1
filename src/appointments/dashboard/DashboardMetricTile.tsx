/*
 * Shows one figure between its icon and its label, as a button when a click handler is given and
 * as a plain div otherwise.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

interface DashboardMetricTileProps {
  label: string
  value: ReactNode
  icon: ReactNode
  /** Makes the tile a button. */
  onClick?: () => void
}

export function DashboardMetricTile({ label, value, icon, onClick }: DashboardMetricTileProps) {
  // Without a handler, `type` and the focus and hover classes fall away as well, so the div takes
  // no keyboard focus and promises no action.
  const Tile = onClick ? 'button' : 'div'
  return (
    <Tile
      type={onClick && 'button'}
      onClick={onClick}
      className={joinClassNames(
        '-m-2 flex flex-col items-start rounded-control p-2 text-start',
        onClick && 'focus-ring transition-colors duration-120 hover:bg-white active:bg-sunken',
      )}
    >
      <span aria-hidden className="text-ink-3 [&_svg]:size-4.5 [&_svg]:stroke-[1.75]">
        {icon}
      </span>
      <span className="whitespace-nowrap font-bold text-ink text-title-2">{value}</span>
      <span className="text-ink-3 text-small">{label}</span>
    </Tile>
  )
}
