/*
 * Shows the sheet in which a customer is searched for and chosen, or added when there is none yet.
 * The search text is debounced into a list query, whose rows hand a DraftCustomer to the caller.
 * The form for a new customer is a second sheet whose code is loaded only when asked for. Both
 * ways end in the same select step, which passes the customer on and closes the picker.
 */
import { Check, Plus } from 'lucide-react'
import { useDeferredValue, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useCustomersListQuery } from '@/session/salon/customers-list.query'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { Loaded } from '@/shell/page/Loaded'
import { useLateModule } from '@/shell/page/late-module'
import { Avatar } from '@/ui/Avatar'
import { Button } from '@/ui/Button'
import { SearchInput } from '@/ui/fields/SearchInput'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { ListSkeleton } from '@/ui/Placeholders'
import { afterPress } from '@/ui/press/after-press'
import { Spinner } from '@/ui/Spinner'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useDebounce } from '@/ui/use-debounce'
import type { DraftCustomer } from '../appointment-draft.store'
import { PICKER_CUSTOMERS } from '../booking-data'

/**
 * The dynamic import keeps the form's code out of the picker's own chunk.
 */
const loadQuickCustomer = () => import('./QuickCustomerDrawer')

interface CustomerPickerProps {
  businessId: string
  /**
   * Puts the check mark on the matching row; undefined while nobody is chosen.
   */
  selectedCustomerId: string | undefined
  onSelect: (customer: DraftCustomer) => void
}

interface CustomerPickerDrawerProps extends CustomerPickerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function CustomerPickerDrawer({ open, onOpenChange, onSelect, ...picker }: CustomerPickerDrawerProps) {
  const { t } = useTranslation('appointments')
  // Two things are read from this: subject decides whether the form is mounted, isOpen whether it
  // is open or, before its code is there, wanted.
  const adding = useSheetSubject<'customer'>()
  // Also runs when the form's code can't be loaded: the wish is withdrawn, so the button stops
  // spinning and can be pressed again.
  const stopAdding = () => adding.setIsOpen(false)
  const late = useLateModule(loadQuickCustomer, { isWanted: adding.isOpen, onFailure: stopAdding })
  // Takes the place of the caller's onSelect for the rows and for the new customer alike, so
  // either choice closes the whole picker and not just the form on top of it.
  const select = (customer: DraftCustomer) => {
    onSelect(customer)
    onOpenChange(false)
  }
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      title={t('create.customer.pickerTitle')}
      description={t('create.customer.pickerDescription')}
      className="h-[85dvh]"
    >
      <CustomerPicker
        {...picker}
        onSelect={select}
        onAdd={() => adding.show('customer')}
        isAddingSoon={adding.isOpen && !late}
      />
      {late && adding.subject && (
        <late.QuickCustomerDrawer
          open={adding.isOpen}
          onOpenChange={adding.setIsOpen}
          businessId={picker.businessId}
          onAdded={select}
        />
      )}
    </ResponsiveDrawer>
  )
}

interface CustomerPickerBodyProps extends CustomerPickerProps {
  onAdd: () => void
  /** The form for it is on its way. */
  isAddingSoon: boolean
}

function CustomerPicker({ businessId, selectedCustomerId, onSelect, onAdd, isAddingSoon }: CustomerPickerBodyProps) {
  const { t } = useTranslation('appointments')
  const [typed, setTyped] = useState('')
  // Trimmed before the wait, so a blank typed at the end starts no new search.
  const search = useDebounce(typed.trim())
  const query = useCustomersListQuery(businessId, { ...PICKER_CUSTOMERS, search })
  // The rows can lag behind for two reasons: the debounce hasn't passed the text on yet, or the
  // query still shows the previous result in place of the new one. With "ab" typed and "a" still
  // in search, the rows belong to "a" and are dimmed.
  const isOutdated = query.isPlaceholderData || search !== typed.trim()
  return (
    <div className="flex flex-col gap-3">
      <div className="sticky top-0 z-30 -mb-3 bg-surface pb-3">
        <SearchInput autoFocus label={t('create.customer.searchPlaceholder')} value={typed} onChange={setTyped} />
      </div>
      <Button type="button" variant="outline" aria-busy={isAddingSoon} onClick={onAdd}>
        {isAddingSoon ? <Spinner /> : <Plus aria-hidden />}
        {t('create.customer.createNew')}
      </Button>
      <Loaded query={query} size="compact" placeholder={<ListSkeleton leading="avatar" className="px-0" />}>
        {({ data }) => (
          <CustomerRows customers={data} isOutdated={isOutdated} selectedId={selectedCustomerId} onSelect={onSelect} />
        )}
      </Loaded>
    </div>
  )
}

/**
 * Counts only for the first render of the rows: of 20 customers 8 are drawn at once and all 20 in
 * the deferred render after it. Later lists aren't cut; they are merely deferred.
 */
const FIRST_ROWS = 8

interface CustomerRowsProps {
  customers: readonly Customer[]
  /** Another search is on its way. */
  isOutdated: boolean
  selectedId: string | undefined
  onSelect: (customer: DraftCustomer) => void
}

/**
 * Draws the result of one search. The empty message goes by customers, the list by the deferred
 * shown, which may be one render behind.
 */
function CustomerRows({ customers, isOutdated, selectedId, onSelect }: CustomerRowsProps) {
  const { t } = useTranslation('appointments')
  // The sheet opens with what fits the screen; the rest follows when the phone has a moment.
  const shown = useDeferredValue(customers, customers.slice(0, FIRST_ROWS))
  const rowsRef = useSteadyRows<HTMLUListElement>(shown)
  // Shared by the list and the empty message, so that an outdated "nobody found" is dimmed just
  // like outdated rows.
  const looks = joinClassNames('transition-opacity duration-120', isOutdated && 'opacity-60')
  // Has to stay below the hooks, which must run in the same order on every render, whether or not
  // the list is empty.
  if (customers.length === 0) {
    return (
      <p role="status" className={joinClassNames('py-8 text-center text-body-2 text-ink-3', looks)}>
        {t('create.customer.empty')}
      </p>
    )
  }
  return (
    <ActionList
      items={shown}
      rowsRef={rowsRef}
      getKey={({ id }) => id}
      showDividers
      containerClassName={joinClassNames('-mx-card w-auto', looks)}
      renderItem={({ id, name, phone, gender }) => {
        // The substitute for a blank name is also what goes into the draft, so a customer chosen
        // here arrives there with a name to show. A missing phone goes in as an empty string, as
        // DraftCustomer requires text.
        const shownName = name.trim() || t('create.customer.unnamed')
        return (
          <ActionListItem
            title={shownName}
            subtitle={phone && toPersianDigits(phone)}
            leadingVisual="media"
            leadingIcon={<Avatar seed={id} gender={gender} fallback={shownName.charAt(0)} />}
            trailingIcon={id === selectedId && <Check aria-hidden className="text-accent" />}
            onClick={() => afterPress(() => onSelect({ id, name: shownName, phone: phone ?? '', gender }))}
          />
        )
      }}
    />
  )
}
