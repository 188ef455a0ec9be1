import type { ReactNode } from 'react'

export interface StickyActionBarProps {
  children?: ReactNode
  tourAnchor?: string
}

/**
 * The final actions of a page: floats on the canvas at the foot of the screen, and the content fades out under it. A tap
 * beside its buttons is no tap on what it hides.
 */
export function StickyActionBar({ children, tourAnchor }: StickyActionBarProps) {
  return (
    <div
      data-slot="sticky-action-bar"
      data-tour={tourAnchor}
      className="sticky bottom-(--kavendo-page-bottom) z-20 mt-auto flex items-center gap-2 bg-linear-to-t from-60% from-canvas to-transparent pt-7 pb-3 [--kavendo-button-height:52px]"
    >
      {children}
    </div>
  )
}
