import { useState } from 'react'
import { useLateModule } from '../page/late-module'
import { useVersionNews } from './seen-version'

const loadSheets = () => import('./ChangelogSheets')

interface ChangelogDialogProps {
  /** Given by the menu, which shows the whole history; without it the app tells once of what is new. */
  manualOpen?: boolean
  onManualClose?: () => void
}

export function ChangelogDialog({ manualOpen, onManualClose }: ChangelogDialogProps) {
  const [isNewVersion] = useState(() => !useVersionNews.getState().isTold)
  if (manualOpen !== undefined) return <History isOpen={manualOpen} onClose={() => onManualClose?.()} />
  return isNewVersion && <News />
}

function News() {
  const late = useLateModule(loadSheets, { isWanted: false })
  return late && <late.NewReleasesSheet />
}

function History({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const late = useLateModule(loadSheets, { isWanted: isOpen, onFailure: onClose })
  return late && <late.HistorySheet isOpen={isOpen} onClose={onClose} />
}
