/*
 * Sends requests straight to one in-process demo app and checks what becomes of team members: who
 * can be shut out or removed, who reads the notes about them, and what a returning member gets
 * back. The tests share this one app and its state, so what one changes stays changed for the
 * next: the first leaves shiva removed, and the last counts on parisa still being there.
 */
import { expect, test } from 'vitest'
import { manager, owner, receptionist, secondSpecialist, specialist } from '../accounts'
import { createDemoApp } from '../app'

const app = createDemoApp()

/**
 * Signs in afresh for each request, so a test can switch between accounts without keeping tokens.
 * An empty base reaches addresses outside a business, such as /v1/me/join/ with a token.
 */
async function call(
  { phone, password }: typeof manager,
  method: string,
  path: string,
  body?: object,
  base = '/business/toranj',
) {
  const login = await app.request('/v1/auth/password/login', {
    method: 'POST',
    body: JSON.stringify({ identifier: phone, password }),
  })
  return app.request(`/v1${base}${path}`, {
    method,
    headers: { authorization: `Bearer ${(await login.json()).data.accessToken}` },
    body: body && JSON.stringify(body),
  })
}

test('the owner stays; another member loses the salon while she is inactive, and for good when removed', async () => {
  const team: { id: string; member: { id: string }; owner: { id: string } }[] = (
    await (await call(manager, 'GET', '/personnel')).json()
  ).data
  // The owner's row is the one where the member and the owner are the same person.
  const owner = `/personnel/${team.find(({ member, owner }) => member.id === owner.id)?.id}`
  expect((await call(manager, 'PATCH', owner, { isActive: false })).status).toBe(403)
  expect((await call(manager, 'DELETE', owner)).status).toBe(403)

  const shiva = '/personnel/member-shiva'
  // This address asks for nothing but membership, so its status tells whether she is still in the
  // salon.
  const enter = async () => (await call(specialist, 'GET', '/permissions')).status
  expect((await call(receptionist, 'DELETE', shiva)).status).toBe(403)
  await call(manager, 'PATCH', shiva, { isActive: false })
  expect(await enter()).toBe(404)
  await call(manager, 'PATCH', shiva, { isActive: true })
  expect(await enter()).toBe(200)
  await call(manager, 'DELETE', shiva)
  expect(await enter()).toBe(404)
})

test('a note about a member is sent only to those who may edit it', async () => {
  const note = { notes: 'دیر می‌آید' }
  const elham = '/personnel/member-elham'
  const read = async (account: typeof manager, path: string) => (await (await call(account, 'GET', path)).json()).data
  await call(manager, 'PATCH', elham, note)
  expect(await read(owner, elham)).toMatchObject(note)
  expect(await read(owner, '/personnel')).toContainEqual(expect.objectContaining(note))
  expect(await read(receptionist, elham)).not.toHaveProperty('notes')
  // The whole list is searched as text, so the note would be found in whichever row or field it
  // had slipped into.
  expect(JSON.stringify(await read(receptionist, '/personnel'))).not.toContain(note.notes)
})

test('who was removed and joins again has her record and what she is owed; in another salon she is new', async () => {
  const readEarnings = async () =>
    (await (await call(owner, 'GET', '/salon-finance/personnel/member-parisa/earnings')).json()).data
  const join = async (salon: string, serviceId: string) => {
    const invitation = { phone: secondSpecialist.phone, invitedDisplayName: 'پریسا', serviceIds: [serviceId] }
    const invited = await (await call(owner, 'POST', '/invite-links/new', invitation, `/business/${salon}`)).json()
    const token = invited.data.link.split('/').at(-1)
    return (await (await call(secondSpecialist, 'POST', `/me/join/${token}`, undefined, '')).json()).data
  }
  const owed = await readEarnings()
  expect(owed).not.toEqual([])
  await call(manager, 'DELETE', '/personnel/member-parisa')
  // She joins the other salon first, while her old record is still set aside, to show that the
  // record belongs to the salon she left.
  expect((await join('yas', 'yas-manicure')).id).not.toBe('member-parisa')
  // The array has to match in length too, so services she did before her removal may not come back
  // beside the invited one.
  const assignedServices = [{ id: 'toranj-haircut' }]
  expect(await join('toranj', 'toranj-haircut')).toMatchObject({ id: 'member-parisa', assignedServices })
  expect(await readEarnings()).toEqual(owed)
})
