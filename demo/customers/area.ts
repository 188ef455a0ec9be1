/*
 * Offers the customer import endpoints to the app as an area.
 */
import type { Area } from '../area'
import { importEndpoints } from './import'

export const area: Area = { endpoints: importEndpoints }
