/*
 * Loads the app's routes and settings menu through a Vite server, flattens the nested routes into
 * full address patterns and saves them for the sweeps. The ways back and the menu's paths are
 * checked against the patterns first, so a dead one fails the test before the table is written.
 */
import { expect, test } from '@playwright/test'
import type { RouteObject } from 'react-router'
import { createServer } from 'vite'
import type { SettingsMenuSection } from '../../src/shell/navigation/settings-menu'
import { leadsSomewhere, saveRouteTable } from './route-table'

/** The app's own table and menu, the finance desk's too; whoever adds a page there has it looked at here. */
async function readApp(): Promise<{ routes: RouteObject[]; menu: SettingsMenuSection[] }> {
  // Set before the server is created, because Vite reads its variables while it resolves the
  // configuration.
  process.env.VITE_SALON_FINANCE = '1'
  const server = await createServer({
    mode: 'demo',
    appType: 'custom',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, ws: false },
  })
  try {
    const { routes } = await server.ssrLoadModule('/src/app/routes.tsx')
    const { SETTINGS_MENU_SECTIONS, SUPPORT_SECTIONS } = await server.ssrLoadModule(
      '/src/shell/navigation/settings-menu.ts',
    )
    return { routes, menu: [...SETTINGS_MENU_SECTIONS, ...SUPPORT_SECTIONS] }
  } finally {
    // Runs after a failed load too, so the server does not outlive the read.
    await server.close()
  }
}

/**
 * A route with a path, or an index route, adds an address; a layout without either just hands its
 * parent's address on. Under /appointments, the child :appointmentId becomes
 * /appointments/:appointmentId.
 */
function listAddresses({ path, index, children = [] }: RouteObject, parent: string): string[] {
  const address = path?.startsWith('/') ? path : [parent, path].filter(Boolean).join('/')
  const own = path || index ? [address] : []
  return [...own, ...children.flatMap((child) => listAddresses(child, address))]
}

const listBackTargets = ({ handle, children = [] }: RouteObject): string[] => [
  ...[handle?.back, handle?.backWithoutBusiness].filter(Boolean),
  ...children.flatMap(listBackTargets),
]

test('the app’s addresses are read for the sweep, and every way back and menu row leads to one of them', async () => {
  const { routes, menu } = await readApp()
  // A route with a path and its index child give the same address, which is kept once.
  const table = [...new Set(routes.flatMap((route) => listAddresses(route, '')))]
  expect(table).toContain('/appointments/:appointmentId')
  // These are buttons: the sweep does not meet them as links.
  const menuTargets = menu.flatMap(({ items }) => items.flatMap(({ action }) => ('path' in action ? action.path : [])))
  expect(
    [...routes.flatMap(listBackTargets), ...menuTargets].filter((target) => !leadsSomewhere(target, table)),
  ).toEqual([])
  saveRouteTable(test.info(), table)
})
