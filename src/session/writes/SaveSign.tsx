import { useMutationState } from '@tanstack/react-query'
import { Check } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Spinner } from '@/ui/Spinner'
import { useConnectivity } from '../use-connectivity'

const SAVED_SHOWS_MS = 3000

/**
 * Stands in the header, since a page that saves itself has no button that would say so. That a change waits for the
 * connection or has failed, the notice there and a toast tell.
 */
export function SaveSign() {
  const { t } = useTranslation('common')
  const [openedAt] = useState(Date.now)
  const saves = useMutationState({
    filters: { predicate: ({ meta, state }) => meta?.savesItself === true && state.submittedAt >= openedAt },
    select: ({ mutationId, state }) => ({ mutationId, status: state.status }),
  })
  const last = saves.at(-1)
  if (!last) return null
  if (saves.some(({ status }) => status === 'pending')) return <Sign icon={<Spinner />}>{t('saving')}</Sign>
  return last.status === 'success' && <Saved key={last.mutationId} />
}

function Saved() {
  const { t } = useTranslation('common')
  const [isOver, setIsOver] = useState(false)
  useEffect(() => {
    const end = setTimeout(() => setIsOver(true), SAVED_SHOWS_MS)
    return () => clearTimeout(end)
  }, [])
  if (isOver) return null
  return <Sign icon={<Check aria-hidden className="text-settled" strokeWidth={1.75} />}>{t('saved')}</Sign>
}

/** The title keeps its width: where that leaves too little room, the words wrap out of sight and the icon stays. */
function Sign({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  const { isOnline } = useConnectivity()
  if (!isOnline) return null
  return (
    <p
      role="status"
      data-slot="save-sign"
      className="ms-3 me-1.5 flex h-5 min-w-4 grow-[999] basis-0 flex-wrap justify-end gap-x-1 overflow-hidden text-caption text-ink-3 *:h-5 [&>svg]:w-4"
    >
      {icon}
      <span>{children}</span>
    </p>
  )
}
