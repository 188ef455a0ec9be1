/*
 * Checks which home page and export right follow from a set of granted codes, with a plain
 * function standing in for the permission check of the session.
 */
import { expect, test } from 'vitest'
import { canExportFinance, getFinanceHomePath, getFinancePermissions } from './permissions'

test.each([
  [['export'], null, false],
  [['earnings.self'], '/finance/earnings', false],
  [['earnings.self', 'review'], '/finance', false],
  [['report', 'export'], '/finance', true],
])('with %j the home is %s', (rights, home, mayExport) => {
  const may = getFinancePermissions((code) => rights.some((right) => code === `salonFinance.${right}`))
  expect([getFinanceHomePath(may), canExportFinance(may)]).toEqual([home, mayExport])
})
