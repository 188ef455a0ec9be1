/*
 * Draws a bar at the top of the window that creeps forward during loading, then fills and fades
 * out. The store beside it holds a loading flag, but the bar goes by its own prop.
 */
import { useEffect, useState } from 'react'
import { create } from 'zustand'
import { joinClassNames } from '@/shared/class-names'
import { Progress } from '@/ui/Progress'

interface GlobalLoading {
  isLoading: boolean
  setLoading: (isLoading: boolean) => void
}

export const useGlobalLoading = create<GlobalLoading>((set) => ({
  isLoading: false,
  setLoading: (isLoading) => set({ isLoading }),
}))

const WAITING_AT = 90

export function TopProgressBar({ isLoading }: { isLoading: boolean }) {
  const [isShown, setIsShown] = useState(false)
  const [value, setValue] = useState(0)
  useEffect(() => {
    if (isLoading) {
      setIsShown(true)
      setValue(0)
      // Each 200 ms adds less than 15 and the sum stops at `WAITING_AT`: from 84, a step of 10
      // gives 90, not 94.
      const timer = setInterval(() => setValue((now) => Math.min(WAITING_AT, now + Math.random() * 15)), 200)
      return () => clearInterval(timer)
    }
    setValue(100)
    // The wait equals the 300 ms of the fade, so the bar stays mounted until it is invisible. If
    // loading starts again sooner, the cleanup cancels this, or the new bar would be hidden
    // midway.
    const timer = setTimeout(() => {
      setIsShown(false)
      setValue(0)
    }, 300)
    return () => clearTimeout(timer)
  }, [isLoading])

  if (!isShown && !isLoading) return null
  return (
    <div
      className={joinClassNames(
        'fixed inset-x-0 top-0 z-40 transition-opacity duration-300 starting:opacity-0',
        !isLoading && 'opacity-0',
      )}
    >
      <Progress value={value} />
    </div>
  )
}
