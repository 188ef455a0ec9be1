/*
 * Lists the bookable services in a drawer with search and turns presses on rows into changes of
 * the draft store. A press goes from a memoised row through the list to `toggle`, which either has
 * the cart add or remove the service or opens a second drawer with the reason against it. The cart
 * comes in as a prop, so its selection and conflict notice outlive the drawer's content. The draft
 * as it stood on opening is kept, and both cancelling and confirming compare the present one with
 * it. A loaded catalogue with nothing to book gets an empty state instead.
 */
import { Check, Plus } from 'lucide-react'
import { memo, useCallback, useDeferredValue, useLayoutEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { buildServiceCreateReturnPath } from '@/appointments/create-paths'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { joinClassNames } from '@/shared/class-names'
import { matchesSearchText } from '@/shared/search'
import { Loaded } from '@/shell/page/Loaded'
import { Button } from '@/ui/Button'
import { SearchInput } from '@/ui/fields/SearchInput'
import { ActionListItem } from '@/ui/lists/ActionList'
import { ListSkeleton } from '@/ui/Placeholders'
import { afterPress } from '@/ui/press/after-press'
import { EmptyState } from '@/ui/screens/StateScreen'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { type AppointmentDraft, canAddService, useAppointmentDraftStore } from '../appointment-draft.store'
import { useLeaveBooking } from '../use-leave-booking'
import { CartConflictNotice } from './CreateFormNotices'
import { IncompatibleServiceDrawer, type RefusedService } from './IncompatibleServiceDrawer'
import { type CatalogService, describeService } from './service-cart-catalog'
import type { ServiceCart } from './use-appointment-service-cart'

interface ServicePickerDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  cart: ServiceCart
  onBookSeparate: (serviceId: string) => void
}

/**
 * Changes the cart at once, so that staff and times are on their way while more is chosen. Closed in any other way
 * than by its confirming button, it takes all of that back.
 */
export function ServicePickerDrawer({ open, onOpenChange, cart, onBookSeparate }: ServicePickerDrawerProps) {
  const { t } = useTranslation('appointments')
  // The draft as it was when the drawer opened; null while it is closed.
  const [before, setBefore] = useState<AppointmentDraft | null>(null)
  // Set during render, so the snapshot is taken before the picker inside can change the draft. The
  // comparison holds only when `open` has just changed; without it each render would set state
  // again and never settle.
  if (open !== (before !== null)) setBefore(open ? useAppointmentDraftStore.getState() : null)
  // The catalogue is also empty while the query has no data, so the first test keeps a list that
  // is still loading from passing for an empty one.
  const isEmptyCatalogue = cart.servicesQuery.data !== undefined && cart.catalogServices.length === 0
  const close = () => onOpenChange(false)
  // Compares the arrays by reference: an untouched cart is still the same array, and then nothing
  // is written.
  const putBack = () => {
    // A time that was found meanwhile for the same cart stays.
    if (!before || useAppointmentDraftStore.getState().services === before.services) return
    // With the cart comes back what its changes have dropped: a time that was free for it as it was.
    const { services, selectedDate, selectedSlotStartAt } = before
    // Writes the three fields together, since a date and time put back without their services
    // would belong to another cart. The draft's other fields are not taken from the snapshot.
    useAppointmentDraftStore.setState({ services, selectedDate, selectedSlotStartAt })
  }
  // The conflict notice is state of the cart and not of this drawer, so it has to be cleared here
  // or it would still be there at the next opening.
  const cancel = () => {
    putBack()
    cart.clearCartConflictNotice()
    close()
  }
  // Compares by id and not by order. With [a, b] before, taking a out and adding it again leaves
  // [b, a]: two services, both known, so the old array returns with its date and time. With [a, c]
  // the test fails on c and the new cart stays.
  const confirm = () => {
    const idsBefore = new Set(before?.services.map(({ id }) => id))
    const { services } = useAppointmentDraftStore.getState()
    // What was only tried out has changed nothing.
    if (services.length === idsBefore.size && services.every(({ id }) => idsBefore.has(id))) putBack()
    close()
  }
  // A close that the drawer itself asks for goes through `cancel`, while the confirming button
  // calls `confirm` and so keeps the changes. The fixed height stops the drawer from shrinking as
  // a search shortens the list.
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={(next) => !next && cancel()}
      title={t('create.service.pickerTitle')}
      description={t('create.service.pickerDescription')}
      className={isEmptyCatalogue ? undefined : 'h-[85dvh]'}
      footer={
        <div className="flex gap-2">
          <Button type="button" variant="outline" className="flex-1" onClick={cancel}>
            {t('create.buttons.cancel')}
          </Button>
          {!isEmptyCatalogue && (
            <Button type="button" className="flex-1" onClick={() => afterPress(confirm)}>
              {t('create.service.pickerConfirm')}
            </Button>
          )}
        </div>
      }
    >
      {isEmptyCatalogue ? (
        <EmptyCatalogue hasAnyBusinessServices={cart.servicesRaw.length > 0} onLeave={close} />
      ) : (
        <ServicePicker cart={cart} onBookSeparate={onBookSeparate} />
      )}
    </ResponsiveDrawer>
  )
}

interface EmptyCatalogueProps {
  /**
   * True when the business has services but none of them can be booked.
   */
  hasAnyBusinessServices: boolean
  onLeave: () => void
}

/**
 * Both the wording and the button depend on the permission to create services: without it the text
 * is the one for staff and no button is shown.
 */
function EmptyCatalogue({ hasAnyBusinessServices, onLeave }: EmptyCatalogueProps) {
  const { t } = useTranslation('appointments')
  const leaveBooking = useLeaveBooking()
  const canCreate = useHasPermission(PERMISSIONS.SERVICE_CREATE)
  const reason = hasAnyBusinessServices ? 'inactiveOnly' : 'emptyCatalog'
  // Closes the drawer first, then leaves. `toPath` is handed the way back to the booking; the path
  // to the service list ignores it, the one for a new service is built from it.
  const leaveFor = (toPath: (wayBack: string) => string) => {
    onLeave()
    void leaveBooking(toPath)
  }
  return (
    <EmptyState
      size="compact"
      title={t(`serviceSelection.${reason}.title`)}
      description={t(`serviceSelection.${reason}.${canCreate ? 'descriptionManager' : 'descriptionStaff'}`)}
    >
      {canCreate &&
        (hasAnyBusinessServices ? (
          <Button type="button" variant="outline" size="sm" onClick={() => leaveFor(() => '/services')}>
            {t('serviceSelection.inactiveOnly.manageServices')}
          </Button>
        ) : (
          <Button type="button" size="sm" onClick={() => leaveFor(buildServiceCreateReturnPath)}>
            <Plus aria-hidden />
            {t('serviceSelection.emptyCatalog.addService')}
          </Button>
        ))}
    </EmptyState>
  )
}

function ServicePicker({ cart, onBookSeparate }: Pick<ServicePickerDrawerProps, 'cart' | 'onBookSeparate'>) {
  const { t } = useTranslation('appointments')
  const [search, setSearch] = useState('')
  const refused = useSheetSubject<RefusedService>()

  // Eligibility is null until the staff are known, so a full cart is checked here as well. With 20
  // services chosen and no staff yet, pressing another one gives 'max-services' and opens the
  // drawer instead of doing nothing.
  function toggle({ id }: CatalogService): void {
    const isSelected = cart.selectedServiceIds.includes(id)
    const eligibility = cart.getServiceEligibility(id)
    const isFull = !isSelected && !canAddService(cart.selectedServiceIds.length)
    const reason = eligibility?.reason ?? (isFull ? 'max-services' : 'none')
    // A conflict is told by a notice; the other reasons leave the choice of a visit of its own.
    if (reason === 'none' || reason === 'cart-conflict') cart.tryToggleService(id)
    else refused.show({ id, reason })
  }

  return (
    <div className="flex flex-col gap-2">
      <div className="sticky top-0 z-30 flex flex-col gap-2 bg-surface pb-1">
        <SearchInput autoFocus label={t('create.service.searchPlaceholder')} value={search} onChange={setSearch} />
        <CartConflictNotice conflict={cart.lastCartConflict} />
      </div>
      <Loaded
        query={cart.servicesQuery}
        size="compact"
        placeholder={<ListSkeleton rows={5} leading="none" className="px-0" />}
      >
        {() => <ServiceRows cart={cart} search={search} onToggle={toggle} />}
      </Loaded>
      {refused.subject && (
        <IncompatibleServiceDrawer
          open={refused.isOpen}
          onOpenChange={refused.setIsOpen}
          service={refused.subject}
          onBookSeparate={onBookSeparate}
        />
      )}
    </div>
  )
}

interface ServiceRowsProps {
  cart: ServiceCart
  search: string
  onToggle: (service: CatalogService) => void
}

/**
 * Raising this makes the first render heavier; lowering it can leave the screen partly blank until
 * the rest arrives.
 */
const FIRST_ROWS = 12

function ServiceRows({ cart, search, onToggle }: ServiceRowsProps) {
  const { t } = useTranslation('appointments')
  const { catalogServices, selectedServiceIds, getServiceEligibility } = cart
  const query = search.trim().toLocaleLowerCase('fa')
  // A blank search passes the catalogue's own array on without filtering.
  const found = query ? catalogServices.filter(({ name }) => matchesSearchText(name, query)) : catalogServices
  // A long price list opens with what fits the screen; the rest follows when the phone has a moment.
  const shown = useDeferredValue(found, found.slice(0, FIRST_ROWS))

  // `onToggle` is a new function on each render. Handing it to the rows directly would defeat
  // their memo, so they get one stable callback that looks up the latest one here.
  const latestToggle = useRef(onToggle)
  useLayoutEffect(() => {
    latestToggle.current = onToggle
  })
  // The ref is read when the delayed call runs, not when the row is pressed, so the call works
  // with the cart as last rendered.
  const toggle = useCallback((service: CatalogService) => afterPress(() => latestToggle.current(service)), [])

  // Tests the fresh result, not the deferred rows, so that the message doesn't wait for the slower
  // render.
  if (found.length === 0) {
    return (
      <p role="status" className="py-8 text-center text-body-2 text-ink-3">
        {t('serviceSelection.noServicesFound')}
      </p>
    )
  }
  return (
    <ul className="-mx-card">
      {shown.map((service) => {
        const isSelected = selectedServiceIds.includes(service.id)
        // Only a plain false marks a row as refused; while eligibility is null the rows look
        // normal.
        const isRefused = !isSelected && getServiceEligibility(service.id)?.selectable === false
        return (
          <ServiceRow
            key={service.id}
            service={service}
            isSelected={isSelected}
            isRefused={isRefused}
            onToggle={toggle}
          />
        )
      })}
    </ul>
  )
}

interface ServiceRowProps {
  /**
   * Compared by reference in the memo, so it relies on the catalogue keeping its objects between
   * renders.
   */
  service: CatalogService
  isSelected: boolean
  /** Still takes a press, which tells why. */
  isRefused: boolean
  onToggle: (service: CatalogService) => void
}

/** Drawn again only when its own state changes: a press must not wait for two hundred others. */
const ServiceRow = memo(function ServiceRow({ service, isSelected, isRefused, onToggle }: ServiceRowProps) {
  // The browser skips layout and paint of rows outside the view. The 65px stand in for the height
  // of a row not yet drawn, which keeps the scroll length steady.
  return (
    <li className="group/service [contain-intrinsic-block-size:auto_65px] [content-visibility:auto]">
      <div className="mx-card h-px bg-hairline group-first/service:hidden" />
      <ActionListItem
        title={service.name}
        subtitle={describeService(service)}
        pressed={isSelected}
        trailingIcon={isSelected && <Check aria-hidden className="text-accent" />}
        className={joinClassNames(isRefused && 'opacity-50')}
        titleClassName={joinClassNames(isRefused && 'line-through')}
        onClick={() => onToggle(service)}
      />
    </li>
  )
})
