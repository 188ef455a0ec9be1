/** The business that has everything. */
export const MAIN = 'toranj'
/** The owner's small second one. */
export const SECOND = 'yas'
