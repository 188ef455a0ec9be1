/*
 * Draws lists of rows that may be pressed, either flat or in titled groups. `ActionList` picks
 * between items and groups and passes the row settings on to `Rows`, which wraps what the caller
 * renders in list elements. The rows themselves are usually `ActionListItem`, which takes its size
 * from the list through a context, so the caller sets it once. An item decides on its outer
 * element, a button or a plain block, and leaves the inside to `RowContent`.
 */
import { createContext, type Key, type ReactNode, type Ref, useContext } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { ICON_TONES, type IconTone } from '../icon-tones'
import { Spinner } from '../Spinner'

type ActionListSize = 'md' | 'sm'

/**
 * The default serves items that stand outside a list, such as those put straight into a sheet.
 */
const SizeContext = createContext<ActionListSize>('md')

export interface ActionListGroup<Item> {
  /**
   * Used as the React key of the group, so it must differ between the groups of a list.
   */
  id: string
  /**
   * Without it the group has no header, unless `renderGroupHeader` draws one.
   */
  label?: ReactNode
  items: readonly Item[]
}

interface RowsProps<Item> {
  /**
   * The index counts within the group, not over the whole list, and so does the one for
   * `renderItem`.
   */
  getKey: (item: Item, index: number) => Key
  renderItem: (item: Item, index: number) => ReactNode
  /**
   * Lines stand between rows only: three rows get two lines, and the last row of each group gets
   * none.
   */
  showDividers?: boolean
  dividerClassName?: string
  /** Class names of the wrapper around each row. */
  itemClassName?: string
  /** The element that holds the rows. */
  rowsRef?: Ref<HTMLUListElement>
}

export interface ActionListProps<Item> extends RowsProps<Item> {
  items?: readonly Item[]
  /** Titled groups in place of `items`; an empty list leaves the items standing. */
  groups?: readonly ActionListGroup<Item>[]
  size?: ActionListSize
  /**
   * Takes the place of the standard header for all groups, also for those without a label.
   */
  renderGroupHeader?: (group: ActionListGroup<Item>, index: number) => ReactNode
  containerClassName?: string
  groupClassName?: string
}

/**
 * The row settings are gathered in `rows` and go unchanged to each group, so `rowsRef` is handed
 * to as many `ul` elements as there are groups with rows.
 */
export function ActionList<Item>({
  items = [],
  groups = [],
  size = 'md',
  renderGroupHeader,
  containerClassName,
  groupClassName,
  ...rows
}: ActionListProps<Item>) {
  return (
    <SizeContext value={size}>
      <div data-slot="action-list" className={joinClassNames('w-full', containerClassName)}>
        {groups.length === 0 ? (
          <Rows items={items} {...rows} />
        ) : (
          groups.map((group, index) => (
            <div key={group.id} className={joinClassNames(index > 0 && 'border-hairline border-t', groupClassName)}>
              {renderGroupHeader
                ? renderGroupHeader(group, index)
                : group.label && (
                    <ActionListGroupHeader isFirstInList={index === 0}>{group.label}</ActionListGroupHeader>
                  )}
              <Rows items={group.items} {...rows} />
            </div>
          ))
        )}
      </div>
    </SizeContext>
  )
}

// A long list draws only the rows that are near the screen; a short one isn't worth the guessed heights.
const LONG_LIST = 60

function Rows<Item>({
  items,
  getKey,
  renderItem,
  showDividers = false,
  dividerClassName,
  itemClassName,
  rowsRef,
}: RowsProps<Item> & { items: readonly Item[] }) {
  // Judged for each group by itself: 60 rows are drawn in full, 61 are not, and three groups of 50
  // count as short. In a long list the rows stay in the document, but the browser skips the inside
  // of those far from view and reckons with 64px until it has measured them.
  const isLong = items.length > LONG_LIST
  // Leaves out the `ul` altogether; the header of an empty group still shows.
  if (items.length === 0) return null
  return (
    <ul ref={rowsRef}>
      {items.map((item, index) => (
        <li
          key={getKey(item, index)}
          className={joinClassNames(
            'overflow-hidden',
            isLong && '[contain-intrinsic-block-size:auto_64px] [content-visibility:auto]',
            itemClassName,
          )}
        >
          {renderItem(item, index)}
          {showDividers && index < items.length - 1 && (
            <div className={joinClassNames('mx-card h-px bg-hairline', dividerClassName)} />
          )}
        </li>
      ))}
    </ul>
  )
}

interface ActionListGroupHeaderProps {
  children: ReactNode
  className?: string
  isFirstInList?: boolean
}

/**
 * The first header rounds its top corners, so that its background follows those of a card around
 * it.
 */
export function ActionListGroupHeader({ children, className, isFirstInList }: ActionListGroupHeaderProps) {
  return (
    <div
      className={joinClassNames(
        'bg-canvas px-card py-1.5 font-semibold text-caption text-ink-3',
        isFirstInList && 'rounded-t-card',
        className,
      )}
    >
      {children}
    </div>
  )
}

/**
 * `title`, `subtitle`, `badge` and both icons are left out with their wrappers when they are
 * empty. Without `onClick` the row is a plain block, and `disabled` and `pressed` have no effect.
 */
export interface ActionListItemProps {
  title?: ReactNode
  subtitle?: ReactNode
  leadingIcon?: ReactNode
  /** `media` shows the leading element as it is, without a tile: portraits. */
  leadingVisual?: 'icon' | 'media'
  leadingIconColor?: IconTone
  leadingIconClassName?: string
  className?: string
  titleClassName?: string
  /** `line-clamp-2` lets the second line wrap once. */
  subtitleClassName?: string
  trailingIcon?: ReactNode
  badge?: ReactNode
  disabled?: boolean
  loading?: boolean
  /** Takes the subtitle's place while loading. */
  loadingLabel?: ReactNode
  /** The row stands in a card and has no corners of its own. */
  grouped?: boolean
  size?: ActionListSize
  /** Replaces all of the row's own content. */
  customRender?: ReactNode
  /** Makes the row a button. */
  onClick?: () => void
  /** For rows that are chosen and given up again: says which they are. */
  pressed?: boolean
}

/**
 * Settles the size and the outer element, then hands all props on to `RowContent` with the settled
 * size in place of the given one.
 */
export function ActionListItem(props: ActionListItemProps) {
  // Read before the early return below, as hooks must run in the same order at each render.
  const listSize = useContext(SizeContext)
  const {
    customRender,
    className,
    onClick,
    disabled = false,
    loading = false,
    grouped = false,
    size = listSize,
  } = props
  // Only `className` still counts here; `onClick`, `loading` and the rest are passed over.
  if (customRender) return <div className={className}>{customRender}</div>

  const rowClassName = joinClassNames(
    'group/row flex w-full items-center gap-3 px-card text-start',
    size === 'sm' ? 'min-h-13 py-1.5' : 'min-h-16 py-2.5',
    !grouped && 'rounded-control',
    onClick && 'focus-ring transition-colors duration-120 focus-visible:-outline-offset-2',
    onClick && 'enabled:hover:bg-canvas enabled:active:bg-sunken active:duration-0 disabled:opacity-60',
    className,
  )
  // `size` comes after the spread, or an item without a size of its own would lose the list's.
  const content = <RowContent {...props} size={size} />
  // A loading row is disabled as well, so it can't be pressed twice. The click event is not passed
  // on, and an undefined `pressed` leaves `aria-pressed` out, so that ordinary rows aren't
  // announced as toggles.
  return onClick ? (
    <button
      type="button"
      disabled={disabled || loading}
      aria-pressed={props.pressed}
      onClick={() => onClick()}
      className={rowClassName}
    >
      {content}
    </button>
  ) : (
    <div className={rowClassName}>{content}</div>
  )
}

/**
 * The spinner takes the place of an icon in its tile, so a loading row with a `media` visual, or
 * with no leading icon, shows none. `loadingLabel` likewise needs a subtitle to replace.
 */
function RowContent({
  title,
  subtitle,
  leadingIcon,
  leadingVisual = 'icon',
  leadingIconColor = 'neutral',
  leadingIconClassName,
  titleClassName,
  subtitleClassName,
  trailingIcon,
  badge,
  loading,
  loadingLabel,
  size,
}: ActionListItemProps) {
  const tone = ICON_TONES[leadingIconColor]
  return (
    <>
      {leadingIcon &&
        (leadingVisual === 'media' ? (
          <span className={joinClassNames('shrink-0', leadingIconClassName)}>{leadingIcon}</span>
        ) : (
          <span
            className={joinClassNames(
              'flex shrink-0 items-center justify-center transition-colors duration-120 [&_svg]:stroke-[1.75]',
              size === 'sm' ? 'size-8 rounded-small [&_svg]:size-4.5' : 'size-10 rounded-control [&_svg]:size-5',
              tone.background,
              tone.hoverBackground,
              tone.color,
              leadingIconClassName,
            )}
          >
            {loading ? <Spinner /> : leadingIcon}
          </span>
        ))}
      <span className="min-w-0 flex-1">
        {title && (
          <span
            className={joinClassNames('line-clamp-1 font-semibold text-body-2 text-ink wrap-anywhere', titleClassName)}
          >
            {title}
          </span>
        )}
        {subtitle && (
          <span className={joinClassNames('line-clamp-1 text-caption text-ink-3 wrap-anywhere', subtitleClassName)}>
            {loading && loadingLabel ? loadingLabel : subtitle}
          </span>
        )}
      </span>
      {badge && <span className="flex shrink-0 items-center">{badge}</span>}
      {trailingIcon && (
        <span className="flex shrink-0 items-center text-icon-faint [&>.lucide]:size-5 [&>.lucide]:stroke-[1.75]">
          {trailingIcon}
        </span>
      )}
    </>
  )
}
