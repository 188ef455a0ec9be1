/*
 * Checks which addresses openPaymentUrl lets through, on the web and in the phone shell, and in
 * which form they are opened. The modules that would open a page are replaced by spies, and a
 * stubbed androidBridge switches a test from web to phone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openPaymentUrl } from './payment-redirect'

/**
 * vi.mock is moved above the imports, so the spies its factories use must be hoisted too.
 */
const opened = vi.hoisted(() => ({ page: vi.fn(), inApp: vi.fn() }))
vi.mock('./leave-for-payment', () => ({ leaveForPayment: opened.page }))
vi.mock('@capacitor/browser', () => ({ Browser: { open: opened.inApp } }))
vi.mock('@/shared/app-config', () => ({
  appConfig: { payment: { origin: 'https://pay.example', gatewayHosts: ['Bank.example', 'bank-sandbox.example'] } },
}))

beforeEach(() => vi.stubGlobal('navigator', {}))
// Also takes away androidBridge and the rejecting browser, so that the next test starts on the
// web.
afterEach(() => {
  vi.resetAllMocks()
  vi.unstubAllGlobals()
})

const PATH = '/v1/payment/redirect'

// The guard ignores the port, but the phone compares whole origins, so port 8443 opens on the web
// only. 'notbank.example' passes the guard because hosts match at a dot.
test.each([
  [`https://pay.example${PATH}/abc`, true, true],
  [`https://pay.example${PATH}/abc/`, true, true],
  [`https://api.example${PATH}/abc`, true, false],
  [`https://pay.example:8443${PATH}/abc`, true, false],
  [`https://notbank.example${PATH}/abc`, true, false],
  [`http://pay.example${PATH}/abc`, false, false],
  [`https://someone@pay.example${PATH}/abc`, false, false],
  [`https://pay.example${PATH}/start/`, false, false],
  [`https://pay.example${PATH}/a/b`, false, false],
  [`https://pay.example${PATH}/`, false, false],
  [`https://pay.example/x${PATH}/abc`, false, false],
  [`https://bank.example${PATH}/abc`, false, false],
  [`https://WWW.bank.example.${PATH}/abc`, false, false],
  [`https://bank-sandbox.example${PATH}/abc`, false, false],
  [`javascript:${PATH}/abc`, false, false],
  [`${PATH}/abc`, false, false],
  [null, false, false],
])('%s opens on the web: %s, in the phone shell: %s', async (address, onWeb, onPhone) => {
  expect(await openPaymentUrl(address)).toBe(onWeb)
  vi.stubGlobal('androidBridge', {})
  expect(await openPaymentUrl(address)).toBe(onPhone)
  expect(opened.page.mock.calls).toEqual(onWeb ? [[address]] : [])
  expect(opened.inApp.mock.calls).toEqual(onPhone ? [[{ url: address }]] : [])
})

test.each([`https:pay.example${PATH}/abc`, `https://pay.example\\@other.example/..${PATH}/abc`])(
  '%s opens as the guard has read it',
  async (address) => {
    await openPaymentUrl(address)
    vi.stubGlobal('androidBridge', {})
    await openPaymentUrl(address)
    const url = `https://pay.example${PATH}/abc`
    expect([opened.page.mock.calls, opened.inApp.mock.calls]).toEqual([[[url]], [[{ url }]]])
  },
)

test('a browser that fails to open is no success', async () => {
  vi.stubGlobal('androidBridge', {})
  opened.inApp.mockRejectedValue(new Error('no browser'))
  expect(await openPaymentUrl(`https://pay.example${PATH}/abc`)).toBe(false)
})
