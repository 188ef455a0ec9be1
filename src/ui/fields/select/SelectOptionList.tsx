/*
 * Draws the options of a picker's sheet in sections, with optional buttons to clear, create and
 * load more around them. It holds no selection: `isSelected` is asked for each drawn row, and
 * presses go back to the owner by value. Its own state is the number of rows drawn, which starts
 * small, reaches down to a single chosen option and grows as the end of the list comes near. While
 * loading, a note takes the place of the rows.
 */
import { Check, Plus, Trash2 } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '../../Button'
import { EndWatch } from '../../lists/EndWatch'
import { Spinner } from '../../Spinner'
import { Checkbox } from '../Checkbox'
import { type SelectOption, type SelectOptionSection, takeOptions } from './select-options'

/**
 * Serves as the first number of rows and as the step by which it grows.
 */
const ROWS_AT_ONCE = 50

interface SelectOptionRowProps {
  option: SelectOption
  selected: boolean
  multiple: boolean
  onPress: () => void
  onDelete?: () => void
  deleting: boolean
}

/**
 * The delete button stands beside the choosing button, not within it, since HTML allows no button
 * inside another. A disabled option can't be chosen, but its delete button stays usable until
 * `deleting` is set.
 */
function SelectOptionRow({ option, selected, multiple, onPress, onDelete, deleting }: SelectOptionRowProps) {
  const { t } = useTranslation('common')
  return (
    <li
      className={joinClassNames(
        'relative flex items-center rounded-control border border-transparent transition-colors duration-120 [contain-intrinsic-block-size:auto_48px] [content-visibility:auto]',
        selected ? 'border-accent-edge bg-accent-tint' : 'has-[button:first-child:not(:disabled):hover]:bg-sunken',
      )}
    >
      <button
        type="button"
        aria-pressed={selected}
        disabled={option.disabled}
        onClick={onPress}
        className={joinClassNames(
          'flex min-h-11.5 min-w-0 flex-1 items-center gap-3 rounded-control px-3 py-2 text-start focus-ring focus-visible:-outline-offset-2 disabled:text-ink-off',
          multiple && 'pe-11',
        )}
      >
        <span className="min-w-0 flex-1">
          <span
            className={joinClassNames('block truncate text-body-2', selected && 'font-semibold text-accent-pressed')}
          >
            {option.label}
          </span>
          {option.description && <span className="block truncate text-caption text-ink-3">{option.description}</span>}
        </span>
        {!multiple && selected && <Check aria-hidden className="size-5 shrink-0 text-accent" strokeWidth={1.75} />}
      </button>
      {/* The row's button says it all; the tick beside it is for the eyes. */}
      {multiple && (
        <Checkbox checked={selected} tabIndex={-1} aria-hidden className="pointer-events-none absolute end-3" />
      )}
      {onDelete && (
        <Button
          type="button"
          variant="ghost"
          size="sm"
          icon
          disabled={deleting}
          aria-label={`${t('delete')} ${option.label}`}
          onClick={onDelete}
          className="me-1 text-ink-3"
        >
          {deleting ? <Spinner /> : <Trash2 aria-hidden />}
        </Button>
      )}
    </li>
  )
}

export interface SelectOptionListProps {
  sections: SelectOptionSection[]
  multiple: boolean
  isSelected: (value: string) => boolean
  onPress: (value: string) => void
  onDelete?: (value: string) => void
  deletingValue?: string | null
  isLoading: boolean
  loadingText: string
  noResultsText: string
  clear?: { text: string; onPress: () => void }
  /**
   * While this is given, an empty list shows the offer to create instead of the note that nothing
   * was found.
   */
  create?: { text: string; busy: boolean; onPress: () => void }
  /**
   * Asks the owner for further options. That is separate from drawing more of those already here,
   * which happens by scrolling.
   */
  more?: { text: string; busy: boolean; onPress: () => void }
}

export function SelectOptionList({
  sections,
  multiple,
  isLoading,
  clear,
  create,
  more,
  ...props
}: SelectOptionListProps) {
  // Flattened in the order of the sections, so a position here counts rows the same way as the cut
  // by `takeOptions` does.
  const options = sections.flatMap((section) => section.options)
  // The chosen row must be among those drawn, or the effect below finds nothing to scroll to. With
  // the choice at index 70, the list starts with 120 rows. When nothing is chosen `findIndex`
  // gives -1, which `Math.max` lifts to 0, so 50 remain. This is worked out once, on mounting;
  // later choices don't change it.
  const [rows, setRows] = useState(
    () => ROWS_AT_ONCE + Math.max(0, multiple ? 0 : options.findIndex(({ value }) => props.isSelected(value))),
  )
  // Turns false once all options are drawn, which takes the end watch away. The watch is keyed by
  // the row count, so each step mounts a new one.
  const isCut = options.length > rows
  const list = useRef<HTMLDivElement>(null)
  // Depends on `multiple` alone, so neither a press nor a longer list makes it scroll again.
  useEffect(() => {
    // A long list opens at what is chosen: a year of birth lies far down.
    if (!multiple) list.current?.querySelector('[aria-pressed=true]')?.scrollIntoView({ block: 'center' })
  }, [multiple])
  return (
    <div ref={list} className="relative flex flex-col gap-2">
      {clear && (
        <Button type="button" variant="ghost" className="w-full" onClick={clear.onPress}>
          {clear.text}
        </Button>
      )}
      {isLoading && <ListNote text={props.loadingText} />}
      {!isLoading && sections.length === 0 && !create && <ListNote text={props.noResultsText} />}
      {!isLoading &&
        takeOptions(sections, rows).map((section) => (
          <section key={section.id} aria-label={section.label}>
            {section.label && <h3 className="px-3 pt-2 pb-1 text-caption text-ink-3">{section.label}</h3>}
            <ul className="flex flex-col gap-1">
              {section.options.map((option) => (
                <SelectOptionRow
                  key={option.value}
                  option={option}
                  multiple={multiple}
                  selected={props.isSelected(option.value)}
                  onPress={() => props.onPress(option.value)}
                  onDelete={props.onDelete && (() => props.onDelete?.(option.value))}
                  deleting={props.deletingValue === option.value}
                />
              ))}
            </ul>
          </section>
        ))}
      {!isLoading && isCut && <EndWatch key={rows} onNear={() => setRows(rows + ROWS_AT_ONCE)} />}
      {!isLoading && create && (
        <Button type="button" variant="outline" className="w-full" disabled={create.busy} onClick={create.onPress}>
          {!create.busy && <Plus aria-hidden />}
          <span className="truncate">{create.text}</span>
        </Button>
      )}
      {more && (
        <Button type="button" variant="ghost" className="w-full" disabled={more.busy} onClick={more.onPress}>
          {more.text}
        </Button>
      )}
    </div>
  )
}

/**
 * The `status` role lets screen readers announce the note without moving the focus.
 */
function ListNote({ text }: { text: string }) {
  return (
    <p role="status" className="py-8 text-center text-body-2 text-ink-3">
      {text}
    </p>
  )
}
