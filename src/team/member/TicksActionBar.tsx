/*
 * Gives a tab of ticks its bottom bar: a way back to the member's page and a save button. The tab
 * owns the ticks and the saving; the bar only reads their state.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { usePersonnelDetail } from './PersonnelDetailContext'
import { personnelDetailPath } from './personnel-detail-paths'
import type { useTicks } from './use-ticks'

interface TicksActionBarProps {
  ticks: Pick<ReturnType<typeof useTicks>, 'isChanged' | 'write'>
  label: string
  onSave: () => void
}

export function TicksActionBar({ ticks: { isChanged, write }, label, onSave }: TicksActionBarProps) {
  const { t } = useTranslation('common')
  const { personnelId } = usePersonnelDetail()
  // A tick changed during a running save makes `isChanged` true again, so the button drops its
  // spinner and can be pressed for the newer change.
  return (
    <StickyActionBar>
      <GiveUpButton to={personnelDetailPath(personnelId)} write={write}>
        {t('actions.cancel')}
      </GiveUpButton>
      <Button className="flex-1" disabled={!isChanged} loading={write.isPending && !isChanged} onClick={onSave}>
        {label}
      </Button>
    </StickyActionBar>
  )
}
