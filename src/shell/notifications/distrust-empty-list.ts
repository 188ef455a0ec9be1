import type { Read } from '@/session/read-state'

/** That there were none at an earlier look says nothing about now: when the new read fails, nothing is known. */
export function distrustEmptyList<Item>(list: Read<Item[]>): Read<Item[]> {
  return list.data?.length === 0 && (list.isError || list.isPaused) ? { ...list, data: undefined } : list
}
