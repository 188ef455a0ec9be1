import { useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { useLateModule } from '../page/late-module'

const loadRunner = () => import('./TourRunner')

/** Whether something was typed since this page was opened, also before the tours' code was there. */
function useHasTyped(): boolean {
  const { pathname } = useLocation()
  const [typedOn, setTypedOn] = useState<string | null>(null)
  useEffect(() => {
    const note = () => setTypedOn(pathname)
    window.addEventListener('input', note)
    return () => {
      window.removeEventListener('input', note)
      setTypedOn(null)
    }
  }, [pathname])
  return typedOn === pathname
}

/** Stands beside the page whose tours it shows. */
export function Tours() {
  const late = useLateModule(loadRunner, { isWanted: false })
  const hasTyped = useHasTyped()
  return late && <late.TourRunner hasTyped={hasTyped} />
}
