/*
 * Offers a button that opens the device's contact picker and hands one contact to the form around
 * it. A contact reaches `onPick` only with a valid mobile number; other outcomes end in a toast,
 * or in silence when nothing was picked.
 */
import { BookUser } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { isValidMobileNumber } from '@/shared/phone'
import { isContactPickerSupported, type PickedContact, readPickedContacts } from '@/shell/contacts/contact-picker'
import { Button } from '@/ui/Button'
import { toast } from '@/ui/toasts/toast'

interface InviteContactButtonProps {
  disabled: boolean
  /** The name is empty where the contact has none. */
  onPick: (contact: PickedContact) => void
}

/** Only on phones that share their contacts. */
export function InviteContactButton({ disabled, onPick }: InviteContactButtonProps) {
  const { t } = useTranslation('personnel')
  // Stays below the hook, so that the hook runs on each render whatever the device supports.
  if (!isContactPickerSupported()) return null

  async function pick() {
    try {
      const found = (await navigator.contacts?.select(['name', 'tel'], { multiple: false })) ?? []
      // An empty selection is no failure, so it ends without a toast.
      if (found.length === 0) return
      const picked = readPickedContacts(found, { multiple: false, defaultName: '' })
      // "No phone" and an empty list both become `undefined`, and share one message with a number
      // that is not a valid mobile.
      const contact = picked === 'noPhone' ? undefined : picked[0]
      if (contact && isValidMobileNumber(contact.phone)) onPick(contact)
      else toast.error(t('inviteWizard.contacts.noPhone'))
    } catch (error) {
      // A refused permission is told apart by the exception's name, since the user can act on
      // that; anything else thrown in the `try`, `onPick` included, gets the general message.
      const isRefused = error instanceof DOMException && error.name === 'NotAllowedError'
      toast.error(t(isRefused ? 'inviteWizard.contacts.permissionDenied' : 'inviteWizard.contacts.error'))
    }
  }

  const label = t('inviteWizard.actions.selectFromContacts')
  return (
    <Button
      icon
      type="button"
      variant="outline"
      size="sm"
      aria-label={label}
      title={label}
      disabled={disabled}
      onClick={pick}
    >
      <BookUser aria-hidden />
    </Button>
  )
}
