/** Safari's engine, which is also that of every other browser on an iPhone. */
export const isSafari = (): boolean => navigator.vendor.startsWith('Apple')
