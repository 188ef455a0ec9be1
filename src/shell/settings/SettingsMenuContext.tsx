/*
 * Holds the state and the actions shared by the entries of a settings page. A pressed row hands
 * its item to runMenuAction, which navigates, opens a window, raises the changelog flag or clears
 * the cache; the flags come back through context to the rows and the changelog dialog.
 */
import { useQueryClient } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { toast } from '@/ui/toasts/toast'
import type { SettingsMenuItem } from '../navigation/settings-menu'
import { clearAppCache } from './clear-app-cache'

interface SettingsMenuActions {
  runMenuAction: (item: SettingsMenuItem) => void
  isClearingCache: boolean
  showChangelog: boolean
  setShowChangelog: (isShown: boolean) => void
}

/**
 * Null marks the absence of a provider, which the hook below turns into an error.
 */
const SettingsMenuActionsContext = createContext<SettingsMenuActions | null>(null)

/** What the entries of a settings page do when they are pressed. */
export function SettingsMenuProvider({ children }: { children: ReactNode }) {
  const { t } = useTranslation('settings')
  const navigate = useNavigate()
  const cache = useQueryClient()
  const [showChangelog, setShowChangelog] = useState(false)
  const [isClearingCache, setIsClearingCache] = useState(false)

  // The flag goes up before the first await, so the row shows its progress at once, and finally
  // lowers it on success and failure alike.
  const clearCache = async () => {
    setIsClearingCache(true)
    try {
      await clearAppCache(cache)
      toast.success(t('menu.clearCacheSuccess'))
    } catch {
      toast.error(t('menu.clearCacheError'))
    } finally {
      setIsClearingCache(false)
    }
  }

  // An action type without a case here, such as 'coming-soon', falls through and does nothing.
  const runMenuAction = ({ action }: SettingsMenuItem) => {
    switch (action.type) {
      case 'route':
        return void navigate(action.path)
      case 'external':
        return void window.open(action.url, '_blank', 'noopener')
      case 'changelog':
        return setShowChangelog(true)
      case 'clear-cache':
        return void clearCache()
    }
  }

  return (
    <SettingsMenuActionsContext value={{ runMenuAction, isClearingCache, showChangelog, setShowChangelog }}>
      {children}
    </SettingsMenuActionsContext>
  )
}

export function useSettingsMenuActionsContext(): SettingsMenuActions {
  const actions = useContext(SettingsMenuActionsContext)
  if (!actions) throw new Error('useSettingsMenuActionsContext must be used within SettingsMenuProvider')
  return actions
}
