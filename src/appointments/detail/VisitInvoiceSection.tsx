/*
 * Places the invoice panel on the visit page when the build includes finance, and loads its code
 * on demand with a card skeleton meanwhile. Arriving with #factor in the address scrolls the block
 * into view, again as the page grows.
 */
import { type RefObject, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { lazyPart } from '@/shell/page/lazy-page'
import { CardSkeleton } from '@/ui/Placeholders'
import { SectionGroup } from '@/ui/SectionGroup'
import { scrollAtEachGrowth } from '@/ui/screens/scroll-at-each-growth'

/**
 * Settled once when the module loads: without finance it is null and the import is never called.
 */
const AppointmentInvoicePanel = __SALON_FINANCE__
  ? lazyPart(
      () => import('@/finance/visit/AppointmentInvoicePanel').then((module) => module.AppointmentInvoicePanel),
      <CardSkeleton lines={2} block="h-11" />,
    )
  : null

/**
 * The permission hook stands first so that it runs at every render, whatever the flag says.
 */
export const useHasVisitInvoice = (): boolean =>
  useHasPermission(PERMISSIONS.SALON_FINANCE_INVOICE_MANAGE) && __SALON_FINANCE__

/** Until its code and its figures have come, the page is too short to bring the invoice to the top. */
function useArrivalAtInvoice(block: RefObject<HTMLElement | null>): void {
  const { hash } = useLocation()
  useEffect(() => {
    const element = block.current
    // The hash differs from the block's id, appointment-factor, so the browser finds no target of
    // its own and the scrolling is left to this effect.
    if (hash !== '#factor' || !element) return
    // What is returned serves as the effect's cleanup.
    return scrollAtEachGrowth(element, () => element.scrollIntoView({ block: 'start' }))
  }, [block, hash])
}

export function VisitInvoiceSection({ appointment, className }: { appointment: Appointment; className?: string }) {
  const { t } = useTranslation('appointments')
  const block = useRef<HTMLDivElement>(null)
  useArrivalAtInvoice(block)
  if (!AppointmentInvoicePanel) return null
  return (
    <SectionGroup size="compact" title={t('detail.factor')} className={className}>
      <div ref={block} id="appointment-factor" className="scroll-mt-24">
        <AppointmentInvoicePanel
          appointmentId={appointment.id}
          status={appointment.status}
          phone={appointment.customer?.phone}
        />
      </div>
    </SectionGroup>
  )
}
