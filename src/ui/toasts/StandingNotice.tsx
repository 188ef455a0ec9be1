import { CloudOff, X } from 'lucide-react'
import { useLayoutEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { create } from 'zustand'
import { raiseShield } from '../sheets/press-shield'

/** Set on the document while the notice shows: the styles make room for it. */
const STANDING_NOTICE_ATTRIBUTE = 'data-standing-notice'

const useNotice = create<{ text: string | null }>(() => ({ text: null }))

/** Stays until it is taken away or the user closes it. */
export const showStandingNotice = (text: string): void => useNotice.setState({ text })
export const hideStandingNotice = (): void => useNotice.setState({ text: null })

/** One line at the very top for what goes on for long. The page moves down for it, so that it covers nothing. */
export function StandingNotice() {
  const { t } = useTranslation('common')
  const text = useNotice((notice) => notice.text)
  useLayoutEffect(() => {
    if (!text) return
    document.documentElement.toggleAttribute(STANDING_NOTICE_ATTRIBUTE, true)
    // The page slides under the finger, now and when it goes.
    raiseShield()
    return () => {
      document.documentElement.removeAttribute(STANDING_NOTICE_ATTRIBUTE)
      raiseShield()
    }
  }, [text])
  if (!text) return null
  return (
    <div
      role="status"
      data-slot="standing-notice"
      className="fixed inset-x-0 top-0 z-100 flex h-(--kavendo-safe-area-top) items-end bg-waiting-tint text-waiting"
    >
      <div className="mx-auto flex h-(--kavendo-notice-height) w-full max-w-[1144px] items-center gap-1.5 ps-3 md:ps-12">
        <CloudOff aria-hidden className="size-4 shrink-0" strokeWidth={1.75} />
        <p className="line-clamp-2 min-w-0 flex-1 text-small leading-4.25">{text}</p>
        <button
          type="button"
          aria-label={t('close')}
          onClick={hideStandingNotice}
          className="press-area flex size-9 shrink-0 items-center justify-center focus-ring focus-visible:-outline-offset-2"
        >
          <X aria-hidden className="size-4" strokeWidth={1.75} />
        </button>
      </div>
    </div>
  )
}
