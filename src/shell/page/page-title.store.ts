import { useEffect } from 'react'
import { create } from 'zustand'

interface PageTitleOverrideStore {
  /** A text key with its namespace, or a plain text such as a customer's name. */
  overrideKey: string | null
  setOverrideKey: (key: string | null) => void
}

export const usePageTitleOverrideStore = create<PageTitleOverrideStore>((set) => ({
  overrideKey: null,
  setOverrideKey: (overrideKey) => set({ overrideKey }),
}))

/** Gives the page another title than its route's for as long as it shows. */
export function usePageTitleOverride(title: string | null) {
  useEffect(() => {
    const { setOverrideKey } = usePageTitleOverrideStore.getState()
    setOverrideKey(title)
    return () => setOverrideKey(null)
  }, [title])
}
