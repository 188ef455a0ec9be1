/*
 * Offers the reports of a business over HTTP, as JSON or as an exported file. Each request is read
 * through a schema and turned by toQuestion into one checked question, which the counting
 * functions of the other modules answer. The export takes the same question from its body and
 * hands the written file over in the way kept in the salon's state. A demo control changes that
 * way, so a client can be shown each kind of answer.
 */
import { z } from 'zod'
import type {
  AppointmentsPeakHoursReport,
  AppointmentsReport,
  CustomerSegmentsReport,
  CustomersReport,
  IncomeServicesReport,
  ReportExport,
  TopCustomersReport,
} from '@/shared/lib/api/openapi/records/reports'
import type { Area } from '../area'
import { DAY_MS } from '../clock'
import { readList } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness, type Rights, readFields } from '../http/endpoint'
import { invalid } from '../http/refusal'
import { defineState, newId } from '../salon'
import { countAppointments, countPeakHours, countStatuses } from './appointments'
import type { ReportQuestion } from './bookings'
import { countCustomers, countSegments, listTopCustomers } from './customers'
import { writeReportFile } from './export'
import { listServiceRows, reportIncome } from './income'
import { reportPersonnel } from './personnel'

/**
 * Five years in a row hold at most two leap days, so 1827 days let any five whole years through.
 */
const FIVE_YEARS_MS = (5 * 365 + 2) * DAY_MS

/**
 * A missing list becomes an empty one, and more than 50 ids are refused.
 */
const ids = z.array(z.string()).max(50).default([])

/**
 * The dates are plain strings here; toQuestion parses them and judges the period.
 */
const questionSchema = z.object({
  from: z.string(),
  to: z.string(),
  serviceKind: z.enum(['standard', 'maintenance']).optional(),
  groupBy: z.enum(['service', 'parent']).optional(),
  serviceIds: ids,
  personnelIds: ids,
})

const exportSchema = questionSchema.extend({ format: z.enum(['pdf', 'excel']), reportType: z.literal('full') })

/** How an export is answered: with the file itself, with an address to fetch it from, or not at all. */
const deliverySchema = z.object({ way: z.enum(['content', 'address', 'failure']) })
/**
 * Kept for each salon, and content until the control changes it.
 */
const delivery = defineState((): z.infer<typeof deliverySchema> => ({ way: 'content' }))

function toQuestion({ salon, business }: BusinessCall, asked: z.infer<typeof questionSchema>): ReportQuestion {
  const period = { from: Date.parse(asked.from), to: Date.parse(asked.to) }
  // Written as a negation because an unreadable date parses to NaN, which makes the comparison
  // false, so it is refused along with an empty or reversed period.
  if (!(period.from < period.to)) throw invalid({ from: ['بازه گزارش معتبر نیست.'] })
  if (period.to - period.from > FIVE_YEARS_MS) throw invalid({ from: ['بازه گزارش حداکثر پنج سال است.'] })
  // The answers are spread first, so that no field of the request can take the place of the salon,
  // the business or the parsed period.
  return { ...asked, salon, business, period }
}

const report = (path: string, answer: (question: ReportQuestion) => object, rights: Rights = 'reports.view') =>
  inBusiness(`GET /reports/${path}`, rights, (call) => {
    const { query } = call
    // Object.fromEntries keeps only the last value of a repeated key, so the lists are read apart
    // and laid over it.
    const lists = { serviceIds: readList(query, 'serviceIds'), personnelIds: readList(query, 'personnelIds') }
    return answer(toQuestion(call, readFields({ ...Object.fromEntries(query), ...lists }, questionSchema)))
  })

async function exportReport(call: BusinessCall): Promise<ReportExport> {
  const { salon, origin } = call
  const asked = call.read(exportSchema)
  // Runs before the way is looked at, so a wrong period is refused even when a failure is set.
  const file = await writeReportFile(toQuestion(call, asked), asked.format)
  const { way } = delivery(salon)
  // A failed export is an ordinary answer with success false, not a refusal.
  if (way === 'failure') return { success: false }
  if (way === 'address') {
    // The file waits in the salon under a new id, and the address names both. The salon's name is
    // encoded because it becomes part of the path.
    const id = newId()
    salon.files.set(id, file)
    return { success: true, downloadUrl: `${origin}/__demo/files/${encodeURIComponent(salon.name)}/${id}` }
  }
  // JSON cannot carry raw bytes, so they go as base64, four characters for every three bytes.
  const fileContent = Buffer.from(await file.arrayBuffer()).toString('base64')
  return { success: true, fileContent, fileName: file.name, mimeType: file.type }
}

const endpoints: readonly Endpoint[] = [
  report('income', reportIncome),
  report('income/services', (asked): IncomeServicesReport => ({ statistics: { serviceRows: listServiceRows(asked) } })),
  report('customers', (asked): CustomersReport => ({ statistics: countCustomers(asked) })),
  report('customers/segments', (asked): CustomerSegmentsReport => ({ charts: { segments: countSegments(asked) } })),
  report(
    'customers/top-customers',
    (asked): TopCustomersReport => ({ statistics: { topCustomers: listTopCustomers(asked) } }),
  ),
  report(
    'appointments',
    (asked): AppointmentsReport => ({ statistics: countAppointments(asked), charts: { status: countStatuses(asked) } }),
  ),
  report(
    'appointments/peak-hours',
    (asked): AppointmentsPeakHoursReport => ({
      statistics: countAppointments(asked),
      charts: { peakHours: countPeakHours(asked) },
    }),
  ),
  report('personnel', reportPersonnel, ['reports.view', 'staff.performance.view']),
  inBusiness('POST /reports/export', 'reports.export', exportReport),
]

/**
 * The control assigns into the very object that exportReport reads, so a new way holds from the
 * next export until it is changed again. The schema lets through only the three known ways.
 */
export const area: Area = {
  endpoints,
  controls: { '/reports/export': ({ salon, read }) => Object.assign(delivery(salon), read(deliverySchema)) },
}
