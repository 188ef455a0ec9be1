/**
 * An empty table that index.ts registers as the `onboarding` namespace.
 */
export const onboarding = {}
