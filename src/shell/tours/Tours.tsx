import { useLateModule } from '../page/late-module'

const loadRunner = () => import('./TourRunner')

/** Stands beside the page whose tours it shows. */
export function Tours() {
  const late = useLateModule(loadRunner, { isWanted: false })
  return late && <late.TourRunner />
}
