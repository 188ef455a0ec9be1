/*
 * Draws a bordered page block with a header and a body, either fixed or folding. Section draws the
 * frame and hands all its props to PlainContent or CollapsibleContent, which both build their
 * heading with SectionHeader. The only state is whether a folding section is open, and it lives in
 * CollapsibleContent, out of the caller's reach. SectionHeader is exported too and can head other
 * layouts.
 */
import { ChevronDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { RequiredMark } from './fields/RequiredMark'

export interface SectionHeaderProps {
  title?: string
  description?: ReactNode
  icon?: ReactNode
  action?: ReactNode
  tourReplay?: ReactNode
  /** Stands after the action, at the very end. */
  trailing?: ReactNode
  className?: string
  /**
   * Suits a header of one line; with a description the parts align at the top instead.
   */
  itemsCenter?: boolean
  /** Cuts the description to two lines when it stands without a title. */
  collapsePreview?: boolean
  /**
   * The mark stands inside the heading, so without a title it isn't shown.
   */
  required?: boolean
}

export function SectionHeader({
  title,
  description,
  icon,
  action,
  tourReplay,
  trailing,
  className,
  itemsCenter = false,
  collapsePreview = false,
  required = false,
}: SectionHeaderProps) {
  // A title of blanks counts as none: it draws no empty heading, and a collapsed description is
  // then cut to two lines.
  const hasTitle = Boolean(title?.trim())
  return (
    <div
      data-slot="section-header"
      className={joinClassNames(
        'flex w-full justify-between gap-3',
        itemsCenter ? 'items-center' : 'items-start',
        className,
      )}
    >
      <div className="flex min-w-0 items-start gap-2.5">
        {icon && (
          <span className="mt-0.75 shrink-0 text-ink [&>.lucide]:size-4.5 [&>.lucide]:stroke-[1.75]">{icon}</span>
        )}
        {(hasTitle || description) && (
          <div className="min-w-0">
            {hasTitle && (
              <h2 className="font-semibold text-body-2 text-ink wrap-anywhere">
                {title}
                {required && <RequiredMark />}
              </h2>
            )}
            {description && (
              <div
                className={joinClassNames(
                  'text-caption text-ink-3 wrap-anywhere',
                  collapsePreview && !hasTitle && 'line-clamp-2',
                )}
              >
                {description}
              </div>
            )}
          </div>
        )}
      </div>
      {(tourReplay || action || trailing) && (
        // As high as the title's line, whatever stands in it: a button never makes the heading taller.
        <div className="flex h-6 shrink-0 items-center gap-2">
          {tourReplay}
          {action}
          {trailing}
        </div>
      )}
    </div>
  )
}

export interface SectionProps {
  icon?: ReactNode
  title?: string
  subtitle?: ReactNode
  action?: ReactNode
  tourReplay?: ReactNode
  children?: ReactNode
  className?: string
  wrapperClassName?: string
  /** The body reaches the card's edges, as lists and tables do. */
  flush?: boolean
  collapsible?: boolean
  /**
   * Read on the first render only; a later change neither opens nor closes the section.
   */
  defaultOpen?: boolean
  /** Takes the subtitle's place while the section is closed. */
  summary?: string
  /**
   * Ends up as the data-tour attribute, which is left out when this is undefined.
   */
  tourAnchor?: string
}

/**
 * Shared by the flush and the folding header, which pad themselves because their bodies may run to
 * the card's edges.
 */
const HEADER_INSET = 'px-card py-3.5'

/** The white card that holds one block of a page. Its border counts towards the 16 px of its inset. */
export function Section(props: SectionProps) {
  // The two bodies are different component types, so switching collapsible on a mounted section
  // remounts the children and loses their state.
  return (
    <div
      data-slot="section"
      data-tour={props.tourAnchor}
      className={joinClassNames('overflow-hidden rounded-card border border-line bg-surface', props.wrapperClassName)}
    >
      {props.collapsible ? <CollapsibleContent {...props} /> : <PlainContent {...props} />}
    </div>
  )
}

/**
 * Only undefined, null and false count as empty. 0, an empty string and an element that renders
 * nothing still count as content and get a body.
 */
function hasContent(children: ReactNode) {
  return children !== undefined && children !== null && children !== false
}

function PlainContent({ icon, title, subtitle, action, tourReplay, children, className, flush }: SectionProps) {
  // Falsy when none of the five parts is given, so a section without a heading gets no empty
  // padded row.
  const header = (title || subtitle || icon || action || tourReplay) && (
    <SectionHeader
      icon={icon}
      title={title}
      description={subtitle}
      action={action}
      tourReplay={tourReplay}
      itemsCenter={!subtitle}
    />
  )
  // The header brings its own inset here, and the body has none. The divider is drawn only when
  // there is a body to part from the header.
  if (flush) {
    return (
      <>
        {header && (
          <div className={joinClassNames(HEADER_INSET, hasContent(children) && 'border-hairline border-b')}>
            {header}
          </div>
        )}
        <div>{children}</div>
      </>
    )
  }
  return (
    <div className="flex flex-col gap-4 p-card">
      {header}
      {hasContent(children) && <div className={className}>{children}</div>}
    </div>
  )
}

/**
 * The header lies over a toggle that fills the same area. It lets pointer events through to the
 * toggle, except on links, buttons, inputs and labels, which take them back. Another kind of
 * control placed in the header would need adding to that selector, or a click on it would fold the
 * section.
 */
function CollapsibleContent({
  icon,
  title,
  subtitle,
  summary,
  action,
  tourReplay,
  children,
  className,
  flush,
  defaultOpen = true,
}: SectionProps) {
  const [isOpen, setIsOpen] = useState(defaultOpen)
  // Closed, a section with the subtitle "Address" and the summary "2 saved" shows "2 saved"; with
  // an empty or missing summary it keeps "Address".
  const description = isOpen ? subtitle : summary || subtitle
  // Closing removes the children instead of hiding them, so state kept inside them is lost. The
  // header's divider goes with them.
  const isBodyShown = isOpen && hasContent(children)
  // The toggle has no content of its own, so its accessible name comes from the trimmed title, or
  // else from a description that is plain text. Its focus outline is drawn inwards because the
  // section clips whatever passes its edges.
  return (
    <>
      <div className={joinClassNames('relative', HEADER_INSET, isBodyShown && 'border-hairline border-b')}>
        {/* The toggle lies under the header instead of around it: a button can't hold the header's own buttons. */}
        <button
          type="button"
          aria-expanded={isOpen}
          aria-label={title?.trim() || (typeof description === 'string' ? description : undefined)}
          onClick={() => setIsOpen(!isOpen)}
          className="focus-ring absolute inset-0 rounded-card transition-colors duration-120 hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken"
        />
        <SectionHeader
          className="pointer-events-none relative text-start [&_:is(a,button,input,label)]:pointer-events-auto"
          icon={icon}
          title={title}
          description={description}
          action={action}
          tourReplay={tourReplay}
          itemsCenter={!description}
          collapsePreview={!isOpen}
          trailing={
            <ChevronDown
              aria-hidden
              strokeWidth={1.75}
              className={joinClassNames(
                'size-5 text-icon-faint transition-transform duration-160',
                isOpen && 'rotate-180',
              )}
            />
          }
        />
      </div>
      {isBodyShown && (
        <div className={joinClassNames(!flush && 'flex flex-col gap-4 p-card', className)}>{children}</div>
      )}
    </>
  )
}
