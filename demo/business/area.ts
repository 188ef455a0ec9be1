/*
 * Offers the archive endpoints to the app as an area.
 */
import type { Area } from '../area'
import { archiveEndpoints } from './archive'

export const area: Area = { endpoints: archiveEndpoints }
