import { type Mutation, type MutationKey, useMutationState, useQueryClient } from '@tanstack/react-query'
import { CloudOff } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { withdrawWaiting } from './withdrawal'

interface EarlierWritesProps<Sent> {
  mutationKey: MutationKey
  /** What the new record is called. Nothing, where it belongs to another one's form. */
  describe: (sent: Sent) => string | undefined
}

/**
 * Stands above the form of a new record. What was sent from it before it was left, and still waits for the connection,
 * can be taken back here, each by itself; no page of its own shows it yet.
 */
export function EarlierWrites<Sent>({ mutationKey, describe }: EarlierWritesProps<Sent>) {
  const { t } = useTranslation('common')
  const cache = useQueryClient()
  const [openedAt] = useState(Date.now)
  const earlier = useMutationState<Mutation>({
    filters: { mutationKey, predicate: ({ state }) => state.isPaused && state.submittedAt < openedAt },
    select: (write) => write,
  })
  return (
    <div className="flex flex-col gap-3 pb-3 empty:hidden">
      {earlier.map((write) => {
        const name = describe(write.state.variables as Sent)
        if (!name) return null
        return (
          <InlineNotice
            key={write.mutationId}
            variant="warning"
            icon={<CloudOff />}
            title={name}
            message={
              <div className="flex items-center justify-between gap-3">
                {t('writeWaitsBrief')}
                <Button
                  type="button"
                  variant="outline"
                  size="sm"
                  aria-label={`${t('mutationOutbox.discard')} ${name}`}
                  onClick={() => void withdrawWaiting(cache, (other) => other === write)}
                >
                  {t('mutationOutbox.discard')}
                </Button>
              </div>
            }
          />
        )
      })}
    </div>
  )
}
