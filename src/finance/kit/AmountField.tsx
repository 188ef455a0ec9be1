import { useTranslation } from 'react-i18next'
import { DigitsField, type DigitsFieldProps } from './DigitsField'

/** An amount of money as a text of digits, grouped while it is typed. */
export function AmountField(props: Omit<DigitsFieldProps, 'currency'>) {
  const { t } = useTranslation('finance')
  return <DigitsField placeholder={t('desk.amountExample')} {...props} currency />
}
