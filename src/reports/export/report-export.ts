import {
  type ReportExportFormat,
  ReportExportType,
  type ReportServiceGrouping,
  type ServiceKindFilter,
} from '@/shared/lib/api/openapi/enumerations'
import type { ReportExport, ReportExportRequest } from '@/shared/lib/api/openapi/records/reports'
import type { TimeWindow } from '@/shared/time/time-windows'
import { type ReportEntityFilters, toKindParams, toRequestIds } from '../question/report-search-params'

export interface ExportScope {
  timeWindow: TimeWindow
  entityFilters: ReportEntityFilters
  serviceKind?: ServiceKindFilter
  groupBy?: ReportServiceGrouping
}

export function buildExportRequest(format: ReportExportFormat, scope: ExportScope): ReportExportRequest {
  return {
    format,
    reportType: ReportExportType.Full,
    from: scope.timeWindow.from,
    to: scope.timeWindow.to,
    serviceIds: toRequestIds(scope.entityFilters.serviceIds),
    personnelIds: toRequestIds(scope.entityFilters.personnelIds),
    ...toKindParams(scope.serviceKind, scope.groupBy),
  }
}

/** The page's policy forbids fetching a `data:` address, so the text is decoded by hand. */
const decodeBase64 = (text: string) =>
  Uint8Array.from(atob(text.replace(/^data:[^;]+;base64,(?=.)/, '')), (letter) => letter.charCodeAt(0))

/** The address to open or the file to save; null when the answer has neither. Throws where it can't be used. */
export function readExportAnswer(answer: ReportExport | null | undefined): URL | File | null {
  if (answer?.success !== true) throw new Error('The service did not export the report')
  if (answer.downloadUrl) {
    const address = new URL(answer.downloadUrl, globalThis.location?.href)
    if (!['http:', 'https:'].includes(address.protocol)) throw new Error('The export has no web address')
    return address
  }
  if (!answer.fileContent) return null
  const type = answer.mimeType || 'application/octet-stream'
  return new File([decodeBase64(answer.fileContent)], answer.fileName || 'report', { type })
}
