/*
 * Shows the current choice on a button and lets the user change it in a sheet, one value or
 * several. The drawer owns the open state, the search text and a draft selection, and hands them
 * to one of two contents, picked by `multiple`. A single choice goes to the page with the press
 * that makes it; several are gathered in the draft and go out on confirm. Opening and closing both
 * run through `changeOpen`, which takes a fresh draft and empties the search. Filtering, grouping
 * and the rules of selection come from the option helpers.
 */
import { ChevronDown } from 'lucide-react'
import { type ComponentProps, type CSSProperties, type Ref, type RefObject, useRef, useState } from 'react'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '../../Button'
import {
  Drawer,
  DrawerContentFrame,
  DrawerDescription,
  DrawerFooter,
  DrawerHeader,
  DrawerTitle,
} from '../../sheets/Drawer'
import { PickerButton } from '../PickerButton'
import { SearchInput } from '../SearchInput'
import { SelectOptionList } from './SelectOptionList'
import {
  collapseCluster,
  getCluster,
  groupSelectOptions,
  isNewOptionName,
  isOptionSelected,
  type SelectOption,
  type SelectOptionGroup,
  toggleSelection,
} from './select-options'

interface SharedProps {
  options: SelectOption[]
  groups?: SelectOptionGroup[]
  title?: string
  description?: string
  placeholder?: string
  disabled?: boolean
  searchable?: boolean
  /** False: the page filters; the search text then only names what is to be created. */
  internalSearch?: boolean
  searchPlaceholder?: string
  noResultsText?: string
  confirmText?: string
  cancelText?: string
  isLoading?: boolean
  loadingText?: string
  hasMore?: boolean
  /**
   * The button for more options shows only when this is given and `hasMore` is true.
   */
  onLoadMore?: () => void
  isLoadingMore?: boolean
  loadMoreText?: string
  loadingMoreText?: string
  onClear?: () => void
  clearText?: string
  onOpenChange?: (open: boolean) => void
  className?: string
  id?: string
  /**
   * Given a name, the drawer also renders a hidden input with the values joined by commas; while
   * the sheet is open it holds the draft.
   */
  name?: string
  required?: boolean
  onBlur?: () => void
  ref?: Ref<HTMLButtonElement>
  'aria-label'?: string
  'aria-invalid'?: ComponentProps<'button'>['aria-invalid']
  'aria-required'?: ComponentProps<'button'>['aria-required']
  'aria-describedby'?: string
}

interface SingleProps extends SharedProps {
  /**
   * Tells the two kinds of props apart: left out or false, `value` is one text, and with true it
   * is a list.
   */
  multiple?: false
  /** The empty text: nothing chosen. */
  value: string
  onChange: (value: string) => void
  creatable?: boolean
  /** Receives the searched name; the sheet closes once it has finished, and stays when it fails. */
  onCreateOption?: (name: string) => unknown
  createText?: (name: string) => string
  creating?: boolean
  /**
   * Takes effect only together with `creatable`.
   */
  onDeleteOption?: (value: string) => void
  deletingValue?: string | null
}

interface MultipleProps extends SharedProps {
  multiple: true
  value: string[]
  onChange: (value: string[]) => void
  /** The value that stands for all the others together. */
  exclusiveClusterValue?: string
}

export type SelectDrawerProps = SingleProps | MultipleProps

const DEFAULT_TITLE = 'انتخاب گزینه'
const SINGLE_DESCRIPTION = 'گزینه مورد نظر را انتخاب کنید'
const MULTIPLE_DESCRIPTION = 'یک یا چند گزینه را انتخاب کنید'

/** The app's picker: a button in the shape of a field that opens a searchable list in a sheet. */
export function SelectDrawer(props: SelectDrawerProps) {
  const { options, placeholder = 'انتخاب کنید' } = props
  // From here on both modes are read as a list. The empty text must become an empty list, not a
  // list with one empty text, or the button would count as filled.
  const committed = props.multiple ? props.value : props.value === '' ? [] : [props.value]
  const [open, setOpen] = useState(false)
  const [search, setSearch] = useState('')
  // The draft that the multiple mode edits. It lives here and not in the content because the
  // hidden input reads it too.
  const [pending, setPending] = useState(committed)
  const list = useRef<HTMLDivElement>(null)
  // Undefined leaves the list at its natural height; a number holds it at least that high.
  const [listHeight, setListHeight] = useState<number>()

  // `search` is still the previous text in here. Going from nothing to "a" measures the full list,
  // "a" to "ab" keeps that height, and back to nothing lets it go.
  function changeSearch(text: string) {
    // While a search thins the list out, the field must not slide away from under the thumb.
    if (search === '') setListHeight(list.current?.offsetHeight)
    // Must come after the measuring: when an empty search is emptied again, as on opening, both
    // setters run and the last one wins.
    if (text === '') setListHeight(undefined)
    // What was found stands at the top.
    if (text !== search) list.current?.scrollTo({ top: 0 })
    setSearch(text)
  }

  // The one way in and out of the sheet, whether by the button, by a choice or by the drawer
  // itself, so the page hears of each through `onOpenChange`.
  function changeOpen(next: boolean) {
    // Starting over from the committed value drops whatever a cancelled visit left in the draft.
    if (next) setPending(committed)
    changeSearch('')
    setOpen(next)
    props.onOpenChange?.(next)
  }

  const content = {
    search,
    onSearch: changeSearch,
    close: () => changeOpen(false),
    list: { ref: list, style: { minHeight: listHeight } },
  }
  return (
    <>
      <PickerButton
        ref={props.ref}
        id={props.id}
        disabled={props.disabled}
        aria-label={props['aria-label']}
        aria-invalid={props['aria-invalid']}
        aria-required={props['aria-required']}
        aria-describedby={props['aria-describedby']}
        className={props.className}
        open={open}
        isEmpty={committed.length === 0}
        fallbackName={props.title ?? DEFAULT_TITLE}
        icon={<ChevronDown aria-hidden />}
        onClick={() => changeOpen(true)}
        onBlur={props.onBlur}
      >
        {describeSelection(committed, options, placeholder)}
      </PickerButton>
      {props.name && (
        <input
          type="hidden"
          readOnly
          name={props.name}
          required={props.required}
          value={(open ? pending : committed).join(',')}
        />
      )}
      <Drawer open={open} onOpenChange={changeOpen}>
        {props.multiple ? (
          <MultipleContent {...props} {...content} pending={pending} onPending={setPending} />
        ) : (
          <SingleContent {...props} {...content} />
        )}
      </Drawer>
    </>
  )
}

/**
 * One value shows by its label, more by their count. With nothing chosen the lookup is for
 * undefined, which matches no option, so the placeholder shows; it also does for a value that
 * isn't among the options.
 */
function describeSelection(selection: string[], options: SelectOption[], placeholder: string): string {
  if (selection.length > 1) return `${toPersianDigits(selection.length)} مورد انتخاب شد`
  return options.find((option) => option.value === selection[0])?.label ?? placeholder
}

/**
 * The search text and the list's box belong to the drawer, since it resets them on opening and
 * closing; the contents only read and report.
 */
interface ContentProps {
  search: string
  onSearch: (text: string) => void
  close: () => void
  list: { ref: RefObject<HTMLDivElement | null>; style: CSSProperties }
}

function SheetHeader({ title = DEFAULT_TITLE, description }: { title?: string; description: string }) {
  return (
    <DrawerHeader>
      <DrawerTitle>{title}</DrawerTitle>
      <DrawerDescription>{description}</DrawerDescription>
    </DrawerHeader>
  )
}

function SearchField({ search, onSearch, searchPlaceholder = 'جستجو...' }: ContentProps & SharedProps) {
  return <SearchInput value={search} onChange={onSearch} label={searchPlaceholder} />
}

/** What both modes hand to the list in the same way. */
function getListProps(props: SharedProps & ContentProps) {
  // When either `searchable` or `internalSearch` is false, the grouping gets an empty search and
  // leaves out no option.
  const { searchable = true, internalSearch = true, isLoadingMore = false, hasMore, onLoadMore } = props
  return {
    sections: groupSelectOptions(props.options, props.groups, searchable && internalSearch ? props.search : ''),
    isLoading: props.isLoading ?? false,
    loadingText: props.loadingText ?? 'در حال بارگذاری...',
    noResultsText: props.noResultsText ?? 'گزینه‌ای یافت نشد',
    more:
      hasMore && onLoadMore
        ? {
            text: isLoadingMore
              ? (props.loadingMoreText ?? 'در حال بارگذاری...')
              : (props.loadMoreText ?? 'بارگذاری بیشتر'),
            busy: isLoadingMore,
            onPress: onLoadMore,
          }
        : undefined,
  }
}

/**
 * The sheet for one value: there is no draft and no confirm button, so a press on a row commits
 * and closes.
 */
function SingleContent(props: SingleProps & ContentProps) {
  const { search, close, searchable = true, onClear, onCreateOption, creatable, creating = false } = props
  // The trimmed text is both what the create button shows and what is created, so " Nila " becomes
  // "Nila".
  const name = search.trim()

  // Awaiting inside the `try` catches a rejected promise as well as a direct throw. A handler that
  // returns no promise counts as finished at once.
  async function create() {
    try {
      await onCreateOption?.(name)
    } catch {
      return // Reported by the page; the name stays for another try.
    }
    close()
  }

  return (
    <DrawerContentFrame>
      <SheetHeader title={props.title} description={props.description ?? SINGLE_DESCRIPTION} />
      {searchable && (
        <div className="shrink-0 px-4 pb-3">
          <SearchField {...props} />
        </div>
      )}
      <div
        {...props.list}
        className="max-h-[52dvh] min-h-0 flex-1 overflow-y-auto overscroll-contain px-4 pb-[calc(1rem+var(--kavendo-safe-area-bottom))]"
      >
        <SelectOptionList
          {...getListProps(props)}
          multiple={false}
          isSelected={(value) => value === props.value}
          onPress={(value) => {
            // The page gets the value before it hears that the sheet closes.
            props.onChange(value)
            close()
          }}
          onDelete={creatable ? props.onDeleteOption : undefined}
          deletingValue={props.deletingValue}
          clear={
            onClear && {
              text: props.clearText ?? 'پاک کردن انتخاب',
              onPress: () => {
                // `onChange` isn't called here, so emptying the value is up to the page's
                // `onClear`.
                onClear()
                close()
              },
            }
          }
          create={
            creatable && onCreateOption && isNewOptionName(props.options, search)
              ? { text: props.createText?.(name) ?? `ایجاد «${name}»`, busy: creating, onPress: create }
              : undefined
          }
        />
      </div>
    </DrawerContentFrame>
  )
}

interface PendingProps {
  pending: string[]
  onPending: (selection: string[]) => void
}

/**
 * The sheet for several values. Presses only rewrite the draft, so cancelling needs no undo: the
 * next opening replaces it.
 */
function MultipleContent(props: MultipleProps & ContentProps & PendingProps) {
  const { pending, onPending, close, searchable = true, onClear, exclusiveClusterValue } = props
  // Built from the options before the internal search thins them out, so a search doesn't change
  // who the members are. Disabled options are no members.
  const cluster = exclusiveClusterValue === undefined ? undefined : getCluster(props.options, exclusiveClusterValue)
  return (
    <DrawerContentFrame>
      <SheetHeader title={props.title} description={props.description ?? MULTIPLE_DESCRIPTION} />
      <div {...props.list} className="min-h-0 flex-1 scroll-pt-16 overflow-y-auto overscroll-contain px-4 pb-4">
        {searchable && (
          <div className="sticky top-0 z-30 bg-surface pt-1 pb-3">
            <SearchField {...props} />
          </div>
        )}
        <SelectOptionList
          {...getListProps(props)}
          multiple
          isSelected={(value) => isOptionSelected(pending, value, cluster)}
          onPress={(value) => onPending(toggleSelection(pending, value, cluster))}
          clear={
            onClear && {
              text: props.clearText ?? 'پاک کردن انتخاب',
              onPress: () => {
                onClear()
                // The sheet stays open after clearing, so the draft must be emptied too or the
                // rows would keep their ticks.
                onPending([])
              },
            }
          }
        />
      </div>
      <DrawerFooter className="flex-row border-hairline border-t *:flex-1">
        <Button type="button" variant="outline" onClick={close}>
          {props.cancelText ?? 'انصراف'}
        </Button>
        <Button
          type="button"
          onClick={() => {
            // Presses already collapse a full set, but a committed list that names each member may
            // be confirmed untouched. With members a and b, such a list goes out as the cluster's
            // value alone.
            props.onChange(cluster ? collapseCluster(pending, cluster) : pending)
            close()
          }}
        >
          {props.confirmText ?? 'تایید'}
        </Button>
      </DrawerFooter>
    </DrawerContentFrame>
  )
}
