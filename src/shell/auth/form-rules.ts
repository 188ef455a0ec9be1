import type { FieldErrors, FieldValues, Resolver } from 'react-hook-form'

/**
 * Checks a form by a plain function. The library for rules outweighs the whole first screen of the sign-in, whose
 * single fields do without it.
 */
export function checkWith<Values extends FieldValues>(
  findErrors: (values: Values) => FieldErrors<Values>,
): Resolver<Values> {
  return (values) => {
    const errors = findErrors(values)
    return Object.keys(errors).length > 0 ? { values: {}, errors } : { values, errors: {} }
  }
}
