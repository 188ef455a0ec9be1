/*
 * Pins the cut at 48 characters, counted after trimming.
 */
import { expect, test } from 'vitest'
import { previewNote } from './preview-note'

test('a note is cut after 48 characters', () => {
  // This is 48 characters but 49 UTF-16 units, so a cut by `length` would split the emoji.
  const full = `${'ا'.repeat(47)}💅`
  expect([previewNote(` ${full} `), previewNote(`${full}ب`)]).toEqual([full, `${full}…`])
})
