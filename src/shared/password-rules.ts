/** The order in which the requirements are listed. */
export const PASSWORD_REQUIREMENT_KEYS = ['hasDigit', 'hasMixedCase', 'minLength'] as const

/**
 * A key added to the list makes the function below fail to compile until it returns that key too.
 */
export type PasswordRequirement = (typeof PASSWORD_REQUIREMENT_KEYS)[number]

export function getPasswordRequirementState(password: string): Record<PasswordRequirement, boolean> {
  // Only ASCII counts: "۱۲۳" holds no digit here.
  return {
    hasDigit: /[0-9]/.test(password),
    hasMixedCase: /[a-z]/.test(password) && /[A-Z]/.test(password),
    minLength: password.length >= 8,
  }
}
