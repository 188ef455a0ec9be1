import { expect, test } from '@playwright/test'
import type { RouteObject } from 'react-router'
import { createServer } from 'vite'
import { saveRouteTable } from './route-table'

/** Every address of the app's own table, the finance desk's too; whoever adds a page there has it looked at here. */
async function readRouteTable(): Promise<string[]> {
  process.env.VITE_SALON_FINANCE = '1'
  const server = await createServer({
    mode: 'demo',
    appType: 'custom',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false },
  })
  try {
    const routes: RouteObject[] = (await server.ssrLoadModule('/src/app/routes.tsx')).routes
    return [...new Set(routes.flatMap((route) => listAddresses(route, '')))]
  } finally {
    await server.close()
  }
}

function listAddresses({ path, index, children = [] }: RouteObject, parent: string): string[] {
  const address = path?.startsWith('/') ? path : [parent, path].filter(Boolean).join('/')
  const own = path || index ? [address] : []
  return [...own, ...children.flatMap((child) => listAddresses(child, address))]
}

test('the app’s addresses are read for the sweep', async () => {
  const table = await readRouteTable()
  expect(table).toContain('/appointments/:appointmentId')
  saveRouteTable(test.info(), table)
})
