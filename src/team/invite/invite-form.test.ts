/*
 * Checks which input the invite schema refuses, with which message, and what a passed form turns
 * into when it is sent.
 */
import { expect, test } from 'vitest'
import { buildInviteFormSchema, INVITE_FORM_DEFAULTS, toInviteRequest } from './invite-form'

/**
 * Passes the schema as it stands, so each case below breaks one field only.
 */
const filled = { ...INVITE_FORM_DEFAULTS, phone: '+98 912 123 4567', invitedDisplayName: ' سارا ', serviceIds: ['cut'] }

test.each([
  [{ phone: '' }, 'شماره موبایل را وارد کنید.'],
  [{ phone: '02188776655' }, 'شماره موبایل معتبر نیست.'],
  [{ invitedDisplayName: '  ' }, 'نام نمایشی را وارد کنید.'],
  [{ message: 'ا'.repeat(51) }, 'پیام نباید'],
  [{ serviceIds: [] }, 'حداقل یک خدمت'],
])('%j has one fault', (change, message) => {
  // The list must have exactly one entry: an empty phone may not also be called invalid.
  const { error } = buildInviteFormSchema().safeParse({ ...filled, ...change })
  expect(error?.issues.map((issue) => issue.message)).toEqual([expect.stringContaining(message)])
})

test('what is sent is cleaned, and holds neither an empty message nor branches', () => {
  expect(toInviteRequest(buildInviteFormSchema().parse({ ...filled, message: '  ' }))).toEqual({
    phone: '09121234567',
    invitedDisplayName: 'سارا',
    serviceIds: ['cut'],
  })
})
