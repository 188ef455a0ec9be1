import { type AutosaveOptions, useAutosave } from '@/session/writes/use-autosave'
import { toFinanceFailure } from '../data/failure'

/** Settings that save themselves together. Their section tells why a save has failed. */
export function useSettingsGroup<Values extends object, Answer>(
  options: Omit<AutosaveOptions<Values, Answer>, 'onFailed'>,
) {
  const { error, ...group } = useAutosave({ ...options, onFailed: () => {} })
  return { ...group, failure: error && toFinanceFailure(error) }
}
