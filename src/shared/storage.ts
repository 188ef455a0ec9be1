/** Every key that goes through `jsonLocalStorage`; a prefix is followed by an id. */
export const STORAGE_KEYS = {
  onboardingCompleted: 'kavendo_onboarding_completed',
  onboardingProgress: 'kavendo_onboarding_progress',
  onboardingIntroSeen: 'kavendo_onboarding_intro_seen',
  onboardingDismissed: 'kavendo_onboarding_dismissed',
  isNewUser: 'kavendo_is_new_user',
  serviceCategories: 'kavendo_service_categories',
  serviceCategoriesTime: 'kavendo_service_categories_ts',
  oldestOpenDays: 'kavendo_oldest_open_days',
  reportDates: 'kavendo_report_dates',
  pendingJoinToken: 'kavendo_pending_join_token',
  pendingReferralCode: 'kavendo_pending_referral_code',
  swipeHintSeenPrefix: 'kavendo_swipe_list_hint_seen_',
  lastSeenVersion: 'kavendo_last_seen_version',
  tours: 'kavendo_tours_v1',
} as const

/**
 * JSON values in the browser's local storage. The browser may refuse storage (private windows, a full disk):
 * then reading gives null and writing does nothing. What comes back was written by any earlier version of
 * the app, so readers check its shape.
 */
export const jsonLocalStorage = {
  get(key: string): unknown {
    try {
      return JSON.parse(localStorage.getItem(key) || 'null')
    } catch {
      return null
    }
  },
  set(key: string, value: unknown): void {
    attempt(() => localStorage.setItem(key, JSON.stringify(value)))
  },
  remove(key: string): void {
    attempt(() => localStorage.removeItem(key))
  },
  clear(): void {
    attempt(() => localStorage.clear())
  },
}

function attempt(write: () => void): void {
  try {
    write()
  } catch {
    // Nothing that is kept here is worth an error on the screen.
  }
}
