import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { Button, type ButtonProps } from '../Button'
import { giveUp, isWaiting, type PendingWrite } from './pending-write'

interface ActionsProps extends Pick<ButtonProps, 'size'> {
  /** What the actions send, from whichever screen. */
  write: PendingWrite
  children: ReactNode
}

/**
 * The actions on a record, side by side. While one waits for the connection, the way to take it back stands in their
 * place: another one could contradict it.
 */
export const ActionsUnlessWaiting = ({ write, size, children }: ActionsProps) =>
  isWaiting(write) ? <TakeBack count={write.waiting} size={size} onClick={() => giveUp(write)} /> : children

interface TakeBackProps extends Pick<ButtonProps, 'size' | 'onClick'> {
  count?: number
}

function TakeBack({ count = 1, ...button }: TakeBackProps) {
  const { t } = useTranslation('common')
  return (
    <>
      <p className="min-w-0 flex-1 self-center text-center text-caption text-ink-2 lg:max-w-50">
        {t('mutationOutbox.pendingBanner', { count: toPersianDigits(count) })}
      </p>
      <Button type="button" variant="outline" className="min-w-0 flex-1 lg:max-w-50" {...button}>
        {t('actions.cancel')}
      </Button>
    </>
  )
}
