/*
 * Covers the pure rules behind the picker: how options fall into sections, what a search keeps,
 * where a long list is cut, which names are new and how one value stands for all members.
 */
import { describe, expect, test } from 'vitest'
import {
  collapseCluster,
  getCluster,
  groupSelectOptions,
  isNewOptionName,
  isOptionSelected,
  takeOptions,
  toggleSelection,
} from './select-options'

/**
 * One option has no group and one names a group that isn't in the list; both must end up as
 * ungrouped.
 */
const options = [
  { value: 'cut', label: 'کوتاهی مو', group: 'hair' },
  { value: 'color', label: 'رنگ ریشه', group: 'hair', keywords: ['Color'] },
  { value: 'nails', label: 'مانیکور', group: 'nails' },
  { value: 'other', label: 'مشاوره' },
  { value: 'lost', label: 'رنگ ابرو', group: 'gone' },
]
/**
 * The groups stand in another order than their options, so the tests show that this order decides.
 */
const groups = [
  { id: 'nails', label: 'ناخن' },
  { id: 'hair', label: 'خدمات مو' },
]
const shown = (search?: string) =>
  groupSelectOptions(options, groups, search).map(({ id, options: kept }) => [id, kept.map((option) => option.value)])

test('options show in their groups, the rest at the end', () => {
  expect(shown()).toEqual([
    ['nails', ['nails']],
    ['hair', ['cut', 'color']],
    ['ungrouped', ['other', 'lost']],
  ])
  expect(groupSelectOptions([], [])).toEqual([])
  // Without groups there is a single section, even for an option that names one.
  expect(groupSelectOptions(options.slice(0, 1))).toEqual([{ id: 'all', options: options.slice(0, 1) }])
})

test('a search finds labels, keywords and whole groups', () => {
  expect(shown(' رنگ ')).toEqual([
    ['hair', ['color']],
    ['ungrouped', ['lost']],
  ])
  expect(shown('COLOR')).toEqual([['hair', ['color']]])
  // The text is in the group's label and in none of its options, so the whole group stays.
  expect(shown('خدمات')).toEqual([['hair', ['cut', 'color']]])
  expect(shown('هیچ')).toEqual([])
  const years = [{ value: '1370', label: '۱۳۷۰' }]
  // Latin and Persian digits must both find a label written in Persian ones.
  expect(groupSelectOptions(years, [], '137')).toHaveLength(1)
  expect(groupSelectOptions(years, [], '۱۳۷')).toHaveLength(1)
})

test('a long list starts with its first options', () => {
  // Of the two rows, the first section takes one and the second gets the other, so the third drops
  // out.
  const sections = takeOptions(groupSelectOptions(options, groups), 2)
  expect(sections.map((section) => section.options.length)).toEqual([1, 1])
})

test('only a name that no option carries can be created', () => {
  expect(isNewOptionName([{ value: 'vip', label: 'VIP' }], ' vip ')).toBe(false)
  expect(isNewOptionName([{ value: 'vip', label: 'VIP' }], 'vi')).toBe(true)
  expect(isNewOptionName([], '  ')).toBe(false)
})

describe('a value that stands for all members', () => {
  // The members are a, b and c; the disabled d isn't needed for a full set.
  const cluster = getCluster(
    [
      { value: 'all', label: 'همه' },
      { value: 'a', label: 'الف' },
      { value: 'b', label: 'ب' },
      { value: 'c', label: 'پ' },
      { value: 'd', label: 'ت', disabled: true },
    ],
    'all',
  )
  // Replays presses from an empty selection, each on the result of the one before.
  const press = (...values: string[]) =>
    values.reduce<string[]>((selection, value) => toggleSelection(selection, value, cluster), [])

  test.each([
    [['a', 'b', 'c'], ['all']],
    [
      ['all', 'b'],
      ['a', 'c'],
    ],
    [['all', 'all'], []],
    [
      ['a', 'b'],
      ['a', 'b'],
    ],
    [['a', 'a'], []],
  ])('pressing %j chooses %j', (presses, selection) => {
    // Pressing 'all' and then 'b' spells the cluster out without b, which leaves a and c.
    expect(press(...presses)).toEqual(selection)
  })

  test('marks every row while it is chosen, disabled ones too', () => {
    expect(['all', 'a', 'd'].map((value) => isOptionSelected(['all'], value, cluster))).toEqual([true, true, true])
    expect(isOptionSelected(['a', 'b', 'c'], 'all', cluster)).toBe(true)
    expect(isOptionSelected(['a', 'b'], 'all', cluster)).toBe(false)
  })

  test('is what a committed list of all members turns into', () => {
    expect(collapseCluster(['c', 'a', 'b'], cluster)).toEqual(['all'])
    // Without members, "every member is chosen" would hold for an empty selection too, and nothing
    // would turn into everything.
    expect(collapseCluster([], { value: 'all', members: [] })).toEqual([])
  })
})
