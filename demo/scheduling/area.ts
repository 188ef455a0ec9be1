/*
 * Joins the endpoints for weeks and blocked times with their seed.
 */
import type { Area } from '../area'
import { blockedTimeEndpoints } from './blocked-times'
import { seedTimeOff } from './seed'
import { weekEndpoints } from './weeks'

export const area: Area = { endpoints: [...weekEndpoints, ...blockedTimeEndpoints], seed: seedTimeOff }
