/*
 * Gives a name fit to show: trimmed, or a translated text when it is null or blank.
 */
import { i18n } from '@/texts'

export const showCustomerName = (name: string | null | undefined): string =>
  name?.trim() || i18n.t('feedback:list.unnamedCustomer')
