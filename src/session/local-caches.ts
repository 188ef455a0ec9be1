import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'

/** Removes what can be read from the service again; a pending payment, invitation, referral code or tour stays. */
export async function clearLocalCaches(): Promise<void> {
  jsonLocalStorage.remove(STORAGE_KEYS.serviceCategories)
  jsonLocalStorage.remove(STORAGE_KEYS.serviceCategoriesTime)
  jsonLocalStorage.remove(STORAGE_KEYS.oldestOpenDays)
}
