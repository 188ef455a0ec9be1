import { CloudOff, X } from 'lucide-react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { create } from 'zustand'
import { joinClassNames } from '@/shared/class-names'
import { useIsLayerOpen } from '../sheets/overlay-layers'

interface Words {
  text: string
  /** For where buttons leave too little room for two lines of `text`. */
  brief: string
}

interface Notice {
  words: Words | null
  /** Shown while there are no others. */
  lesserWords: Words | null
  place: HTMLElement | null
}

const useNotice = create<Notice>(() => ({ words: null, lesserWords: null, place: null }))

/** Stays until it is taken away or the user closes it. */
export const showStandingNotice = (words: Words): void => useNotice.setState({ words })
export const hideStandingNotice = (): void => useNotice.setState({ words: null })
export const setLesserNotice = (lesserWords: Words | null): void => useNotice.setState({ lesserWords })

/** The `ref` of a place in the page where nothing is pressed. */
export const placeStandingNotice = (place: HTMLElement | null): void => useNotice.setState({ place })

/**
 * A few lines for what goes on for long. They come while the user is at work, so they move nothing and cover
 * nothing that she may press: they stand in the page's header, and above a sheet where only its backdrop is.
 */
export function StandingNotice() {
  const { lesserWords, place, ...notice } = useNotice()
  const words = notice.words ?? lesserWords
  const isLayerOpen = useIsLayerOpen()
  if (!words) return null
  if (place && !isLayerOpen) return createPortal(<NoticeCard words={words} canClose />, place)
  return (
    <div
      className={joinClassNames(
        'fixed inset-x-3 top-[calc(var(--kavendo-safe-area-top)+6px)] z-100 mx-auto max-w-105',
        isLayerOpen && 'pointer-events-none',
      )}
    >
      <NoticeCard words={words} canClose={!isLayerOpen} />
    </div>
  )
}

function NoticeCard({ words, canClose }: { words: Words; canClose: boolean }) {
  const { t } = useTranslation('common')
  return (
    <div
      role="status"
      data-slot="standing-notice"
      className="relative flex min-h-11 w-full items-center gap-1.5 rounded-control bg-waiting-tint ps-2.5 text-waiting"
    >
      <CloudOff aria-hidden className="size-4 shrink-0" strokeWidth={1.75} />
      <p className="line-clamp-3 min-w-0 flex-1 text-small leading-4.25">
        <span className="@max-[14rem]:hidden">{words.text}</span>
        <span className="hidden @max-[14rem]:inline">{words.brief}</span>
      </p>
      {canClose && (
        <button
          type="button"
          aria-label={t('close')}
          onClick={() => useNotice.setState({ words: null, lesserWords: null })}
          // Beside a long button only the words have room; then they are what closes it.
          className="flex h-11 w-9 shrink-0 items-center justify-center rounded-control focus-ring focus-visible:-outline-offset-2 @max-[10rem]:absolute @max-[10rem]:inset-0 @max-[10rem]:w-full"
        >
          <X aria-hidden className="size-4 @max-[10rem]:hidden" strokeWidth={1.75} />
        </button>
      )}
    </div>
  )
}
