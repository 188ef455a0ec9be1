import type { Area } from '../area'
import { seedSmsPackages, smsPackageEndpoints } from './packages'

export const area: Area = { endpoints: smsPackageEndpoints, seed: seedSmsPackages }
