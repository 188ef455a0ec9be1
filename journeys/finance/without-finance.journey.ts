/*
 * Looks for the finance desk in a build from two sides. The first test walks the running app as
 * the owner and records requests, the second searches the built scripts on disk.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LedgerInvoice } from '../../src/shared/lib/api/openapi/records/finance'
import { finance } from '../../src/texts/finance'
import { accounts, expect, test, text } from '../support/journey'
import { readDesk } from './desk'

test('the usual build has no finance desk, and asks for no money', async ({ page, salon, signIn }) => {
  // Both ids come from one ledger invoice, so the pages opened below belong to an appointment and
  // a customer that do have one.
  const { appointmentId, customerId } = await readDesk<LedgerInvoice>(salon, '/ledger-invoices/invoice-deposit')
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('salon-finance') && asked.push(request.url()))
  await signIn(accounts.owner)
  await page.goto('/finance')
  await expect(text(page, 'صفحه یافت نشد').first()).toBeVisible()
  // Waiting for the network to fall idle gives late requests time to reach the list before it is
  // compared.
  await page.goto(`/appointments/${appointmentId}#factor`, { waitUntil: 'networkidle' })
  await expect(text(page, 'اطلاعات پرسنل')).toBeVisible()
  await page.goto(`/customers/${customerId}`, { waitUntil: 'networkidle' })
  await expect(text(page, 'اطلاعات تماس')).toBeVisible()
  expect(asked).toEqual([])
})

test('its files hold neither the code nor the texts of the finance desk', () => {
  const assets = join(process.env.JOURNEYS_APP ?? 'dist', 'assets')
  const scripts = readdirSync(assets).filter((name) => name.endsWith('.js'))
  const code = scripts.map((name) => readFileSync(join(assets, name), 'utf8')).join('\n')
  const traces = [
    'salon-finance',
    'kavendo:finance',
    '/finance/invoices',
    'ledger-invoice',
    finance.unknown,
    finance.home.title,
  ]
  // Without a text that must be found, a folder with no scripts would pass the next check.
  expect(code).toContain('نوبت جدید')
  expect(traces.filter((trace) => code.includes(trace))).toEqual([])
})
