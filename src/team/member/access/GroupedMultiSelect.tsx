/*
 * Shows options as checkboxes under collapsible group headings, with a search above them. The
 * caller owns the selection: each tick builds a new full list and passes it to `onChange`, while
 * the search text and the open groups are kept here. The groups are derived from the options that
 * the search found, so a group without a match disappears.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import { matchesSearchText } from '@/shared/search'
import { Checkbox } from '@/ui/fields/Checkbox'
import { SearchInput } from '@/ui/fields/SearchInput'

export interface GroupedOption {
  value: string
  label: string
  group: string
  disabled: boolean
}

interface Selection {
  /**
   * May hold values that no option shows; they survive each change, because a change touches only
   * the values it names.
   */
  value: readonly string[]
  /** Receives the whole new selection. */
  onChange: (value: string[]) => void
  /** Begins the name of each group's own checkbox; without it the groups have none. */
  selectAllLabel?: string
}

interface GroupedMultiSelectProps extends Selection {
  options: readonly GroupedOption[]
  searchPlaceholder: string
  emptyText: string
}

/** Many checkboxes in closed groups, as wide as the card that they stand in. A search opens all of them. */
export function GroupedMultiSelect({ options, searchPlaceholder, emptyText, ...selection }: GroupedMultiSelectProps) {
  const [search, setSearch] = useState('')
  const [openGroups, setOpenGroups] = useState<readonly string[]>([])
  // Trimmed, so that typing only spaces doesn't count as a search and open the groups.
  const wanted = search.trim()
  // The group's title is part of the searched text, so a search for a title finds the options
  // under it.
  const found = options.filter(({ label, group, value }) => matchesSearchText(`${label} ${group} ${value}`, wanted))
  const groups = [...new Set(found.map(({ group }) => group))].sort((a, b) => a.localeCompare(b, 'fa'))
  return (
    <div>
      <div className="p-card">
        <SearchInput value={search} onChange={setSearch} label={searchPlaceholder} />
      </div>
      {groups.length === 0 && <p className="px-card pb-4 text-body-2 text-ink-3">{emptyText}</p>}
      {groups.map((group) => (
        <OptionGroup
          key={group}
          {...selection}
          title={group}
          options={found.filter((option) => option.group === group)}
          isOpen={wanted !== '' || openGroups.includes(group)}
          onToggle={() => setOpenGroups(setMembers(openGroups, [group], !openGroups.includes(group)))}
        />
      ))}
    </div>
  )
}

/**
 * Adds or removes several entries and returns a new array in the old order. From ['a', 'b'] with
 * members ['b', 'c'], true gives ['a', 'b', 'c'] without a second 'b', and false gives ['a'].
 */
const setMembers = (list: readonly string[], members: readonly string[], areIn: boolean) =>
  areIn ? [...new Set([...list, ...members])] : list.filter((entry) => !members.includes(entry))

interface OptionGroupProps extends Selection {
  title: string
  options: readonly GroupedOption[]
  isOpen: boolean
  onToggle: () => void
}

/**
 * Gets only the options that the search found. With 2 of 5 matching, the count reads out of 2, and
 * the group's checkbox sets just those 2.
 */
function OptionGroup({ title, options, isOpen, onToggle, value, onChange, selectAllLabel }: OptionGroupProps) {
  // Disabled options are left out here, so the group's checkbox can neither grant nor remove them.
  const enabled = options.filter(({ disabled }) => !disabled).map((option) => option.value)
  // A group that can only be read still says how much of it is ticked.
  const counted = enabled.length > 0 ? enabled : options.map((option) => option.value)
  // Decides the group's checkbox: of 4 counted options, 0 ticked leaves it empty, 2 make it
  // indeterminate and 4 tick it. A ticked option that is disabled doesn't count while others are
  // enabled.
  const ticked = counted.filter((entry) => value.includes(entry)).length
  return (
    <fieldset aria-label={title} className="min-w-0 border-hairline border-t">
      <div className="flex items-center">
        {selectAllLabel && (
          <Checkbox
            className="ms-card"
            aria-label={`${selectAllLabel}: ${title}`}
            checked={ticked > 0 && (ticked === counted.length || 'indeterminate')}
            disabled={enabled.length === 0}
            onCheckedChange={(isTicked) => onChange(setMembers(value, enabled, isTicked))}
          />
        )}
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={onToggle}
          className="focus-ring flex min-h-13 min-w-0 flex-1 items-center gap-2 px-card text-start focus-visible:-outline-offset-2"
        >
          <span className="min-w-0 flex-1 truncate font-semibold text-body-2 text-ink">{title}</span>
          <span className="text-caption text-ink-3">{`${formatNumber(ticked)}/${formatNumber(counted.length)}`}</span>
          <ChevronDown
            aria-hidden
            strokeWidth={1.75}
            className={joinClassNames(
              'size-5 text-icon-faint transition-transform duration-160',
              isOpen && 'rotate-180',
            )}
          />
        </button>
      </div>
      {isOpen &&
        options.map((option) => (
          // biome-ignore lint/a11y/noLabelWithoutControl: the checkbox brings its input
          <label
            key={option.value}
            className={joinClassNames(
              'flex min-h-11 items-center gap-4 px-card py-2 text-body-2 transition-colors duration-120 last:mb-2',
              selectAllLabel && 'ps-11.5',
              option.disabled ? 'text-ink-3' : 'cursor-pointer text-ink hover:bg-canvas active:bg-sunken',
            )}
          >
            <Checkbox
              checked={value.includes(option.value)}
              disabled={option.disabled}
              onCheckedChange={(isTicked) => onChange(setMembers(value, [option.value], isTicked))}
            />
            {option.label}
          </label>
        ))}
    </fieldset>
  )
}
