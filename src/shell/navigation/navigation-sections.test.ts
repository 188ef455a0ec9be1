/*
 * Runs the real settings menu through `getNavigationSections` with a chosen set of rights and
 * compares the Persian labels, then tries `findClosestLink` on a made-up list of links.
 */
import { describe, expect, test } from 'vitest'
import { findClosestLink, getNavigationSections } from './navigation-sections'

const labelsOf = (codes: string[], hasReferralCampaign = false) =>
  getNavigationSections((code) => codes.includes(code), hasReferralCampaign).map(({ label }) => label)

describe('the menu', () => {
  test('shows a section only to those who find something in it', () => {
    expect(labelsOf([])).toEqual(['کسب‌وکار', 'پشتیبانی'])
    // The campaign's invite link alone keeps the account section, since its wallet entry asks for
    // a right.
    expect(labelsOf([], true)).toEqual(['کسب‌وکار', 'حساب و کیف پول', 'پشتیبانی'])
    expect(labelsOf(['feedback.manage'])).toContain('مشتری‌ها')
    // Who works with customers finds the survey's settings there.
    expect(labelsOf(['feedback.manage', 'customer.read'])).not.toContain('مشتری‌ها')
  })

  test('lists pages alone', () => {
    const presence = getNavigationSections(() => true, false).find(({ label }) => label === 'وب‌سایت')
    // Every right is granted, yet the section's fourth entry, payment settings, is missing because
    // its action is no route.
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
