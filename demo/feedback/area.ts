import type { Area } from '../area'
import { ratingEndpoints } from './ratings'
import { seedFeedback } from './seed'
import { settingsEndpoints } from './settings'
import { forgetCustomer, inviteAfterVisit, runSurvey } from './survey'

export const area: Area = {
  // The settings come first, or their address would be taken for an invitation's.
  endpoints: [...settingsEndpoints, ...ratingEndpoints],
  seed: seedFeedback,
  catchUp: runSurvey,
  on: { visitStatusChanged: inviteAfterVisit, customerRemoved: forgetCustomer },
}
