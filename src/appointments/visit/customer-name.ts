import { i18n } from '@/texts'

/** A visit's customer as the lists call them. */
export const getCustomerLabel = (name: string | null | undefined): string =>
  name?.trim() || i18n.t('appointments:pendingCard.unknownCustomer')
