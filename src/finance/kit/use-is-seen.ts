import { useEffect, useState } from 'react'
import { afterPress } from '@/ui/press/after-press'
import { UNREAD_MS } from '@/ui/press/double-tap'

/**
 * False for the first moment of what calls it. On a slow phone people tap once more before they see the new page, and
 * what books money for good must not take that tap.
 */
export function useIsSeen(): boolean {
  const [isSeen, setIsSeen] = useState(false)
  useEffect(() => afterPress(() => setTimeout(() => setIsSeen(true), UNREAD_MS)), [])
  return isSeen
}
