import { appConfig } from '@/shared/app-config'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'

export const readSeenVersion = (): unknown => jsonLocalStorage.get(STORAGE_KEYS.lastSeenVersion)
export const rememberVersion = (): void => jsonLocalStorage.set(STORAGE_KEYS.lastSeenVersion, appConfig.app.version)

/** Whether this version has told its news on this device. */
export const hasSeenVersion = (): boolean => readSeenVersion() === appConfig.app.version
