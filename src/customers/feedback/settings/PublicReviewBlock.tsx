/*
 * Edits the public review addresses, the switch that enables them and the choice of the primary
 * one. The values, problems and write all live in the `form` passed in; the components here only
 * draw them and call its setters. Problems are told in three places: the first in the section's
 * summary, those of a row beneath its field, and the remainder above the save button. Saving is
 * explicit, so LeaveSheet guards unsaved edits.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { FormGrid, FormSection } from '@/ui/fields/FormSection'
import { Input } from '@/ui/fields/Input'
import { Switch } from '@/ui/fields/Switch'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { Section } from '@/ui/Section'
import { Separator } from '@/ui/Separator'
import { LeaveSheet } from '@/ui/sheets/LeaveSheet'
import { describeReviewPlatform, findPrimary, listFilled, type StoredReviews } from './public-reviews'
import type { PublicReviewForm } from './use-public-review-form'

interface AddressesProps {
  form: PublicReviewForm
  settings: StoredReviews
}

/** Where happy customers are led. Saved by its button, so leaving asks first. */
export function PublicReviewBlock({ form, settings, isSaving }: AddressesProps & { isSaving: boolean }) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  const { values, platforms, problems } = form
  const [firstProblem] = problems
  // Catches what no field can show: a problem with no row, or one whose row lies past the listed
  // platforms. With four platforms, rows 0 to 3 belong to fields and row 4 lands here. Without
  // this, such a problem could show only in the summary.
  const blockProblem = problems.find(({ row }) => row === null || row >= platforms.length)
  // The section starts open when reviews are enabled or an address is filled in. On the button,
  // `!form.isChanged` keeps the form's own pending write from showing as loading once somebody has
  // typed further, because those edits still need a save. LeaveSheet gets the same correction: a
  // running write covers the edits only while nothing has changed since.
  return (
    <Section flush>
      <FormSection
        collapsible
        defaultOpen={values.publicReviewEnabled || listFilled(platforms, values).length > 0}
        title={t('groups.publicReview')}
        subtitle={t('groups.publicReviewSubtitle')}
        summary={
          firstProblem ? (
            <span className="text-danger">{t(`validation.${firstProblem.kind}`)}</span>
          ) : (
            t('groups.publicReviewSummary')
          )
        }
      >
        <IconInfoRow
          title={t('fields.publicReviewEnabled')}
          description={t('fields.publicReviewEnabledHint')}
          action={
            <Switch
              aria-label={t('fields.publicReviewEnabled')}
              checked={values.publicReviewEnabled}
              onCheckedChange={form.setEnabled}
            />
          }
        />
        <Separator />
        <h3 className="font-semibold text-body-2 text-ink">{t('groups.publicReviewLinksTitle')}</h3>
        <Addresses form={form} settings={settings} />
        <PrimaryChoice form={form} settings={settings} />
        {blockProblem && (
          <p role="alert" className="text-caption text-danger">
            {t(`validation.${blockProblem.kind}`)}
          </p>
        )}
        <Button
          type="button"
          disabled={!form.isChanged}
          loading={isSaving || (form.write.isPending && !form.isChanged)}
          onClick={form.save}
        >
          {t('savePublicReview')}
        </Button>
      </FormSection>
      <LeaveSheet
        when={form.isUnsaved}
        // What was typed since the save set out is not on its way with it.
        write={{ ...form.write, isRunning: form.write.isRunning && !form.isChanged }}
        title={t('discardTitle')}
        description={t('discardDescription')}
        leaveLabel={t('discardCta')}
        asksBeforeUnload
      />
    </Section>
  )
}

/** A Persian line in a field for Latin ones, and the address in it from left to right again. */
const toExampleLine = (example: string) => `\u2067${example.replace(/https:.*/, '\u2066$&\u2069')}\u2069`

function Addresses({ form, settings }: AddressesProps) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  return (
    <FormGrid recipe="form-1-2">
      {form.platforms.map((platform, index) => {
        // The placeholder gets invisible direction marks because the input is set to `ltr`: the
        // whole line is isolated as right-to-left, and the part from "https:" to its end as
        // left-to-right within it. They go only into the placeholder, never into the value.
        const { label, hint, placeholder } = describeReviewPlatform(platform, settings)
        // Rows are matched by position, so `form.platforms`, the `row` of a problem and the index
        // given to `setAddress` must share one order.
        const problem = form.problems.find(({ row }) => row === index)
        return (
          <Field
            key={platform}
            label={label}
            error={Boolean(problem)}
            caption={problem ? t(`validation.${problem.kind}`) : hint}
          >
            <Input
              dir="ltr"
              inputMode="url"
              autoComplete="off"
              autoCapitalize="none"
              spellCheck={false}
              placeholder={toExampleLine(placeholder)}
              value={form.values[platform]}
              onChange={({ target }) => form.setAddress(index, target.value)}
            />
          </Field>
        )
      })}
    </FormGrid>
  )
}

function PrimaryChoice({ form, settings }: AddressesProps) {
  const { t } = useTranslation('feedback', { keyPrefix: 'settings' })
  const filled = listFilled(form.platforms, form.values)
  // A primary is a choice between addresses, so the field appears only from the second filled one
  // on.
  if (filled.length < 2) return null
  return (
    <Field label={t('fields.publicReviewPrimary')} caption={t('fields.publicReviewPrimaryHint')}>
      <SelectDrawer
        title={t('fields.publicReviewPrimary')}
        searchable={false}
        options={filled.map((platform) => ({
          value: platform,
          label: describeReviewPlatform(platform, settings).label,
        }))}
        value={findPrimary(form.platforms, form.values)}
        onChange={form.setPrimary}
      />
    </Field>
  )
}
