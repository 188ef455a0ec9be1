/*
 * Turns the salon's services into groups of rows ready for ticking, one group per category. Each
 * main service becomes a row, followed by rows for the follow-ups nested in it. Labels and
 * subtitles are translated while the rows are built, so the result holds finished text in the
 * language of that moment.
 */
import { isPresent } from '@/session/query-helpers'
import { formatNumber } from '@/shared/digits'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { formatPrice } from '@/shared/money'
import { getCategoryName } from '@/shared/service-category'
import { formatDuration } from '@/shared/time/duration'
import { i18n } from '@/texts'

/**
 * Stands in for a missing category id, and is compared again when the label is picked and when the
 * groups are sorted.
 */
const UNCATEGORIZED = '__uncategorized__'

/** One row to tick: a main service, or a follow-up right behind it. */
export interface AssignableService {
  id: string
  name: string
  subtitle: string
  isActive: boolean
  isFollowUp: boolean
}

export interface AssignableServiceGroup {
  id: string
  label: string
  items: AssignableService[]
}

type Offer = Pick<Service, 'id' | 'name' | 'isActive' | 'duration' | 'price' | 'intervalDays'>

function toRow({ id, name, isActive, duration, price, intervalDays }: Offer, isFollowUp: boolean): AssignableService {
  // Unwanted parts are false and drop out in the join below. A duration or price of 0 counts as
  // missing and gets its placeholder text.
  const parts = [
    isFollowUp && i18n.t('services:list.maintenanceRowPrefix'),
    duration && duration > 0 ? formatDuration(duration) : i18n.t('services:listDisplay.missingDuration'),
    price && price > 0 ? formatPrice(price) : i18n.t('services:listDisplay.missingPrice'),
    isFollowUp &&
      isPresent(intervalDays) &&
      i18n.t('services:list.maintenanceIntervalMeta', { days: formatNumber(intervalDays) }),
  ]
  // A line breaks after a dot, never between a number and its unit.
  const subtitle = parts.flatMap((part) => (part ? part.replaceAll(' ', '\u00a0') : [])).join('\u00a0· ')
  // Only an explicit false makes a row inactive; a service without the field counts as active.
  return { id, name, subtitle, isActive: isActive !== false, isFollowUp }
}

function startGroup(id: string, service: Service): AssignableServiceGroup {
  if (id === UNCATEGORIZED) return { id, label: i18n.t('services:category.uncategorized'), items: [] }
  // A category that has an id but no name left is labelled as deleted.
  return { id, label: getCategoryName(service) ?? i18n.t('services:category.deleted'), items: [] }
}

export function groupServicesByCategory(services: readonly Service[]): AssignableServiceGroup[] {
  const groups = new Map<string, AssignableServiceGroup>()
  // Follow-ups listed on their own are skipped, because they come in through the service that
  // nests them.
  for (const service of services.filter(({ isMaintenanceService }) => !isMaintenanceService)) {
    // A blank id is treated like a missing one, hence || rather than ??.
    const id = service.category?.id?.trim() || UNCATEGORIZED
    const group = groups.get(id) ?? startGroup(id, service)
    // The id is what a tick is stored under, so a follow-up without one gets no row.
    const followUps = (service.maintenanceServices ?? []).filter((followUp) => followUp.id?.trim())
    group.items.push(toRow(service, false), ...followUps.map((followUp) => toRow(followUp, true)))
    groups.set(id, group)
  }
  // Rank 0 or 1 is compared before the label, which puts the uncategorized group last.
  const rank = ({ id }: AssignableServiceGroup) => Number(id === UNCATEGORIZED)
  return [...groups.values()].sort((a, b) => rank(a) - rank(b) || a.label.localeCompare(b.label, 'fa'))
}
