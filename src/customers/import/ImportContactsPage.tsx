/*
 * Lets the user pick contacts on the phone, turns them into numbered rows and hands these to the
 * shared import screen. The selection is kept in the flow, not here: picking and removing both
 * pass a whole new selection to `flow.choose`, and the list is drawn from what the flow then
 * holds. Where the device has no contact picker, a link to the Excel import takes the button's
 * place.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { toPersianDigits } from '@/shared/digits'
import { isContactPickerSupported, type PickedContact } from '@/shell/contacts/contact-picker'
import { ImportFromContactsButton } from '@/shell/contacts/ImportFromContactsButton'
import { Button } from '@/ui/Button'
import { FormSection } from '@/ui/fields/FormSection'
import { toast } from '@/ui/toasts/toast'
import { CUSTOMER_PATHS } from '../customer-paths'
import { CustomerImportScreen } from './CustomerImportScreen'
import { ImportRowList } from './ImportRowList'
import type { NumberedContact } from './import-customers'
import { useCustomerImport } from './use-customer-import'

/**
 * The most that one pick may hold: 500 go through, 501 are refused.
 */
const MAX_CONTACTS = 500

/** Brings in customers from the phone's own contacts. */
export function ImportContactsPage() {
  const { t } = useTranslation('customers')
  const flow = useCustomerImport()
  // A selection can be of another kind, without contacts; it then counts as none here.
  const contacts = flow.selection && 'contacts' in flow.selection ? flow.selection.contacts : null

  const choose = (picked: PickedContact[]) => {
    // Too large a pick is refused as a whole, not cut short, and an earlier selection stays as it
    // was.
    if (picked.length > MAX_CONTACTS) {
      return void toast.error(t('create.bulk.contactLimit', { total: toPersianDigits(MAX_CONTACTS) }))
    }
    // Rows count from 1 in the order picked.
    flow.choose({ contacts: picked.map((contact, index) => ({ ...contact, row: index + 1 })) })
  }
  const remove = (unwanted: NumberedContact) => {
    // Compared by identity, so of two contacts with the same name and number only the one pressed
    // goes. The rest keep their numbers: without row 2 of three, rows 1 and 3 remain.
    const others = (contacts ?? []).filter((contact) => contact !== unwanted)
    // Removing the last contact clears the selection instead of leaving an empty list, so the page
    // returns to its first state.
    flow.choose(others.length > 0 ? { contacts: others } : null)
  }

  // Picking again is locked while the flow is busy, so the selection isn't swapped from here
  // during that work.
  const source = isContactPickerSupported() ? (
    <FormSection title={t('create.bulk.contacts.sourceTitle')} subtitle={t('create.bulk.contacts.guide')}>
      <ImportFromContactsButton
        multiple
        variant={contacts ? 'outline' : 'default'}
        disabled={flow.isBusy}
        onContactsSelect={choose}
      >
        {t(contacts ? 'create.bulk.replaceContacts' : 'create.bulk.selectContacts')}
      </ImportFromContactsButton>
    </FormSection>
  ) : (
    <FormSection title={t('create.bulk.contacts.sourceTitle')} subtitle={t('create.bulk.contacts.unavailable')}>
      <Button asChild>
        <Link to={CUSTOMER_PATHS.importExcel} replace>
          {t('create.bulk.contacts.useExcel')}
        </Link>
      </Button>
    </FormSection>
  )
  // Null until something is chosen, so no empty list shows.
  const rows = contacts && (
    <ImportRowList
      title={t('create.bulk.contactsTitle')}
      subtitle={t('create.bulk.contactCount', { total: toPersianDigits(contacts.length) })}
      rows={contacts}
      renderAction={(contact) => (
        <Button
          variant="secondary"
          size="xs"
          aria-label={t('create.bulk.removeContact', { name: contact.name, phone: toPersianDigits(contact.phone) })}
          disabled={flow.isBusy}
          onClick={() => remove(contact)}
        >
          {t('create.bulk.remove')}
        </Button>
      )}
    />
  )
  return <CustomerImportScreen flow={flow} source={source} rows={rows} />
}
