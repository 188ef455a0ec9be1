/*
 * Runs the referral share against a stubbed navigator and a mocked clipboard, and records which
 * callbacks fire. A sheet that opens, or that the user closes, tells nothing; a refused or missing
 * one leads to the clipboard, whose answer decides between copied and failed.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { writeClipboardText } from '@/shared/device/clipboard'
import { shareReferralLink } from './referral-share'

vi.mock('@/shared/device/clipboard')
afterEach(() => vi.unstubAllGlobals())

const failWith = (name: string) => () => Promise.reject(new DOMException('', name))

test.each([
  ['shared', () => Promise.resolve(), true, []],
  ['closed by the user', failWith('AbortError'), true, []],
  ['refused', failWith('NotAllowedError'), true, ['copied']],
  ['missing', undefined, true, ['copied']],
  ['missing, like the clipboard', undefined, false, ['failed']],
])('the share sheet is %s', async (_, share, canCopy, expected) => {
  // The whole navigator is replaced, so an undefined share stands for a device without a share
  // sheet.
  vi.stubGlobal('navigator', { share })
  vi.mocked(writeClipboardText).mockResolvedValue(canCopy)
  const told: string[] = []
  await shareReferralLink({
    shareUrl: 'https://salon.test/r/A',
    shareText: '',
    shareTitle: '',
    onCopySuccess: () => told.push('copied'),
    onError: () => told.push('failed'),
  })
  expect(told).toEqual(expected)
})
