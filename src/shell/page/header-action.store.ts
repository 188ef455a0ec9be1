/*
 * Holds one header action in a global slot that a page fills through `useHeaderAction`. The slot
 * is shared, so the last caller wins, and an unmounting one empties it.
 */
import { type ComponentType, useEffect, useRef } from 'react'
import { create } from 'zustand'
import type { TourAnchor } from '../places/tour-anchors'

export interface HeaderAction {
  id: string
  label: string
  icon?: ComponentType<{ className?: string }>
  disabled?: boolean
  tourAnchor?: TourAnchor
  onClick: () => void
}

interface HeaderActionStore {
  action: HeaderAction | null
  setAction: (action: HeaderAction | null) => void
}

export const useHeaderActionStore = create<HeaderActionStore>((set) => ({
  action: null,
  setAction: (action) => set({ action }),
}))

/** Puts the page's one action into the header for as long as the page shows. */
export function useHeaderAction(action: HeaderAction | null | undefined) {
  // `onClick` may be a new function on each render; the ref keeps it out of the second effect's
  // dependencies, which would otherwise clear and set the store each time.
  const latestOnClick = useRef(action?.onClick)
  useEffect(() => {
    latestOnClick.current = action?.onClick
  })

  const { id, label, icon, disabled, tourAnchor } = action ?? {}
  useEffect(() => {
    const { setAction } = useHeaderActionStore.getState()
    if (!id || !label) return setAction(null)
    setAction({ id, label, icon, disabled, tourAnchor, onClick: () => latestOnClick.current?.() })
    return () => setAction(null)
  }, [id, label, icon, disabled, tourAnchor])
}
