import { describe, expect, test } from 'vitest'
import { findClosestLink, getNavigationSections } from './navigation-sections'

const idsOf = (codes: string[], hasReferralCampaign = false) =>
  getNavigationSections((code) => codes.includes(code), hasReferralCampaign).map(({ id }) => id)

describe('the menu', () => {
  test('shows a section only to those who find something in it', () => {
    expect(idsOf([])).toEqual(['business', 'support'])
    expect(idsOf([], true)).toEqual(['business', 'account', 'support'])
    expect(idsOf(['feedback.manage'])).toContain('customers')
    // Who works with customers finds the survey's settings there.
    expect(idsOf(['feedback.manage', 'customer.read'])).not.toContain('customers')
  })

  test('lists pages alone', () => {
    const presence = getNavigationSections(() => true, false).find(({ id }) => id === 'presence')
    expect(presence?.links.map(({ to }) => to)).toEqual([
      '/settings/website/publish',
      '/settings/website/booking',
      '/settings/website/appearance',
    ])
  })

  test.each([
    ['/customers/7', '/customers'],
    ['/appointments/create', '/appointments/create'],
    ['/customers-of-old', undefined],
  ])('on %s the closest link is %s', (pathname, link) => {
    expect(findClosestLink(pathname, ['/appointments', '/customers', '/appointments/create'])).toBe(link)
  })
})
