import { create } from 'zustand'
import { appConfig } from '@/shared/app-config'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'

const { version } = appConfig.app

export const readSeenVersion = (): unknown => jsonLocalStorage.get(STORAGE_KEYS.lastSeenVersion)

/** Whether this version has told its news here; remembered also where the browser refuses storage. */
export const useVersionNews = create(() => ({ isTold: readSeenVersion() === version }))

export function rememberVersion(): void {
  jsonLocalStorage.set(STORAGE_KEYS.lastSeenVersion, version)
  useVersionNews.setState({ isTold: true })
}
