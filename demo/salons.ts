import { Clock, startOfTehranDay } from './clock'
import { type Records, Salon } from './salon'
import { buildSeed, type SeedKind } from './seed/build'

/** The salons by name. A seed is built once for each day and shared by all that start from it. */
export class Salons {
  private readonly salons = new Map<string, Salon>()
  private readonly seeds = new Map<string, Records>()

  open(name = 'default'): Salon {
    return this.salons.get(name) ?? this.start(name)
  }

  /** Begins anew, at the given moment or now. */
  start(name = 'default', kind: SeedKind = 'usual', now?: number): Salon {
    const clock = new Clock(now)
    const salon = new Salon(name, clock, this.seed(kind, clock.now()))
    this.salons.set(name, salon)
    return salon
  }

  private seed(kind: SeedKind, now: number): Records {
    const key = `${kind} ${startOfTehranDay(now)}`
    const seed = this.seeds.get(key) ?? buildSeed(kind, now)
    this.seeds.set(key, seed)
    return seed
  }
}
