/*
 * Builds the REST service out of the endpoint lists and takes each request through the same steps.
 * The serve function opens the salon, counts the call and applies a fault if one is waiting;
 * answer then reads the call, lets the salon catch up and runs the endpoint. What an endpoint
 * returns is wrapped as a success, and a thrown Refusal becomes an error of the same JSON kind.
 * The state lives in the salons, so whoever passes them in can reach the records behind the app.
 */
import type { HttpBindings } from '@hono/node-server'
import { type Context, Hono } from 'hono'
import { areas } from './areas'
import { controlRoutes } from './control'
import { accountEndpoints } from './endpoints/account'
import { appointmentEndpoints } from './endpoints/appointments'
import { billingEndpoints } from './endpoints/billing'
import { businessEndpoints } from './endpoints/business'
import { customerEndpoints } from './endpoints/customers'
import { healthEndpoints } from './endpoints/health'
import { maintenanceEndpoints } from './endpoints/maintenance'
import { serviceEndpoints } from './endpoints/services'
import { uploadEndpoints } from './endpoints/uploads'
import { Answer } from './http/answer'
import { type Call, type Endpoint, readBody } from './http/endpoint'
import { takeFault } from './http/faults'
import { hangUp } from './http/hang-up'
import { notFound, Refusal } from './http/refusal'
import type { Salon } from './salon'
import { Salons } from './salons'

export const endpoints: readonly Endpoint[] = [
  ...healthEndpoints,
  ...accountEndpoints,
  ...businessEndpoints,
  ...appointmentEndpoints,
  ...billingEndpoints,
  ...customerEndpoints,
  ...maintenanceEndpoints,
  ...serviceEndpoints,
  ...uploadEndpoints,
  ...areas.flatMap((area) => area.endpoints ?? []),
]

/**
 * There are no bindings when a request comes in through app.request and not through the Node
 * server, so the outgoing connection may be missing.
 */
type Env = { Bindings: HttpBindings | undefined }

/** The REST service, one world for each name in the `x-demo-salon` header, and the control beside it. */
export function createDemoApp(salons = new Salons()) {
  const app = new Hono<Env>()
  app.route('/__demo', controlRoutes(salons))
  // A fixed word in a path comes before a parameter in the same place.
  const order = (endpoint: Endpoint) => endpoint.path.replaceAll(':', '~')
  // The router tries routes in the order they were added. The tilde sorts after letters and
  // digits, so a path ending in /pending is added before one ending in /:id, which would otherwise
  // take pending for an id.
  for (const endpoint of endpoints.toSorted((a, b) => (order(a) < order(b) ? -1 : 1))) {
    app.on(endpoint.method, endpoint.path, (context) => serve(context, salons, endpoint))
  }
  // Added last, so it gets only what no endpoint took. Unknown paths are still counted and can
  // still have faults.
  app.all('/v1/*', (context) => serve(context, salons, null))
  return app
}

async function serve(context: Context<Env>, salons: Salons, endpoint: Endpoint | null): Promise<Response> {
  const salon = salons.open(context.req.header('x-demo-salon'))
  const { method, path } = context.req
  // Calls are counted by the path's pattern, so requests for different ids add up under one name.
  const name = `${method} ${endpoint?.path ?? path}`
  salon.calls.set(name, (salon.calls.get(name) ?? 0) + 1)
  const fault = takeFault(salon, method, path, endpoint?.path ?? null)
  if (fault?.delay) await new Promise((done) => setTimeout(done, fault.delay))
  if (fault?.hangUp === 'before') return hangUp(context.env?.outgoing)
  if (fault?.foreignPage) return context.html('<!doctype html><title>Guest network</title><h1>Sign in to go on</h1>')
  // The work is done and its answer dropped: the caller is refused although the change is stored.
  if (fault?.refuse && fault.afterWork) await answer(context, salon, endpoint)
  const response = fault?.refuse
    ? refuse(new Refusal(fault.refuse.status, fault.refuse.code, fault.refuse.message))
    : await answer(context, salon, endpoint)
  // By now the work is done, unlike with a hang-up before it, which returns above without running
  // the endpoint.
  return fault?.hangUp === 'after' ? hangUp(context.env?.outgoing) : response
}

async function answer(context: Context<Env>, salon: Salon, endpoint: Endpoint | null): Promise<Response> {
  try {
    if (!endpoint) throw notFound('این نشانی در سرویس وجود ندارد.')
    const call = await readCall(context, salon)
    // Comes before the endpoint runs, so that it sees the records as they stand at the salon's
    // present time.
    salon.catchUp()
    const result = await endpoint.run(call)
    if (result instanceof Response) return result
    // An endpoint that returns nothing answers with data null; undefined would drop the key from
    // the JSON.
    const { body, status } = result instanceof Answer ? result : new Answer({ data: result ?? null })
    return Response.json({ success: true, ...body }, { status })
  } catch (error) {
    if (error instanceof Refusal) return refuse(error)
    // Any other error is a fault in the service itself: the details go to the console, the caller
    // gets a plain 500.
    console.error(error)
    return refuse(new Refusal(500, 'INTERNAL_ERROR', 'خطایی در سرویس رخ داد.'))
  }
}

const refuse = (refusal: Refusal): Response => Response.json(refusal.toBody(), { status: refusal.status })

async function readCall({ req }: Context<Env>, salon: Salon): Promise<Call> {
  const url = new URL(req.url)
  const type = req.header('content-type') ?? ''
  const form = type.startsWith('multipart/form-data') ? await req.formData() : null
  // A body can be read only once, so it is taken either as a form or as text.
  const text = form || req.method === 'GET' ? '' : await req.text()
  // The last parameter serves as the id: the customer in /:businessId/customers/:id, the business
  // itself where it is the only one.
  const params = req.param()
  return {
    salon,
    query: url.searchParams,
    params,
    id: Object.values(params).at(-1) ?? '',
    // Parsed only when the endpoint reads it, so broken JSON does not disturb one that takes no
    // body.
    read: (schema) => readBody(parse(text), schema),
    files: (field) => (form?.getAll(field) ?? []).filter((entry) => entry instanceof File),
    header: (name) => req.header(name) ?? null,
    bearer: /^Bearer (.+)$/i.exec(req.header('authorization') ?? '')?.[1] ?? null,
    origin: url.origin,
  }
}

function parse(text: string): unknown {
  try {
    // An empty body counts as an empty object, so it is the schema that judges what is missing.
    return JSON.parse(text || '{}')
  } catch {
    throw new Refusal(400, 'INVALID_JSON', 'درخواست خوانده نشد.')
  }
}
