import type { Area } from '../area'
import { seedSmsPackages, smsPackageEndpoints } from './packages'
import { smsUsageEndpoints } from './usage'

export const area: Area = { endpoints: [...smsPackageEndpoints, ...smsUsageEndpoints], seed: seedSmsPackages }
