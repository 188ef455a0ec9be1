import { expect, test } from 'vitest'
import { checkFormValues, type ServiceFormValues, toFormValues, toServiceFields } from './service-form-values'

const service = { name: 'ترمیم', duration: 25, price: 1_500_000, baseServiceId: 'cut', intervalDays: 21 }
const values = toFormValues(service)

test.each<[Partial<ServiceFormValues>, string?]>([
  [{ duration: '240', price: '0', intervalDays: '۲۱' }],
  [{ name: '  ' }, 'nameRequired'],
  [{ duration: '' }, 'durationRequired'],
  [{ duration: '0' }, 'durationPositive'],
  [{ duration: '241' }, 'durationMax'],
  [{ price: '' }, 'priceRequired'],
  [{ price: '-1' }, 'pricePositive'],
  [{ baseServiceId: '' }, 'baseServiceRequired'],
  [{ intervalDays: ' ' }, 'intervalDaysRequired'],
  [{ intervalDays: '0' }, 'intervalDaysPositive'],
  [{ intervalDays: '-' }, 'intervalDaysPositive'],
  [{ staffMode: 'specific' }, 'staffRequired'],
])('a new follow-up with %j: %s', (changes, problem) => {
  const problems = Object.values(checkFormValues({ ...values, ...changes }, true)).filter(Boolean)
  expect(problems).toEqual(problem ? [problem] : [])
})

test('an unchanged form sends what was stored; a follow-up has no category, a main service no interval', () => {
  const sent = { name: 'ترمیم', description: '', duration: 25, price: 1_500_000, isActive: true }
  const filled = { ...values, categoryId: 'hair' }
  expect(toServiceFields(filled, true)).toEqual({ ...sent, categoryId: null, intervalDays: 21 })
  expect(toServiceFields(filled, false)).toEqual({ ...sent, categoryId: 'hair' })
})
