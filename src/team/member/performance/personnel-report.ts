/*
 * Small helpers around the personnel report: the time window of a period, the request parameters
 * for one member, the report out of its envelope and her row in it. Window and parameters belong
 * together, as the window is spread into the parameters.
 */
import type { RangePreset } from '@/shared/lib/api/openapi/enumerations'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { PersonnelReport, PersonnelReportRow } from '@/shared/lib/api/openapi/records/reports'
import { rangePresetToWindow } from '@/shared/time/time-windows'

/** Ends at the moment of the last refresh, so that it stands still while the page is open. */
export const getPersonnelReportWindow = (period: RangePreset, refreshedAt?: Date) =>
  rangePresetToWindow(period, refreshedAt)

/**
 * The default window is made anew at each call, without a refresh time. A caller who needs the
 * same window twice has to pass it in.
 */
export function buildPersonnelReportParams(
  businessId: string,
  memberId: string,
  period: RangePreset,
  window = getPersonnelReportWindow(period),
) {
  return { businessId, personnelIds: [memberId], ...window }
}

export const getReportData = (answer: ApiEnvelope<PersonnelReport>): PersonnelReport | null => answer.data ?? null

export const findPersonnelReportRow = (
  report: PersonnelReport | null | undefined,
  memberId: string,
): PersonnelReportRow | null =>
  report?.statistics?.personnel?.find(({ personnelId }) => personnelId === memberId) ?? null
