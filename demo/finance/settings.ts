import { atDesk, MAY } from './desk'
import { settings } from './entries'

export const settingsEndpoints = [
  atDesk('GET /settings', MAY.configure, ({ salon, business }) => settings(salon).get(business.id)),
]
