/*
 * Checks how the handles of nested routes merge into one, and how the title, the back path and the
 * bottom bar are resolved from it. Both functions are called directly with a plain address object,
 * so no router or context is needed.
 */
import { describe, expect, test } from 'vitest'
import type { RouteHandle } from './route-handle'
import { mergeRouteHandles, resolveRouteMeta } from './route-meta'

/**
 * An address with a business and no parameters; a case overrides just what it is about.
 */
const page = { params: {}, search: '', hasBusiness: true, isClosed: (path: string) => path === '/closed' }

describe('what the frame knows of a page', () => {
  test('a child inherits what it leaves out and overrules the rest', () => {
    const list: RouteHandle = { title: 'appointments:title', back: '/settings', showBottomNav: true }
    expect(mergeRouteHandles([undefined, list, { title: 'appointments:history.title', showBottomNav: false }])).toEqual(
      {
        title: 'appointments:history.title',
        back: '/settings',
        showBottomNav: false,
      },
    )
    // Without any handle the defaults appear; `toEqual` passes over the undefined `back` and
    // `openedFrom`.
    expect(resolveRouteMeta(mergeRouteHandles([]), page)).toEqual({ title: 'common:appName', showBottomNav: false })
  })

  // A row holds a name, the handle, the changes to `page` and the expected path. `%20/b%20`
  // decodes to `/b` with a space on either side, and the expected path is trimmed.
  test.each<[string, RouteHandle, Partial<typeof page> & { params?: Record<string, string> }, string | undefined]>([
    ['a filled parameter', { back: '/personnel/:personnelId' }, { params: { personnelId: '7' } }, '/personnel/7'],
    ['a missing parameter', { back: '/personnel/:personnelId' }, {}, undefined],
    ['a parent named in the address', { back: '/a', backSearchParam: 'from' }, { search: '?from=%20/b%20' }, '/b'],
    ['a foreign address', { back: '/a', backSearchParam: 'from' }, { search: '?from=//evil.example' }, '/a'],
    ['no business yet', { back: '/a', backWithoutBusiness: '/workspace' }, { hasBusiness: false }, '/workspace'],
    ['a business', { back: '/a', backWithoutBusiness: '/workspace' }, {}, '/a'],
    ['a parent that is closed to her', { back: '/closed' }, {}, '/settings'],
  ])('leads back: %s', (_, handle, address, expected) => {
    expect(resolveRouteMeta(handle, { ...page, ...address }).back).toBe(expected)
  })
})
