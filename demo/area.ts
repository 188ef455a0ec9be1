import type { Listeners } from './events'
import type { Call, Endpoint } from './http/endpoint'
import type { Records, Salon } from './salon'
import type { Random } from './seed/random'

/** A salon as it usually is, or one with 30 visits a day behind it for half a year. */
export type SeedKind = 'usual' | 'busy'

export interface SeedPlan {
  kind: SeedKind
  now: number
  /** For the salon that `npm start` opens, not for a journey's. */
  isShowcase: boolean
}

/** A string behind the stage, pulled by `POST /__demo/<path>`. What it gives back is the answer. */
export type Control = (call: { salon: Salon; read: Call['read'] }) => unknown

/** What a browser opens or posts a form to, under `/__demo/<path>`: a page of somebody beside the service. */
export type DemoPage = (call: Pick<Call, 'salon' | 'params' | 'query'> & { method: string }) => Response

/** What one part of the service brings to the salon. The file `<folder>/area.ts` exports it as `area`. */
export interface Area {
  endpoints?: readonly Endpoint[]
  /** Adds to the common seed. The chance is the area's own, so no other area's records shift with it. */
  seed?: (records: Records, plan: SeedPlan & { random: Random }) => void
  /** The folders of the areas whose seed and catching up come before this one's. */
  after?: readonly string[]
  /** Does what has come due by the salon's clock. Runs before every request, so the salon needs no timers. */
  catchUp?: (salon: Salon) => void
  on?: Listeners
  /** By path: `{ '/campaigns/verdict': … }`. */
  controls?: Record<string, Control>
  pages?: Record<string, DemoPage>
}
