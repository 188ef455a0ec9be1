/**
 * Gives the addresses of the settings pages one home; `as const` keeps each one a literal type.
 * The feedback settings alone lie under `/customers` instead of `/settings`.
 */
export const SETTINGS_PATHS = {
  root: '/settings',
  operations: '/settings/operations',
  support: '/settings/support',
  businessProfile: '/settings/workspace',
  website: '/settings/website',
  websitePublish: '/settings/website/publish',
  websiteBooking: '/settings/website/booking',
  websiteAppearance: '/settings/website/appearance',
  mySchedule: '/settings/my-schedule',
  workingHours: '/settings/working-hours',
  inviteFriends: '/settings/invite-friends',
  feedback: '/customers/feedback/settings',
} as const
