/*
 * Checks how emptyNullFields treats null by field name and by place in a list, and that other
 * bodies pass through.
 */
import { expect, test } from 'vitest'
import { emptyNullFields } from './null-fields'

test('a field that is null takes its default, and clears an older value', () => {
  const { data } = emptyNullFields({
    success: true,
    data: { name: 'Sara', notes: null, services: null, visits: [{ price: null }] },
  })
  // A destructuring default applies to undefined only, never to null.
  const { services = [] } = data
  expect(services).toEqual([])
  // The spread copies notes with its undefined value, which covers 'old'; a deleted key would not.
  expect(Reflect.get({ notes: 'old', ...(data as object) }, 'notes')).toBeUndefined()
  expect(data.visits[0]?.price).toBeUndefined()
})

test('null stays where a record declares it, and where it keeps the place of a figure in a list', () => {
  const record = { latitude: null, series: [{ data: [1, null, 3] }] }
  expect(emptyNullFields({ data: record })).toStrictEqual({
    data: { latitude: null, series: [{ data: [1, null, 3] }] },
  })
})

test('no name and no entry of a list is null, whatever the service sends', () => {
  // The first kept row is an object, so the null row goes; beside 'Hair', null becomes an empty
  // text.
  const rows = [null, { serviceName: null, categories: ['Hair', null] }]
  expect(emptyNullFields({ data: rows })).toStrictEqual({ data: [{ serviceName: '', categories: ['Hair', ''] }] })
})

test.each([null, 'text', 3, undefined])('%s is no record and stays as it is', (body) => {
  expect(emptyNullFields(body)).toBe(body)
})
