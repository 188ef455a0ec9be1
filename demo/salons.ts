import { Clock, MINUTE_MS } from './clock'
import { type Records, Salon } from './salon'
import { buildSeed, type SeedKind } from './seed/build'

/** The salons by name. A seed is built once for each minute and shared by all that start from it. */
export class Salons {
  private readonly salons = new Map<string, Salon>()
  private readonly seeds = new Map<string, Records>()

  open(name = 'default'): Salon {
    return this.salons.get(name) ?? this.start(name)
  }

  /** Begins anew, at the given moment or now. */
  start(name = 'default', kind: SeedKind = 'usual', now = Date.now()): Salon {
    const seed = this.seed(kind, now - (now % MINUTE_MS))
    const salon = new Salon(name, new Clock(now), seed)
    this.salons.set(name, salon)
    return salon
  }

  /** Which visits are over depends on the moment, so the morning's seed won't do for the evening. */
  private seed(kind: SeedKind, minute: number): Records {
    const key = `${kind} ${minute}`
    const seed = this.seeds.get(key) ?? buildSeed(kind, minute)
    this.seeds.set(key, seed)
    return seed
  }
}
