import { Hono } from 'hono'
import type { Salons } from './salons'

export function controlRoutes(_salons: Salons) {
  return new Hono()
}
