/*
 * Describes two parts of the finance settings, the card for deposits and the rules for them, as
 * records that two people change, and registers the shared journeys for both. The two are opened
 * and left in the same way, so they spread settingsPage and add their own changes. Each
 * colleague's change first reads what is stored, because the request carries neighbouring fields
 * too and must not undo what the owner has saved in them.
 */
import type { Page } from '@playwright/test'
import { choose, DESK, readDesk } from '../finance/desk'
import { accounts, expect, field, type Salon, text } from '../support/journey'
import type { SharedRecord } from './record'
import { playTwoPeopleAt } from './two-people'

interface Settings {
  cardNumber: string
  accountHolderName: string
  defaultDepositBaseRials: number
  onlineCollectionMode: string
  cancellationPolicy: { onCustomerCancel: string; onSalonCancel: string }
}

const CARD = '6104330000005678'
const HOLDER = 'مهسا کیانی'
const deposit = (page: Page) => field(page, 'بیعانهٔ پیش‌فرض')
const readSettings = (salon: Salon) => readDesk<Settings>(salon, '/settings')

async function openSettings(page: Page) {
  await text(page, 'کارت مقصد و قواعد دریافت').click()
  await expect(deposit(page)).toBeVisible()
}

const settingsPage = {
  open: async (page: Page) => {
    await page.goto('/finance')
    await openSettings(page)
  },
  leaveAndReturn: async (page: Page) => {
    await page.goBack()
    await openSettings(page)
  },
}

const card: SharedRecord = {
  ...settingsPage,
  title: 'the card that customers pay into',
  changeFirst: async (page) => {
    // Stored as 2,000,000: the field takes a tenth of the amount in rials.
    await deposit(page).fill('200000')
    await deposit(page).blur()
  },
  changeSecond: async (page) => {
    await field(page, 'نام صاحب حساب').fill(HOLDER)
    await field(page, 'نام صاحب حساب').blur()
  },
  colleagueChanges: async (salon) => {
    // The name and the deposit are the owner's fields. They are read just before the write and
    // sent back as they stand, so that only the card number differs.
    const { accountHolderName, defaultDepositBaseRials } = await readSettings(salon)
    const replaced = { cardNumber: CARD, accountHolderName, defaultDepositBaseRials }
    return salon.call(accounts.owner, 'PUT', `${DESK}/settings`, replaced)
  },
  readStored: async (salon) => {
    const { cardNumber, accountHolderName, defaultDepositBaseRials } = await readSettings(salon)
    return [cardNumber, accountHolderName, defaultDepositBaseRials]
  },
  expected: [CARD, HOLDER, 2_000_000],
  expectShown: async (page) => {
    await expect(field(page, 'شمارهٔ کارت')).toHaveValue('6104 3300 0000 5678')
    await expect(deposit(page)).toHaveValue('۲۰۰٬۰۰۰')
  },
}

const depositRules: SharedRecord = {
  ...settingsPage,
  title: 'what becomes of a deposit',
  changeFirst: (page) => choose(page, 'لغو توسط مشتری', 'نگه‌داشتن بیعانه'),
  changeSecond: (page) => choose(page, 'دریافت بیعانهٔ نوبت آنلاین', 'کارت‌به‌کارت'),
  colleagueChanges: async (salon) => {
    const { cancellationPolicy } = await readSettings(salon)
    // The spread keeps the owner's choice for a customer's cancellation, and only the salon's side
    // is replaced.
    const policy = { ...cancellationPolicy, onSalonCancel: 'REFUND_DEPOSIT' }
    return salon.call(accounts.owner, 'PATCH', `${DESK}/settings/cancellation-policy`, policy)
  },
  readStored: async (salon) => {
    const { onlineCollectionMode, cancellationPolicy } = await readSettings(salon)
    // The policy is flattened so that the three changed fields lie side by side, as in expected.
    return { onlineCollectionMode, ...cancellationPolicy }
  },
  expected: {
    onlineCollectionMode: 'card_to_card',
    onCustomerCancel: 'KEEP_DEPOSIT',
    onSalonCancel: 'REFUND_DEPOSIT',
  },
  // A list of patterns has to match in number and order, so the page must show exactly these three
  // boxes, with online collection first.
  expectShown: (page) =>
    expect(page.getByRole('combobox')).toHaveText([/کارت‌به‌کارت/, /نگه‌داشتن بیعانه/, /استرداد بیعانه/]),
}

for (const record of [card, depositRules]) playTwoPeopleAt(record)
