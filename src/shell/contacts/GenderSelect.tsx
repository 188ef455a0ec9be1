/*
 * Lets the user choose between the male and female values of Gender in a drawer without search;
 * the caller holds the chosen value.
 */
import type { Ref } from 'react'
import { useTranslation } from 'react-i18next'
import { Gender } from '@/shared/lib/api/openapi/enumerations'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'

interface GenderSelectProps {
  value: string
  onChange: (gender: string) => void
  disabled?: boolean
  onBlur?: () => void
  ref?: Ref<HTMLButtonElement>
  id?: string
  'aria-label'?: string
}

export function GenderSelect(props: GenderSelectProps) {
  const { t } = useTranslation('customers')
  // The caller's props, ref included, are spread first, so the title, the options and the missing
  // search set here prevail.
  return (
    <SelectDrawer
      {...props}
      title={t('create.fields.gender')}
      searchable={false}
      options={[
        { value: Gender.Male, label: t('create.gender.male') },
        { value: Gender.Female, label: t('create.gender.female') },
      ]}
    />
  )
}
