/** A figure beside the one of the period before. */
export interface MetricWithChange {
  current: number
  /** Absent when there is nothing to compare with. */
  change?: { percentage: number }
}

/** One number per category and series. Categories are ISO dates or instants, names are label keys. */
export interface SeriesChartData {
  categories: string[]
  series: { name: string; data: number[] }[]
  title?: string
}

/** Amounts in rials. */
export interface IncomeReport {
  statistics: { totalRevenue: MetricWithChange; completedAppointmentCount: number }
  charts: { revenueOverTime: SeriesChartData }
}

/** How one member did: revenue in rials, rates in percent. */
export interface PersonnelReportRow {
  personnelId: string
  personnelName: string
  revenue: number
  completedAppointments: number
  noShowRate: number
  cancellationRate: number
}

export interface PersonnelReport {
  statistics: { personnel: PersonnelReportRow[] }
  charts: { revenueOverTime: SeriesChartData }
}
