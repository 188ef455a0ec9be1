/*
 * Offers a button that fills in contacts from the device's own picker. A press either opens the
 * help, where the picker is not supported, or asks the device, reduces the answer to usable
 * contacts and hands them to one of two callbacks. Failures end in a toast and leave the callbacks
 * uncalled.
 */
import { BookUser } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button, type ButtonProps } from '@/ui/Button'
import { toast } from '@/ui/toasts/toast'
import { ContactPickerHelp } from './ContactPickerHelp'
import { type DeviceContact, isContactPickerSupported, type PickedContact, readPickedContacts } from './contact-picker'

/**
 * Of the button's own props only these four are open to the caller. Its type stays "button", so a
 * press inside a form doesn't submit it.
 */
interface ImportFromContactsButtonProps extends Pick<ButtonProps, 'disabled' | 'size' | 'variant' | 'className'> {
  onContactSelect?: (contact: PickedContact) => void
  /** Takes the place of `onContactSelect` where `multiple` contacts can be picked. */
  onContactsSelect?: (contacts: PickedContact[]) => void
  multiple?: boolean
  children?: ReactNode
}

/** Asks the device for contacts, or tells how to switch that on. */
export function ImportFromContactsButton({
  onContactSelect,
  onContactsSelect,
  multiple = false,
  disabled = false,
  variant = 'outline',
  children,
  ...looks
}: ImportFromContactsButtonProps) {
  const { t } = useTranslation('customers')
  const [isHelpOpen, setIsHelpOpen] = useState(false)
  // Disables the button while the device's picker is open, so a second request can't be started by
  // another press.
  const [isPicking, setIsPicking] = useState(false)

  // Never rejects for a failed selection: the error is told here and an empty list returned, so
  // the caller needs no catch of its own.
  const askDevice = async (contacts: NonNullable<Navigator['contacts']>): Promise<DeviceContact[]> => {
    setIsPicking(true)
    try {
      return await contacts.select(['name', 'tel'], { multiple })
    } catch (error) {
      // This name means that the browser or the user refused access, which gets its own text;
      // other errors are also logged.
      if (error instanceof DOMException && error.name === 'NotAllowedError') {
        toast.error(t('create.importFromContacts.permissionDenied'))
      } else {
        console.error('Contact picker error:', error)
        toast.error(t('create.importFromContacts.error'))
      }
      return []
    } finally {
      // Runs after the returns above too, so the button comes back after success and failure
      // alike.
      setIsPicking(false)
    }
  }

  const pick = async () => {
    // Testing navigator.contacts itself also assures the compiler that it is defined when passed
    // to askDevice.
    if (!navigator.contacts || !isContactPickerSupported()) return setIsHelpOpen(true)
    // A list is handed over only if the caller takes one. With multiple set but no
    // onContactsSelect, the first contact alone goes to onContactSelect.
    const takesMany = multiple && onContactsSelect !== undefined
    const found = await askDevice(navigator.contacts)
    const defaultName = t('create.importFromContacts.defaultName')
    const picked = readPickedContacts(found, { multiple: takesMany, defaultName })
    if (picked === 'noPhone') return toast.error(t('create.importFromContacts.noPhone'))
    // An empty result ends quietly, without a message or a callback.
    if (!picked[0]) return
    if (takesMany) onContactsSelect(picked)
    else onContactSelect?.(picked[0])
  }

  return (
    <>
      <Button type="button" variant={variant} disabled={disabled || isPicking} onClick={pick} {...looks}>
        {children || (
          <>
            <BookUser aria-hidden />
            {t('create.importFromContacts.button')}
          </>
        )}
      </Button>
      <ContactPickerHelp open={isHelpOpen} onOpenChange={setIsHelpOpen} />
    </>
  )
}
