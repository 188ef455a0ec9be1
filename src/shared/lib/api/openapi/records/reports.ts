import type { PerformanceTier, ReportExportFormat, ReportExportType } from '../enumerations'

// Amounts are rials, rates are percent. A report may come without either of its halves.

/** What every report is asked with. */
export interface ReportQueryParams {
  /** Instants as ISO texts in UTC; `to` itself is not part of the report. */
  from: string
  to: string
  /** Absent for all kinds. */
  serviceKind?: 'standard' | 'maintenance'
  /** Absent when each service stands for itself. */
  groupBy?: 'parent'
}

/** A figure beside the one of the period before. */
export interface MetricWithChange {
  current: number
  /** Absent when there is nothing to compare with. */
  change?: { percentage?: number | null } | null
}

/** One number per category and series. Categories are ISO dates, instants or hours, names are label keys. */
export interface SeriesChartData {
  categories: string[]
  series: { name: string; data: number[] }[]
  title?: string
}

/** A slice, named by a label key. */
export interface DonutPoint {
  name: string
  y: number
}

export interface IncomeStatistics {
  totalRevenue?: MetricWithChange
  averageTicketAmount?: MetricWithChange
  completedAppointmentCount: number
  activeServiceCount: number
  underperformingServiceCount?: number
}

export interface IncomeReport {
  statistics?: IncomeStatistics
  charts?: { revenueOverTime?: SeriesChartData; revenueByService?: DonutPoint[] }
}

export interface ServiceReportRow {
  serviceId: string
  serviceName: string
  parentServiceName?: string | null
  categoryName?: string | null
  revenue: number
  bookingCount: number
  completionRatePercent: number
  isMaintenanceService: boolean
  intervalDays?: number | null
}

export interface IncomeServicesReport {
  statistics?: { serviceRows?: ServiceReportRow[] }
}

export interface TopCustomerEntry {
  customerId: string
  customerName: string
  visitCount: number
  totalSpent: number
}

export interface CustomersStatistics {
  totalCustomers?: number | null
  newCustomers?: MetricWithChange | null
  returningCustomers?: number | null
  retentionRate?: MetricWithChange | null
  churnRate?: number | null
  topCustomers?: TopCustomerEntry[] | null
}

export interface CustomersReport {
  statistics?: CustomersStatistics
}

export interface CustomerSegmentsReport {
  charts?: { segments?: DonutPoint[] }
}

export interface TopCustomersReport {
  statistics?: Pick<CustomersStatistics, 'topCustomers'>
}

export interface AppointmentsStatistics {
  totalAppointments?: number | null
  completedAppointments?: MetricWithChange | null
  noShowRate?: { current: number | null } | null
  cancellationRate?: { current: number | null } | null
  averagePerDay?: number | null
  /** An English weekday in any letter case, or a label key. */
  busiestDayOfWeek?: string | null
  busiestHour?: number | null
}

export interface AppointmentsReport {
  statistics?: AppointmentsStatistics
  charts?: { status?: DonutPoint[] }
}

export interface AppointmentsPeakHoursReport {
  statistics?: AppointmentsStatistics
  /** A column for each hour, a row for each weekday. */
  charts?: { peakHours?: SeriesChartData }
}

/** How one member did. */
export interface PersonnelReportRow {
  personnelId: string
  personnelName: string
  revenue: number
  completedAppointments: number
  noShowRate: number
  cancellationRate: number
}

export interface LeaderboardEntry extends Pick<PersonnelReportRow, 'personnelId' | 'personnelName' | 'revenue'> {
  rank: number
  tier: PerformanceTier
}

export interface PersonnelStatistics {
  personnel?: PersonnelReportRow[]
  topPerformerId?: string | null
  leaderboard?: LeaderboardEntry[]
}

export interface PersonnelReport {
  statistics?: PersonnelStatistics
  charts?: {
    revenueByPersonnel?: DonutPoint[]
    appointmentsByPersonnel?: DonutPoint[]
    revenueOverTime?: SeriesChartData
  }
}

export interface ReportExportRequest extends ReportQueryParams {
  format: ReportExportFormat
  reportType: ReportExportType
  serviceIds?: string[]
  personnelIds?: string[]
}

/** The file comes as an address to open, or as Base64. */
export interface ReportExport {
  success?: boolean
  downloadUrl?: string | null
  fileContent?: string | null
  mimeType?: string | null
  fileName?: string | null
}
