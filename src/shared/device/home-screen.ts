/**
 * Whether an iPhone runs the app from its home screen. It has no way to reload there and no Back, and a foreign page opens
 * above the app, which lives on behind it.
 */
export const isOnIphoneHomeScreen = (): boolean => 'standalone' in navigator && navigator.standalone === true
