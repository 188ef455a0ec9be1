import type { SeedKind, SeedPlan } from './area'
import { areas } from './areas'
import { Clock, MINUTE_MS } from './clock'
import { type Records, Salon, SHOWCASE } from './salon'
import { buildSeed } from './seed/build'

/** The salons by name. A seed is built once for each minute and shared by all that start from it. */
export class Salons {
  private readonly salons = new Map<string, Salon>()
  private readonly seeds = new Map<string, Records>()

  open(name = SHOWCASE): Salon {
    return this.salons.get(name) ?? this.start(name)
  }

  /** Begins anew, at the given moment or now. */
  start(name = SHOWCASE, kind: SeedKind = 'usual', now = Date.now()): Salon {
    const seed = this.seed({ kind, now: now - (now % MINUTE_MS), isShowcase: name === SHOWCASE })
    const salon = new Salon(name, new Clock(now), seed, areas)
    this.salons.set(name, salon)
    return salon
  }

  /** Which visits are over depends on the moment, so the morning's seed won't do for the evening. */
  private seed(plan: SeedPlan): Records {
    const key = JSON.stringify(plan)
    const seed = this.seeds.get(key) ?? buildSeed(plan, areas)
    this.seeds.set(key, seed)
    return seed
  }
}
