/*
 * Works out from the personnel statistics what the report shows: totals, names for the charts and
 * the look of a tier's badge. The functions keep nothing between calls, and a missing list counts
 * as an empty one.
 */
import type { PerformanceTier } from '@/shared/lib/api/openapi/enumerations'
import type { PersonnelStatistics } from '@/shared/lib/api/openapi/records/reports'
import type { BadgeVariant } from '@/ui/Badge'
import type { ChartLabelLookup } from '@/ui/charts/chart-labels'
import { showName } from '../sections/report-figures'

export function summarizePersonnel({ personnel, leaderboard, topPerformerId }: PersonnelStatistics) {
  const rows = personnel ?? []
  return {
    members: rows.length,
    revenue: rows.reduce((sum, row) => sum + (row.revenue ?? 0), 0),
    completed: rows.reduce((sum, row) => sum + (row.completedAppointments ?? 0), 0),
    topPerformer: leaderboard?.find(({ personnelId }) => personnelId === topPerformerId)?.personnelName,
  }
}

/** The charts know members by their ids; the report's own rows have the names. */
export function getPersonnelNames(statistics: PersonnelStatistics | undefined): ChartLabelLookup {
  // The order matters: a Map keeps the last value given for a key, so for a member in both lists
  // the name from `personnel` wins.
  const rows = [...(statistics?.leaderboard ?? []), ...(statistics?.personnel ?? [])]
  return { personnel: new Map(rows.map((row) => [row.personnelId, showName(row.personnelName)])) }
}

/**
 * Every tier other than these two gets the neutral 'secondary'.
 */
export const tierBadgeVariant = (tier: PerformanceTier): BadgeVariant =>
  tier === 'top' ? 'default' : tier === 'underperforming' ? 'destructive' : 'secondary'
