/*
 * Checks both ends of an export: the request built from the page's scope, and the reading of the
 * answer into an address, a file, nothing or an error.
 */
import { expect, test } from 'vitest'
import { buildExportRequest, readExportAnswer } from './report-export'

/**
 * The kind in this window must not reach the request; only the scope's own kind may.
 */
const timeWindow = { from: 'a', to: 'b', serviceKind: 'standard' }

test('an export is asked with fifty ids at most, and with no kind but the one that it is given', () => {
  const personnelIds = Array.from({ length: 70 }, (_, index) => `p${index}`)
  const entityFilters = { personnelIds, serviceIds: [] }
  // There is no key for services, since an empty choice is not sent as a filter. Of the 70
  // members, p0 to p49 remain.
  const request = { format: 'pdf', reportType: 'full', from: 'a', to: 'b', personnelIds: personnelIds.slice(0, 50) }
  expect(buildExportRequest('pdf', { timeWindow, entityFilters, groupBy: 'service' })).toEqual(request)
  expect(
    buildExportRequest('pdf', { timeWindow, entityFilters, serviceKind: 'maintenance', groupBy: 'parent' }),
  ).toEqual({
    ...request,
    serviceKind: 'maintenance',
    groupBy: 'parent',
  })
})

// The bytes 255 and 128 lie beyond ASCII, so decoding them as text would change them. The first
// row also shows the default name and type.
test.each([
  [{ fileContent: 'AP+A' }, 'report', 'application/octet-stream'],
  [
    { fileContent: 'data:application/pdf;base64,AP+A', fileName: 'a.pdf', mimeType: 'application/pdf' },
    'a.pdf',
    'application/pdf',
  ],
])('%o becomes a file with those very bytes', async (answer, name, type) => {
  const file = readExportAnswer({ success: true, ...answer })
  expect(file).toMatchObject({ name, type })
  expect(file instanceof File && [...new Uint8Array(await file.arrayBuffer())]).toEqual([0, 255, 128])
})

test('an address comes before the content; with neither there is nothing', () => {
  const downloadUrl = 'https://files.example/report.pdf'
  expect(String(readExportAnswer({ success: true, downloadUrl, fileContent: 'AP+A' }))).toBe(downloadUrl)
  // Empty strings count as absent, which gives null and not an error.
  expect(readExportAnswer({ success: true, downloadUrl: '', fileContent: '' })).toBeNull()
})

// Content next to a failed answer is ignored. The leading space doesn't hide the scheme, as URL
// parsing strips it before the protocol is checked.
test.each([
  undefined,
  { success: false, fileContent: 'AP+A' },
  { success: true, fileContent: 'no Base64!' },
  { success: true, downloadUrl: ' javascript:alert(1)' },
  { success: true, downloadUrl: 'data:text/html,x' },
])('%o is a failure', (answer) => {
  expect(() => readExportAnswer(answer)).toThrow()
})
