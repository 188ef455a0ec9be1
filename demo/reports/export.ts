/*
 * Writes the figures of a report into a file, either an Excel workbook or a one-page PDF.
 * `writeReportFile` looks the format up in `FORMATS`, lets its writer produce the bytes and wraps
 * them in a named `File`. Both writers take the summary from `listFigures`, so the two formats
 * show the same numbers; the workbook adds sheets for services, personnel and top customers.
 */
import { PDFDocument } from 'pdf-lib'
import writeExcelFile from 'write-excel-file/node'
import type { ReportExportFormat } from '@/shared/lib/api/openapi/enumerations'
import { convertRialsToToman } from '@/shared/money'
import { TEHRAN_OFFSET_MS, toIso } from '../clock'
import { countAppointments } from './appointments'
import type { ReportQuestion } from './bookings'
import { countCustomers, listTopCustomers } from './customers'
import { listServiceRows, reportIncome } from './income'
import { reportPersonnel } from './personnel'

/**
 * A missing amount counts as 0, and the result is a whole number of toman.
 */
const toToman = (rials = 0) => Math.round(convertRialsToToman(rials))

/**
 * The shift comes before the cut, so the date is Tehran's: 20:30 UTC is already midnight of the
 * next day there.
 */
const toDay = (moment: number) => toIso(moment + TEHRAN_OFFSET_MS).slice(0, 10)

/** The built-in fonts of a PDF have no Persian letters, so each figure has a Latin label too. */
function listFigures(question: ReportQuestion): [persian: string, latin: string, value: string | number][] {
  const income = reportIncome(question).statistics
  const customers = countCustomers(question)
  // The end of the period is exclusive, so the last day is read one millisecond before it. A
  // period that ends at midnight would otherwise name the following day.
  return [
    ['از تاریخ', 'From', toDay(question.period.from)],
    ['تا تاریخ', 'To', toDay(question.period.to - 1)],
    ['درآمد کل (تومان)', 'Total income (toman)', toToman(income.totalRevenue?.current)],
    ['میانگین فاکتور (تومان)', 'Average ticket (toman)', toToman(income.averageTicketAmount?.current)],
    ['کل نوبت‌ها', 'Appointments', countAppointments(question).totalAppointments ?? 0],
    ['نوبت انجام‌شده', 'Completed appointments', income.completedAppointmentCount],
    ['کل مشتریان', 'Customers', customers.totalCustomers ?? 0],
    ['مشتری جدید', 'New customers', customers.newCustomers?.current ?? 0],
  ]
}

function writeWorkbook(question: ReportQuestion): Promise<Uint8Array> {
  // The keys become the names of the sheets, and their order here is the order in the workbook.
  const sheets = {
    خلاصه: listFigures(question).map(([label, , value]) => [label, value]),
    خدمات: [
      ['خدمت', 'درآمد (تومان)', 'نوبت'],
      ...listServiceRows(question).map((row) => [row.serviceName, toToman(row.revenue), row.bookingCount]),
    ],
    پرسنل: [
      ['پرسنل', 'درآمد (تومان)', 'نوبت انجام‌شده'],
      ...(reportPersonnel(question).statistics.personnel ?? []).map((row) => [
        row.personnelName,
        toToman(row.revenue),
        row.completedAppointments,
      ]),
    ],
    'مشتریان برتر': [
      ['مشتری', 'خرید (تومان)', 'بازدید'],
      ...listTopCustomers(question).map((row) => [row.customerName, toToman(row.totalSpent), row.visitCount]),
    ],
  }
  // The same widths serve each sheet; the summary fills just the first two columns.
  const columns = [{ width: 28 }, { width: 18 }, { width: 14 }]
  return writeExcelFile(
    Object.entries(sheets).map(([sheet, data]) => ({ sheet, data, columns, rightToLeft: true })),
  ).toBuffer()
}

async function writePdf(question: ReportQuestion): Promise<Uint8Array> {
  const document = await PDFDocument.create()
  const page = document.addPage()
  page.drawText('Salon report', { x: 56, y: 770, size: 20 })
  for (const [index, [, label, value]] of listFigures(question).entries()) {
    // A PDF page measures `y` from the bottom, so lines move down as it falls: 730, 706 and so on,
    // to 562 for the eighth figure.
    const line = { y: 730 - index * 24, size: 12 }
    page.drawText(label, { ...line, x: 56 })
    // Numbers get separators, as in 1,250,000; dates are strings already and stay as they are.
    page.drawText(value.toLocaleString('en'), { ...line, x: 260 })
  }
  return document.save()
}

/**
 * Each format needs its writer, file ending and MIME type here, since `writeReportFile` takes all
 * three from the entry.
 */
const FORMATS = {
  excel: {
    write: writeWorkbook,
    ending: 'xlsx',
    type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  },
  pdf: { write: writePdf, ending: 'pdf', type: 'application/pdf' },
}

export async function writeReportFile(question: ReportQuestion, format: ReportExportFormat): Promise<File> {
  const { write, ending, type } = FORMATS[format]
  const name = `report-${toDay(question.period.from)}-${toDay(question.period.to - 1)}.${ending}`
  return new File([new Uint8Array(await write(question))], name, { type })
}
