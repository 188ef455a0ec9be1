/*
 * Builds the audience choices of a campaign and shows them in a searchable drawer bound to the
 * form's `audience` field. The editor calls listAudienceOptions with the saved segments and passes
 * the result to the picker and to the submit sheet, so both use the same labels. The audience
 * status comes from outside and adds an issue or a recipient count to the current choice.
 */
import { useController } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import type { CustomerSavedSegment } from '@/shared/lib/api/openapi/records/customers'
import { i18n } from '@/texts'
import { Field } from '@/ui/fields/Field'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import type { SelectOption } from '@/ui/fields/select/select-options'
import { AUDIENCE_PRESETS, type AudienceStatus } from '../record/campaign-audience'
import { type CampaignForm, COPIED_AUDIENCE, presetAudience, segmentAudience } from './campaign-form'

/** Whom a message can go to. */
export function listAudienceOptions(segments: readonly CustomerSavedSegment[]): SelectOption[] {
  // Presets and segments share one string field, so presetAudience and segmentAudience build the
  // values; a bare segment id wouldn't follow that form. The description also serves as a keyword,
  // which lets a search find a segment by it.
  return [
    ...AUDIENCE_PRESETS.map((preset) => ({
      value: presetAudience(preset),
      label: i18n.t(`smsCampaigns:audience.${preset}.label`),
      description: i18n.t(`smsCampaigns:audience.${preset}.subtitle`),
      group: 'presets',
    })),
    ...segments.map(({ id, name, description }) => ({
      value: segmentAudience(id),
      label: name ?? i18n.t('smsCampaigns:form.savedList'),
      description,
      keywords: description ? [description] : [],
      group: 'segments',
    })),
  ]
}

interface CampaignAudiencePickerProps {
  form: CampaignForm
  options: SelectOption[]
  /**
   * Concerns the audience chosen now: `issue` is shown as an error, and a `count` of null means
   * that no number is known.
   */
  status: AudienceStatus
  disabled: boolean
  onChosen: () => void
}

export function CampaignAudiencePicker({ form, options, status, disabled, onChosen }: CampaignAudiencePickerProps) {
  const { t } = useTranslation(['smsCampaigns', 'common'])
  const { field, fieldState } = useController({ control: form.control, name: 'audience' })
  // An issue with the audience goes before the form's own message. Either one takes the place of
  // the description in the caption.
  const error = status.issue ? t(status.issue) : fieldState.error?.message
  // Stands for an audience that can be kept but not chosen, hence disabled. It joins the list only
  // while the field holds it, so after another choice there is no way back to it in the drawer.
  const copied: SelectOption = {
    value: COPIED_AUDIENCE,
    label: t('form.savedList'),
    description: t('form.audienceHint'),
    disabled: true,
    group: 'presets',
  }
  // Only the chosen option gets the number, as the count says nothing about the others. The check
  // is against null, so a count of 0 is shown too.
  const withCount = (option: SelectOption) =>
    option.value === field.value && status.count !== null
      ? { ...option, label: t('form.audienceWithCount', { name: option.label, count: formatNumber(status.count) }) }
      : option
  return (
    <Field
      required
      error={Boolean(error)}
      caption={error ?? options.find(({ value }) => value === field.value)?.description}
    >
      <SelectDrawer
        searchable
        internalSearch
        ref={field.ref}
        value={field.value}
        onChange={(value) => {
          // The form gets the new value first; onChosen then runs with the field already changed.
          field.onChange(value)
          onChosen()
        }}
        options={(field.value === COPIED_AUDIENCE ? [copied, ...options] : options).map(withCount)}
        groups={[
          { id: 'presets', label: t('form.presetListTitle') },
          { id: 'segments', label: t('form.savedListTitle') },
        ]}
        aria-label={t('form.audience')}
        title={t('form.audience')}
        description={t('form.audienceHint')}
        placeholder={t('form.audienceHint')}
        searchPlaceholder={t('common:search')}
        noResultsText={t('form.audienceEmpty')}
        disabled={disabled}
      />
    </Field>
  )
}
