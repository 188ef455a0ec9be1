import { ChevronDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { SectionHeader } from '../Section'

export interface FormSectionProps {
  title?: string
  subtitle?: ReactNode
  required?: boolean
  /** A switch or a small button at the end of the header. */
  action?: ReactNode
  tourAnchor?: string
  collapsible?: boolean
  defaultOpen?: boolean
  /** Takes the subtitle's place while the block is closed. */
  summary?: ReactNode
  className?: string
  children?: ReactNode
}

/**
 * One titled block of a form. Blocks that follow each other are parted by a hairline, so a form is one card
 * (`<Section flush>`) around its blocks.
 */
export function FormSection({
  title,
  subtitle,
  required,
  action,
  tourAnchor,
  collapsible = false,
  defaultOpen = true,
  summary,
  className,
  children,
}: FormSectionProps) {
  const [open, setOpen] = useState(defaultOpen)
  const closed = collapsible && !open
  const header = (
    <SectionHeader
      title={title}
      description={closed ? (summary ?? subtitle) : subtitle}
      required={required}
      action={collapsible ? undefined : action}
      trailing={
        collapsible && (
          <ChevronDown
            aria-hidden
            strokeWidth={1.75}
            className={joinClassNames('size-5 text-icon-faint transition-transform duration-160', open && 'rotate-180')}
          />
        )
      }
    />
  )
  return (
    <div
      data-slot="form-section"
      data-create-form-block=""
      data-tour={tourAnchor}
      className={joinClassNames(
        'flex min-w-0 flex-col gap-4 px-card py-4 [[data-create-form-block]+&]:border-hairline [[data-create-form-block]+&]:border-t',
        className,
      )}
    >
      {collapsible ? (
        <div className="flex items-center gap-3">
          <button
            type="button"
            aria-expanded={open}
            onClick={() => setOpen(!open)}
            className="press-area min-w-0 flex-1 rounded-small text-start focus-ring"
          >
            {header}
          </button>
          {action}
        </div>
      ) : (
        (title || subtitle || action) && header
      )}
      {!closed && children}
    </div>
  )
}

export interface LabeledGroupProps {
  label?: ReactNode
  /** A hint under the group. */
  footer?: ReactNode
  children?: ReactNode
}

/** A quiet caption above a group of sections; it starts at the text edge of the cards below it. */
export function LabeledGroup({ label, footer, children }: LabeledGroupProps) {
  return (
    <div className="flex min-w-0 flex-col gap-2">
      {label && <h2 className="px-4 text-caption text-ink-3">{label}</h2>}
      {children}
      {footer && <p className="px-4 text-caption text-ink-3">{footer}</p>}
    </div>
  )
}

const RECIPES = {
  'form-1-2': 'grid-cols-1 md:grid-cols-2',
  'stats-3-4': 'grid-cols-3 lg:grid-cols-4',
}

export interface FormGridProps {
  recipe: keyof typeof RECIPES
  gap?: 'normal' | 'tight'
  children?: ReactNode
}

export function FormGrid({ recipe, gap = 'normal', children }: FormGridProps) {
  return (
    <div className={joinClassNames('grid', RECIPES[recipe], gap === 'tight' ? 'gap-2' : 'gap-x-3 gap-y-4')}>
      {children}
    </div>
  )
}
