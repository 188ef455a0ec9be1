/*
 * Builds the screens that stand in for normal content: a drawing, a title, a description and
 * actions in a centred column. The `Empty` parts are plain boxes with fixed classes, which
 * `StateScreen` puts together and other screens can combine in their own way. On top of it, three
 * presets fix the drawing, and `PageStateScreen` fixes the size and adds a minimum height. Nothing
 * here holds state; what is shown follows from the props.
 */
import { cva, type VariantProps } from 'class-variance-authority'
import type { ComponentProps, ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { AccessDeniedDrawing, ConnectionLostDrawing, EmptyDrawing, NotFoundDrawing } from '../illustrations/cards'

/**
 * `StateVariant` is read off these keys, so a drawing added here can be used as a `variant` with
 * no second list to keep.
 */
const DRAWINGS = {
  empty: EmptyDrawing,
  'connection-lost': ConnectionLostDrawing,
  'access-denied': AccessDeniedDrawing,
  'not-found': NotFoundDrawing,
}
export type StateVariant = keyof typeof DRAWINGS

/**
 * `StateScreen` hands its size to the image alone, so "page" there means a wider drawing and no
 * more height.
 */
const IMAGE_WIDTHS = { compact: 'w-28', default: 'w-37', page: 'w-46' }
export type StateSize = keyof typeof IMAGE_WIDTHS

interface StateImageProps {
  variant: StateVariant
  size?: StateSize
  className?: string
}

/**
 * Screen readers skip the drawing, so the title has to say what it shows. `[&>svg]` reaches direct
 * children only: a drawing must have its `svg` at the root to fill the width.
 */
export function StateImage({ variant, size = 'default', className }: StateImageProps) {
  const Drawing = DRAWINGS[variant]
  return (
    <span
      aria-hidden
      data-slot="state-image"
      className={joinClassNames('block max-w-full shrink-0 [&>svg]:w-full', IMAGE_WIDTHS[size], className)}
    >
      <Drawing />
    </span>
  )
}

/** The centred column of a page or card that has nothing normal to show. */
export function Empty({ className, ...props }: ComponentProps<'div'>) {
  // `className` is taken out of the props and joined, so it adds to the fixed classes instead of
  // replacing them. The rest is spread last and can override even `data-slot`. The parts below
  // work the same way.
  return (
    <div
      data-slot="empty"
      className={joinClassNames(
        'group/empty flex min-w-0 flex-1 flex-col items-center justify-center gap-5 px-4 py-8 text-center',
        className,
      )}
      {...props}
    />
  )
}

export function EmptyHeader({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="empty-header"
      className={joinClassNames('flex max-w-sm flex-col items-center gap-1', className)}
      {...props}
    />
  )
}

/**
 * The picture takes no taps and isn't caught up when text is selected.
 */
const emptyMediaVariants = cva('pointer-events-none mb-5 flex shrink-0 select-none items-center justify-center', {
  variants: {
    variant: {
      default: '',
      icon: 'mb-3 size-10 rounded-control bg-sunken text-ink-2 [&_svg]:size-5 [&_svg]:stroke-[1.75]',
    },
  },
  defaultVariants: { variant: 'default' },
})

export function EmptyMedia({
  variant = 'default',
  className,
  ...props
}: ComponentProps<'div'> & VariantProps<typeof emptyMediaVariants>) {
  // `data-variant` reads `variant` directly, so the default has to stand in the parameters too;
  // the one given to `cva` would not reach it.
  return (
    <div
      data-slot="empty-media"
      data-variant={variant}
      className={joinClassNames(emptyMediaVariants({ variant }), className)}
      {...props}
    />
  )
}

interface EmptyTitleProps extends ComponentProps<'h2'> {
  /** "h1" where no header names the page. */
  as?: 'h1' | 'h2'
}

/**
 * `as` is renamed with a capital because JSX takes a lower-case tag for the name of an element.
 * Undefined, as `StateScreen` passes it on without `titleAs`, gives an `h2`.
 */
export function EmptyTitle({ as: Heading = 'h2', className, children, ...props }: EmptyTitleProps) {
  return (
    <Heading
      data-slot="empty-title"
      className={joinClassNames('text-balance font-semibold text-ink text-title-3 wrap-anywhere', className)}
      {...props}
    >
      {children}
    </Heading>
  )
}

/**
 * Being a `div`, it may hold paragraphs or lists, which a `p` may not.
 */
export function EmptyDescription({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="empty-description"
      className={joinClassNames(
        'text-pretty text-body-2 text-ink-3 wrap-anywhere [&_a]:text-accent-deep [&_a]:underline [&_a]:underline-offset-4',
        className,
      )}
      {...props}
    />
  )
}

export function EmptyContent({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="empty-content"
      className={joinClassNames('flex w-full max-w-sm flex-col items-center gap-2', className)}
      {...props}
    />
  )
}

interface StateScreenProps {
  variant: StateVariant
  title: ReactNode
  titleAs?: EmptyTitleProps['as']
  description?: ReactNode
  /** The actions. */
  children?: ReactNode
  size?: StateSize
  className?: string
}
type StatePresetProps = Omit<StateScreenProps, 'variant'>

export function StateScreen({
  variant,
  title,
  titleAs,
  description,
  children,
  size = 'default',
  className,
}: StateScreenProps) {
  // Description and actions get their boxes only when there is something to put in, as an empty
  // box would still add a gap to the column.
  return (
    <Empty className={className}>
      <EmptyHeader>
        <EmptyMedia>
          <StateImage variant={variant} size={size} />
        </EmptyMedia>
        <EmptyTitle as={titleAs}>{title}</EmptyTitle>
        {description && <EmptyDescription>{description}</EmptyDescription>}
      </EmptyHeader>
      {children && <EmptyContent>{children}</EmptyContent>}
    </Empty>
  )
}

/**
 * Here and in the two presets below `variant` follows the spread, so it wins even if a wider
 * object brings in one of its own.
 */
export function EmptyState(props: StatePresetProps) {
  return <StateScreen {...props} variant="empty" />
}

export function AccessDeniedState(props: StatePresetProps) {
  return <StateScreen {...props} variant="access-denied" />
}

export function NotFoundState(props: StatePresetProps) {
  return <StateScreen {...props} variant="not-found" />
}

/** As high as what the header and the bottom bar leave of a phone's screen, so that the page has nothing to scroll. */
export const PAGE_STATE_HEIGHT =
  'min-h-[calc(100svh-var(--main-header-height)-var(--kavendo-safe-area-top)-var(--kavendo-page-bottom)-32px)] md:min-h-[60svh]'

/**
 * The size can't be chosen, as the page's height and the widest drawing go together here. A
 * caller's classes are joined after the height.
 */
export function PageStateScreen({ className, ...props }: Omit<StateScreenProps, 'size'>) {
  return <StateScreen {...props} size="page" className={joinClassNames(PAGE_STATE_HEIGHT, className)} />
}
