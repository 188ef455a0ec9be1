import { matchesSearchText, toSearchable } from '@/shared/search'

export interface SelectOption {
  value: string
  label: string
  /** A second line under the label. */
  description?: string
  disabled?: boolean
  /** The id of its group. */
  group?: string
  /** More texts that a search finds the option by. */
  keywords?: string[]
}

export interface SelectOptionGroup {
  id: string
  label: string
}

export interface SelectOptionSection {
  id: string
  label?: string
  options: SelectOption[]
}

export function optionMatchesSearch(option: SelectOption, query: string): boolean {
  return [option.label, ...(option.keywords ?? [])].some((text) => matchesSearchText(text, query))
}

/** The options that a search leaves, in the sections in which they show. A group found by its name keeps them all. */
export function groupSelectOptions(
  options: SelectOption[],
  groups: SelectOptionGroup[] = [],
  search = '',
): SelectOptionSection[] {
  const query = search.trim()
  const foundGroups = new Set(
    query ? groups.filter((group) => matchesSearchText(group.label, query)).map((g) => g.id) : [],
  )
  const kept = query
    ? options.filter((option) => foundGroups.has(option.group ?? '') || optionMatchesSearch(option, query))
    : options
  if (groups.length === 0) return kept.length > 0 ? [{ id: 'all', options: kept }] : []

  const known = new Set(groups.map((group) => group.id))
  const sections: SelectOptionSection[] = groups.map(({ id, label }) => ({
    id,
    label,
    options: kept.filter((option) => option.group === id),
  }))
  sections.push({ id: 'ungrouped', options: kept.filter((option) => !known.has(option.group ?? '')) })
  return sections.filter((section) => section.options.length > 0)
}

/** The first options, in their sections: a long list opens at once and grows while it is scrolled. */
export function takeOptions(sections: SelectOptionSection[], count: number): SelectOptionSection[] {
  let left = count
  return sections.flatMap((section) => {
    const options = section.options.slice(0, left)
    left -= options.length
    return options.length > 0 ? [{ ...section, options }] : []
  })
}

/** A search text that no option carries as its name may become a new one. */
export function isNewOptionName(options: SelectOption[], search: string): boolean {
  const name = toSearchable(search.trim())
  return name !== '' && !options.some((option) => toSearchable(option.label) === name)
}

/** Whether the selection, the cluster's own value aside, is exactly the cluster's members. */
export function isWholeClusterSelected(selection: string[], clusterValue: string, members: string[]): boolean {
  const chosen = new Set(selection.filter((value) => value !== clusterValue))
  return members.length > 0 && chosen.size === members.length && members.every((member) => chosen.has(member))
}

/** One value that stands for all members of a list: "every branch" beside the branches. */
export interface Cluster {
  value: string
  members: string[]
}

export function getCluster(options: SelectOption[], value: string): Cluster {
  return {
    value,
    members: options.filter((option) => option.value !== value && !option.disabled).map((option) => option.value),
  }
}

export function toggleSelection(selection: string[], value: string, cluster?: Cluster): string[] {
  if (!cluster) return toggle(selection, value)
  const coversAll =
    selection.includes(cluster.value) || isWholeClusterSelected(selection, cluster.value, cluster.members)
  if (value === cluster.value) return coversAll ? [] : [cluster.value]
  if (selection.includes(cluster.value)) return cluster.members.filter((member) => member !== value)
  return collapseCluster(toggle(selection, value), cluster)
}

function toggle(selection: string[], value: string): string[] {
  return selection.includes(value) ? selection.filter((item) => item !== value) : [...selection, value]
}

/** All members together are told by the cluster's own value. */
export function collapseCluster(selection: string[], cluster: Cluster): string[] {
  return isWholeClusterSelected(selection, cluster.value, cluster.members) ? [cluster.value] : selection
}

export function isOptionSelected(selection: string[], value: string, cluster?: Cluster): boolean {
  if (selection.includes(value)) return true
  if (!cluster) return false
  return value === cluster.value
    ? isWholeClusterSelected(selection, cluster.value, cluster.members)
    : selection.includes(cluster.value)
}
