/*
 * Shows the panel for a salon without customers and offers the ways to add the first: the create
 * form, an import from contacts and a replay of the tour. The caller supplies the texts, and the
 * three buttons depend on the right to create customers. Both the hub and the full directory use
 * it.
 */
import { Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { ImportFromContactsButton } from '@/shell/contacts/ImportFromContactsButton'
import type { TourAnchor } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { Button } from '@/ui/Button'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { CUSTOMER_PATHS } from '../customer-paths'

interface EmptyDirectoryProps {
  title: string
  description: string
  /**
   * The hub gives its own wording; the directory leaves this out, and the import button then gets
   * no children.
   */
  contactsLabel?: string
  /** Lets the tour point at the button that adds a customer, on a page that has no other such button. */
  addAnchor?: TourAnchor
}

/** The ways to a salon's first customer. */
export function EmptyDirectory({ contactsLabel, addAnchor, ...texts }: EmptyDirectoryProps) {
  const { t } = useTranslation('customers')
  // Used for a picked contact, which travels to the create page in the navigation state. Its name
  // and number therefore don't appear in the address.
  const navigate = useNavigate()
  const businessId = useBusinessId()
  // Without this right the panel keeps its title and description but has no buttons.
  const canCreate = useHasPermission(PERMISSIONS.CUSTOMER_CREATE)
  // The replay button is visible for the status `dismissed` alone.
  const { status } = useTourRecord(businessId, 'add-customer')
  return (
    <EmptyStatePanel {...texts}>
      {canCreate && (
        <div className="flex flex-wrap items-center justify-center gap-2">
          <Button asChild className="px-4" data-tour={addAnchor}>
            <Link to={CUSTOMER_PATHS.create}>
              <Plus aria-hidden />
              {t('addCustomer')}
            </Link>
          </Button>
          <ImportFromContactsButton
            className="px-4"
            onContactSelect={(importedContact) => navigate(CUSTOMER_PATHS.create, { state: { importedContact } })}
          >
            {contactsLabel}
          </ImportFromContactsButton>
          <TourReplayButton
            businessId={businessId}
            tourId="add-customer"
            stepId="empty"
            visible={status === 'dismissed'}
          />
        </div>
      )}
    </EmptyStatePanel>
  )
}
