import { expect, test } from 'vitest'
import { manager, receptionist, specialist } from '../accounts'
import { createDemoApp } from '../app'

const app = createDemoApp()

async function call({ phone, password }: typeof manager, method: string, path: string, body?: object) {
  const login = await app.request('/v1/auth/password/login', {
    method: 'POST',
    body: JSON.stringify({ identifier: phone, password }),
  })
  return app.request(`/v1/business/toranj${path}`, {
    method,
    headers: { authorization: `Bearer ${(await login.json()).data.accessToken}` },
    body: body && JSON.stringify(body),
  })
}

test('the owner stays; another member loses the salon while she is inactive, and for good when removed', async () => {
  const team: { id: string; member: { id: string }; owner: { id: string } }[] = (
    await (await call(manager, 'GET', '/personnel')).json()
  ).data
  const owner = `/personnel/${team.find(({ member, owner }) => member.id === owner.id)?.id}`
  expect((await call(manager, 'PATCH', owner, { isActive: false })).status).toBe(403)
  expect((await call(manager, 'DELETE', owner)).status).toBe(403)

  const shiva = '/personnel/member-shiva'
  const enter = async () => (await call(specialist, 'GET', '/permissions')).status
  expect((await call(receptionist, 'DELETE', shiva)).status).toBe(403)
  await call(manager, 'PATCH', shiva, { isActive: false })
  expect(await enter()).toBe(404)
  await call(manager, 'PATCH', shiva, { isActive: true })
  expect(await enter()).toBe(200)
  await call(manager, 'DELETE', shiva)
  expect(await enter()).toBe(404)
})
