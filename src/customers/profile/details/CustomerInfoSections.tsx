/*
 * Lists a customer's contact and personal details in two groups, with edit buttons for members who
 * may change them. Values are read from the customer with pending edits laid over, so a change
 * shows in its row while it is still on the way. Pressing a pencil makes that field the subject of
 * one shared edit drawer. The drawer gets the stored customer instead, because it lays the pending
 * edits over by itself.
 */
import { Mail, Pencil, Phone } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { callCustomer } from '@/shared/device/phone-link'
import { toPersianDigits } from '@/shared/digits'
import { Gender } from '@/shared/lib/api/openapi/enumerations'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { previewNote } from '@/shared/preview-note'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { MissingValue, ProfileRow, RowDivider } from '@/shell/account/ProfileRow'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { CustomerFieldEditDrawer } from './CustomerFieldEditDrawer'
import {
  type CustomerEditableField,
  getCustomerFieldLabel,
  getCustomerFieldValue,
  getMailLink,
} from './customer-fields'
import { useAwaitedCustomer } from './use-awaited-customer'

/**
 * An empty text passes through unformatted, so that orNotSet can still recognise a missing date.
 */
const formatDay = (instant: string) => instant && formatPersianDate(instant, 'DD MMMM YYYY')

interface CustomerInfoSectionsProps {
  customer: Customer
  canEdit: boolean
}

export function CustomerInfoSections({ customer: stored, canEdit }: CustomerInfoSectionsProps) {
  const { t } = useTranslation('customers')
  // Remembers which field is edited and whether the sheet is open. The drawer is keyed by
  // edited.opening, so a new value there mounts it afresh, with a form that carries nothing over
  // from the field before.
  const edited = useSheetSubject<CustomerEditableField>()
  const customer = useAwaitedCustomer(stored)
  const readField = (field: CustomerEditableField) => getCustomerFieldValue(customer, field)
  // Relies on missing values arriving as empty texts; every row's value goes through here.
  const orNotSet = (text: string) => text || <MissingValue>{t('detail.overview.notSet')}</MissingValue>
  // Yields false for a member who may not edit, which React renders as nothing.
  const editButton = (field: CustomerEditableField) =>
    canEdit && <CustomerEditButton field={field} onClick={() => edited.show(field)} />
  // The text is passed in, not read here, because most rows show a formatted version: a date in
  // words or a shortened note, where the drawer needs the full value.
  const fieldRow = (field: CustomerEditableField, text: string) => (
    <ProfileRow label={getCustomerFieldLabel(field)} value={orNotSet(text)} end={editButton(field)} />
  )
  // Both are trimmed, the email by readField and the phone here, as it isn't an editable field. A
  // phone of blanks thus counts as none: the row says it is not set and has no call button.
  const [phone, email] = [customer.phone?.trim() ?? '', readField('email')]
  // A missing gender stays empty and reads as not set, instead of falling to the female text.
  const gender = customer.gender ? t(`create.gender.${customer.gender === Gender.Male ? 'male' : 'female'}`) : ''

  return (
    <div className="grid items-start gap-x-3 gap-y-7 lg:grid-cols-2">
      <LabeledGroup label={t('detail.contactInfo')}>
        <Section flush>
          <ProfileRow
            label={t('detail.phone')}
            value={orNotSet(toPersianDigits(phone))}
            isLtr={phone !== ''}
            end={
              phone && (
                <Button size="sm" onClick={() => callCustomer(phone)}>
                  <Phone aria-hidden />
                  {t('detail.actions.call')}
                </Button>
              )
            }
          />
          <RowDivider />
          <ProfileRow
            label={t('detail.email')}
            value={orNotSet(email)}
            isLtr={email !== ''}
            valueClassName="font-normal"
            end={
              <>
                {email && (
                  <Button size="sm" icon asChild>
                    <a href={getMailLink(email)} aria-label={t('detail.actions.email')}>
                      <Mail aria-hidden />
                    </a>
                  </Button>
                )}
                {editButton('email')}
              </>
            }
          />
          <RowDivider />
          <ProfileRow label={t('detail.joinDate')} value={orNotSet(formatDay(customer.createdAt))} />
        </Section>
      </LabeledGroup>
      <LabeledGroup label={t('detail.profileInfo')}>
        <Section flush>
          {fieldRow('name', readField('name'))}
          <RowDivider />
          {fieldRow('birthdate', formatDay(readField('birthdate')))}
          <RowDivider />
          {fieldRow('gender', gender)}
          <RowDivider />
          {fieldRow('notes', previewNote(readField('notes')))}
        </Section>
      </LabeledGroup>
      {edited.subject && (
        <CustomerFieldEditDrawer
          key={edited.opening}
          customer={stored}
          field={edited.subject}
          open={edited.isOpen}
          onOpenChange={edited.setIsOpen}
        />
      )}
    </div>
  )
}

/** Five of them stand on the page: the pencil alone keeps the values in front. */
function CustomerEditButton({ field, onClick }: { field: CustomerEditableField; onClick: () => void }) {
  const { t } = useTranslation('customers')
  // The button has no text of its own, so the label names the field too; otherwise assistive
  // technology would announce the same word for every pencil.
  const label = `${t('detail.actions.edit')} ${getCustomerFieldLabel(field)}`
  return (
    <Button variant="ghost" size="sm" icon aria-label={label} title={label} className="-me-2" onClick={onClick}>
      <Pencil aria-hidden />
    </Button>
  )
}
