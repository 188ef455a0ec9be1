/*
 * Builds a complete campaign for tests, by default an untouched draft to the 'vip' preset, so that
 * a test names only the fields it is about.
 */
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'

/**
 * The merge is shallow: passing `recipients` or `credits` replaces the whole nested record.
 */
export const aCampaign = (fields: Partial<SmsCampaign> = {}): SmsCampaign => ({
  id: 'c1',
  version: 1,
  title: 'بهار',
  body: 'سلام {{name}}',
  status: 'DRAFT',
  phase: 'drafting',
  primaryAction: 'NONE',
  canCancel: false,
  audience: { kind: 'preset', preset: 'vip' },
  snapshot: null,
  recipients: { valid: 0, sent: 0, failed: 0, uncertain: 0 },
  credits: { estimated: 0, shortfall: null, reserved: 0, held: 0, holdChanged: false },
  scheduledAt: null,
  createdAt: '2026-05-10T06:00:00.000Z',
  updatedAt: '2026-05-10T06:00:00.000Z',
  lastReviewReason: null,
  pauseReason: null,
  nextEligibleAt: null,
  ...fields,
})
