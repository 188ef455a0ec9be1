/**
 * Whether the app runs inside its Android shell, which puts its bridge on the page before anything of the app runs.
 * Only there is the kit for talking to it fetched.
 */
export const isPhoneShell = (): boolean => 'androidBridge' in globalThis
