import { expect, test, vi } from 'vitest'
import { type AppointmentInvoiceGateInput, buildAppointmentPayUrl, getAppointmentInvoiceGate } from './invoice-gate'

vi.mock('@/shared/app-config', () => ({ appConfig: { booking: { baseUrl: 'salon.example/' } } }))

const paidVisit: AppointmentInvoiceGateInput = {
  appointmentStatus: 'completed',
  invoiceStatus: 'open',
  remainingRials: 0,
  confirmedDepositBaseRials: 0,
  earningsFinalized: false,
  hasOpenSettlement: false,
  hasDeclaredTransfer: false,
  excessDepositRials: 0,
}

test.each<[Partial<AppointmentInvoiceGateInput>, string]>([
  [{ appointmentStatus: 'pending_approval' }, 'hidden pending_approval'],
  [{ appointmentStatus: 'no_show', earningsFinalized: true }, 'hidden no_show'],
  [{ appointmentStatus: 'awaiting_deposit' }, 'hidden hold'],
  [{ appointmentStatus: 'cancelled', invoiceStatus: 'pending_financial_settlement' }, 'cancellation'],
  [{ appointmentStatus: 'cancelled', invoiceStatus: 'deposit_kept' }, 'cancellation_done deposit_kept'],
  [{ appointmentStatus: 'cancelled' }, 'hidden rejected'],
  [{ earningsFinalized: true, hasOpenSettlement: true }, 'locked'],
  [{ hasOpenSettlement: true }, 'existing'],
  [{ hasDeclaredTransfer: true }, 'review'],
  [{ hasDeclaredTransfer: true, remainingRials: 5, appointmentStatus: 'confirmed' }, 'review'],
  [{ hasDeclaredTransfer: true, appointmentStatus: 'cancelled' }, 'hidden rejected'],
  [{ excessDepositRials: 5 }, 'locked'],
  [{}, 'close'],
  [{ appointmentStatus: 'confirmed', remainingRials: null }, 'locked'],
  [{ remainingRials: 5, settingsActive: false }, 'settings_required'],
  [{ remainingRials: 5 }, 'settlement'],
  [{ remainingRials: 5, appointmentStatus: 'scheduled' }, 'deposit_or_settlement'],
  [{ remainingRials: 5, appointmentStatus: 'confirmed', confirmedDepositBaseRials: 5 }, 'settlement'],
  [{ remainingRials: 5, appointmentStatus: '' }, 'hidden rejected'],
])('an invoice with %o is %s', (changes, expected) => {
  expect(Object.values(getAppointmentInvoiceGate({ ...paidVisit, ...changes })).join(' ')).toBe(expected)
})

test('only an open request of a salon with an address can be paid', () => {
  const request = { slug: ' rose ', appointmentId: 'a', requestId: 'r', status: 'open' }
  expect(buildAppointmentPayUrl(request)).toBe('https://rose.salon.example/appointments/a/pay/r')
  expect(buildAppointmentPayUrl({ ...request, status: 'paid' })).toBeNull()
  expect(buildAppointmentPayUrl({ ...request, slug: ' ' })).toBeNull()
})
