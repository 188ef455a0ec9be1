import { isSameValue } from '@/shared/same-value'
import { type CampaignEditorValues, COPIED_AUDIENCE } from './campaign-form'

export type CampaignEdits = Partial<CampaignEditorValues>

/** The service trims texts, and of a saved list it tells only that it was copied. */
function toStored(values: CampaignEdits, name: keyof CampaignEdits) {
  const value = values[name]
  if (name === 'audience') return values.audience?.replace(/^segment:.+/, COPIED_AUDIENCE)
  return typeof value === 'string' ? value.trim() : value
}

/**
 * Finds the changes that would overwrite a colleague's: the field holds something by now that the user has never seen.
 * `seen` is what she has read of the record so far, or sent herself.
 */
export function findClashes(
  changes: CampaignEdits,
  seen: readonly CampaignEdits[],
  record: CampaignEditorValues,
): CampaignEdits {
  const holds = (values: CampaignEdits, name: keyof CampaignEdits) =>
    name in values && isSameValue(toStored(values, name), toStored(record, name))
  const isClash = (name: string) => [changes, ...seen].every((values) => !holds(values, name as keyof CampaignEdits))
  return Object.fromEntries(Object.entries(changes).filter(([name]) => isClash(name)))
}

export const isEmpty = (changes: CampaignEdits): boolean => Object.keys(changes).length === 0
