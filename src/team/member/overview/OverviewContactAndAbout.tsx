/*
 * Shows a member's contact details and the texts written about her. Contact is read-only, with a
 * link to call. The texts can be edited by viewers with the right to update: a pencil hands the
 * field to a drawer that both rows share. Private notes appear only for those who may read them.
 */
import { Pencil, Phone } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { getPhoneLink } from '@/shared/device/phone-link'
import { toPersianDigits } from '@/shared/digits'
import { previewNote } from '@/shared/preview-note'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { MissingValue, ProfileRow, RowDivider } from '@/shell/account/ProfileRow'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useAwaitedPersonnel, usePersonnelDetail } from '../PersonnelDetailContext'
import { type ProfileField, ProfileFieldEditorDrawer } from './ProfileFieldEditorDrawer'

export function OverviewContact() {
  const { t } = useTranslation('personnel')
  const { member, createdAt } = usePersonnelDetail().personnel
  // Trimming turns a phone or email of mere spaces into an empty string, which is falsy, so it
  // shows as missing and the phone gets no call button.
  const [phone, email] = [member?.phone?.trim(), member?.email?.trim()]
  // Placeholders are ordinary text of the page, so isLtr is set only where a real phone or email
  // is shown.
  const notSet = <MissingValue>{t('detail.overview.notSet')}</MissingValue>
  return (
    <LabeledGroup label={t('detail.contactInfo')}>
      <Section flush>
        <ProfileRow
          label={t('detail.phone')}
          value={phone ? toPersianDigits(phone) : notSet}
          isLtr={Boolean(phone)}
          end={
            phone && (
              <Button size="sm" asChild>
                <a href={getPhoneLink(phone)}>
                  <Phone aria-hidden />
                  {t('detail.call')}
                </a>
              </Button>
            )
          }
        />
        <RowDivider />
        <ProfileRow
          label={t('detail.email')}
          value={email || <MissingValue>{t('detail.noEmail')}</MissingValue>}
          isLtr={Boolean(email)}
        />
        <RowDivider />
        <ProfileRow
          label={t('detail.joinDate')}
          value={createdAt ? formatPersianDate(createdAt, 'DD MMMM YYYY') : notSet}
        />
      </Section>
    </LabeledGroup>
  )
}

export function OverviewAbout() {
  const { t } = useTranslation('personnel')
  const { canUpdatePersonnel, canReadNotes } = usePersonnelDetail()
  const personnel = useAwaitedPersonnel()
  // Holds which field the drawer is for. The drawer is keyed by edited.opening, so a new value
  // there mounts it afresh and nothing typed in an earlier one is carried over.
  const edited = useSheetSubject<ProfileField>()

  // The field name serves three times: as the translation key, as the key into the record and as
  // the subject of the drawer.
  function fieldRow(field: ProfileField) {
    const label = t(`detail.${field}`)
    const editLabel = `${t('detail.moreMenu.editShort')} ${label}`
    const editButton = (
      <Button
        icon
        variant="ghost"
        size="sm"
        className="-me-2"
        aria-label={editLabel}
        title={editLabel}
        onClick={() => edited.show(field)}
      >
        <Pencil aria-hidden />
      </Button>
    )
    // A null field becomes an empty string before the preview, and an empty preview falls through
    // to the placeholder.
    const text = previewNote(personnel[field] ?? '') || <MissingValue>{t('detail.overview.notSet')}</MissingValue>
    // A viewer who can't read notes sees the description alone. Its name then moves up to the
    // group's heading, so the row drops its own label.
    return <ProfileRow label={canReadNotes ? label : null} value={text} end={canUpdatePersonnel && editButton} />
  }

  return (
    <LabeledGroup label={t(canReadNotes ? 'detail.aboutTitle' : 'detail.description')}>
      <Section flush>
        {fieldRow('description')}
        {/* Written for managers alone. */}
        {canReadNotes && (
          <>
            <RowDivider />
            {fieldRow('notes')}
          </>
        )}
      </Section>
      {edited.subject && (
        <ProfileFieldEditorDrawer
          key={edited.opening}
          field={edited.subject}
          open={edited.isOpen}
          onOpenChange={edited.setIsOpen}
        />
      )}
    </LabeledGroup>
  )
}
