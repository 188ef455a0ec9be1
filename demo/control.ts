/*
 * Serves the routes that steer a demo salon from outside: its seed and clock, faults, permissions,
 * sessions and sent codes. A route typically finds its salon by header, checks the body against a
 * schema and then changes the salon's state directly. Areas can add controls and pages of their
 * own, which are mounted at the end. Errors from all these routes meet in one handler.
 */
import { type Context, Hono } from 'hono'
import { z } from 'zod'
import { areas } from './areas'
import { phoneSchema } from './endpoints/account'
import { readBody } from './http/endpoint'
import { notFound, Refusal } from './http/refusal'
import { PERMISSION_CODES } from './permissions'
import type { Salon } from './salon'
import type { Salons } from './salons'
import { endSessionsOf } from './sessions'

/**
 * Accepts ISO text with Z or an offset and passes it on as milliseconds.
 */
const moment = z.iso.datetime({ offset: true }).transform((text) => Date.parse(text))

/**
 * Only the path is required; a fault without a count applies once.
 */
const faultSchema = z.object({
  method: z.string().optional(),
  path: z.string(),
  times: z.int().min(1).default(1),
  delay: z.number().min(0).optional(),
  refuse: z
    .object({
      status: z.int().min(400).max(599),
      code: z.string().default('DEMO_FAULT'),
      message: z.string().default('سرویس اکنون پاسخ‌گو نیست.'),
    })
    .optional(),
  afterWork: z.boolean().optional(),
  foreignPage: z.boolean().optional(),
  hangUp: z.enum(['before', 'after']).optional(),
  // A getter, because faultSchema doesn't exist yet while its own object is being built. It lets a
  // fault carry another one, nested to any depth.
  get next() {
    return faultSchema.optional()
  },
})

const withPhone = z.object({ phone: phoneSchema })
/**
 * The codes are checked against the known list, so a misspelt permission is refused instead of
 * stored.
 */
const permissionsSchema = withPhone.extend({
  businessId: z.string().default('toranj'),
  permissions: z.array(z.enum(PERMISSION_CODES)),
})
const settingsSchema = z.object({
  now: moment.optional(),
  accessTokenSeconds: z.number().positive().optional(),
  smsCredits: z.object({ businessId: z.string().default('toranj'), credits: z.int().min(0) }).optional(),
})

/**
 * Throws when nobody has the phone, so callers can use the result without a check.
 */
function findUser(salon: Salon, phone: string) {
  const user = salon.users.where('phone', phone)[0]
  if (!user) throw notFound()
  return user
}

/**
 * The strings behind the stage: `/__demo/…`, each call for the salon in its `x-demo-salon` header.
 * What it does to the salon is what a service, a network or a colleague could do.
 */
export function controlRoutes(salons: Salons) {
  const control = new Hono()
  const salonOf = (context: Context) => salons.open(context.req.header('x-demo-salon'))
  // An empty body counts as {}, so a route whose fields are all optional can be called without
  // one. Malformed JSON throws and ends as a 500 in the handler below.
  const body = async (context: Context): Promise<unknown> => JSON.parse((await context.req.text()) || '{}')

  // Refusals keep their own status and body; anything else becomes a 500 that shows the error's
  // message.
  control.onError((error) =>
    error instanceof Refusal
      ? Response.json(error.toBody(), { status: error.status })
      : Response.json({ success: false, message: error.message }, { status: 500 }),
  )

  // Begins anew, at a moment of its own if one is given: {"seed": "busy", "now": "2026-03-01T10:00:00+03:30"}
  control.post('/reset', async (context) => {
    const schema = z.object({ seed: z.enum(['usual', 'busy']).default('usual'), now: moment.optional() })
    const { seed, now } = readBody(await body(context), schema)
    const salon = salons.start(context.req.header('x-demo-salon'), seed, now)
    return context.json({ now: salon.clock.iso() })
  })

  // The clock, the life of new access tokens, the SMS credit: whichever is given.
  control.post('/settings', async (context) => {
    const salon = salonOf(context)
    const { now, accessTokenSeconds, smsCredits } = readBody(await body(context), settingsSchema)
    // Compared with undefined because 0, the start of 1970, is a valid moment.
    if (now !== undefined) salon.clock.set(now)
    if (accessTokenSeconds) salon.accessTokenLife = accessTokenSeconds * 1000
    if (smsCredits) {
      const business = salon.businesses.get(smsCredits.businessId)
      if (!business) throw notFound()
      // Sets the credit rather than adding to it: 20 sent to a business with 5 leaves 20.
      salon.businesses.put({ ...business, smsCredits: smsCredits.credits })
      // Compares with the record read before the change; lowering the credit or leaving it as it
      // was is not announced.
      if (smsCredits.credits > business.smsCredits) salon.tell('smsCreditAdded', { businessId: business.id })
    }
    return context.json({ now: salon.clock.iso() })
  })

  // What goes wrong with the next calls of a path; the first that fits is used up first.
  control.post('/faults', async (context) => {
    // Appended at the end, so faults keep the order in which they were sent.
    salonOf(context).faults.push(readBody(await body(context), faultSchema))
    return context.json({})
  })
  control.delete('/faults', (context) => {
    salonOf(context).faults = []
    return context.json({})
  })

  control.post('/permissions', async (context) => {
    const salon = salonOf(context)
    const { phone, businessId, permissions } = readBody(await body(context), permissionsSchema)
    const user = findUser(salon, phone)
    const member = salon.members.where('businessId', businessId).find(({ userId }) => userId === user.id)
    if (!member) throw notFound()
    // Replaces the whole list; permissions that aren't sent are lost.
    salon.members.put({ ...member, permissions })
    return context.json({})
  })

  control.post('/revoke', async (context) => {
    const salon = salonOf(context)
    endSessionsOf(salon, findUser(salon, readBody(await body(context), withPhone).phone).id)
    return context.json({})
  })

  // The latest code to each number and address, and what it was for.
  control.get('/codes', (context) => context.json([...salonOf(context).codes.values()]))

  // How often each endpoint was called, under its own pattern: {"POST /v1/auth/token/refresh": 1}
  control.get('/calls', (context) => context.json(Object.fromEntries(salonOf(context).calls)))

  // The salon is part of the path, since a plain link or an image can't send a header.
  control.get('/files/:salon/:id', (context) => {
    const file = salons.open(context.req.param('salon')).files.get(context.req.param('id'))
    if (!file) return context.notFound()
    // With nosniff the browser keeps to the declared type and doesn't guess one from the content.
    return new Response(file, { headers: { 'content-type': file.type, 'x-content-type-options': 'nosniff' } })
  })

  // An area without controls adds nothing here.
  for (const [path, run] of areas.flatMap((area) => Object.entries(area.controls ?? {}))) {
    control.post(path, async (context) => {
      const salon = salonOf(context)
      const sent = await body(context)
      // Runs before the area's control, so that its work starts from a salon that has caught up.
      salon.catchUp()
      // The body was read once above, so a control may call read several times with different
      // schemas. A control that returns nothing answers {}.
      return Response.json((await run({ salon, read: (schema) => readBody(sent, schema) })) ?? {})
    })
  }

  // Pages answer POST as well as GET and learn which it was from method. Path parameters and the
  // query are handed over, the body isn't.
  for (const [path, draw] of areas.flatMap((area) => Object.entries(area.pages ?? {}))) {
    control.on(['GET', 'POST'], path, (context) => {
      const { method, url } = context.req
      return draw({ salon: salonOf(context), method, params: context.req.param(), query: new URL(url).searchParams })
    })
  }

  return control
}
