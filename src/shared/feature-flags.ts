/** Whole features that a build goes with or without. */
export const FEATURE_FLAGS = {
  SMS_BULK_CAMPAIGNS: true,
  SALON_FINANCE: __SALON_FINANCE__,
} as const satisfies Record<string, boolean>

export function isFeatureFlagEnabled(flag: keyof typeof FEATURE_FLAGS): boolean {
  return FEATURE_FLAGS[flag]
}
