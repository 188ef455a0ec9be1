/*
 * Renders the bodies of the archive sheet's steps: the wait, the consequences, the future visits,
 * the reason and the confirmation by name. The views hold no progress of their own. Where an
 * answer is needed, they read it from `flow` and hand each edit to `flow.change`, which merges it
 * into the shared progress. None of them sends the request or moves to another step, so whoever
 * renders them has to do both.
 */
import { CalendarX, Clock, TriangleAlert } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import { Checkbox } from '@/ui/fields/Checkbox'
import { Input } from '@/ui/fields/Input'
import { Textarea } from '@/ui/fields/Textarea'
import { InlineNotice } from '@/ui/InlineNotice'
import { Spinner } from '@/ui/Spinner'
import { ARCHIVE_REASONS } from './archive-steps'
import { BulletList } from './BulletList'
import type { ArchiveFlow } from './use-archive-flow'

/**
 * The browser stops the input at this length. Surrounding blanks count towards it, because
 * `getArchiveReasonText` trims only when the request is built.
 */
const MAX_REASON_LENGTH = 500

/**
 * Sits on a `label`, so a press anywhere on the card toggles the control inside. The highlight
 * follows the checked state of that inner control through `has-checked`; no class has to be
 * switched in code.
 */
const CHOICE_CARD =
  'flex min-h-12 cursor-pointer items-center gap-3 rounded-control border border-line px-card py-2.5 text-ink transition-colors duration-120 has-checked:border-accent has-checked:bg-accent-glow'

/**
 * Keys are relative to `archive` in the `business` texts: `t('loading')` reads
 * `business:archive.loading`.
 */
const useArchiveTexts = () => useTranslation('business', { keyPrefix: 'archive' }).t

export function Checking() {
  const t = useArchiveTexts()
  return (
    <p role="status" className="flex items-center justify-center gap-2 py-10 text-ink-3">
      <Spinner strokeWidth={1.75} className="size-5" />
      {t('loading')}
    </p>
  )
}

/**
 * `returnObjects` makes `t` hand back the list itself instead of a string, so the text under
 * `consequences` has to stay an array.
 */
export function Consequences() {
  const t = useArchiveTexts()
  return (
    <>
      <InlineNotice variant="danger" icon={<TriangleAlert />} message={t('consequencesIntro')} />
      <BulletList items={t('consequences', { returnObjects: true })} />
    </>
  )
}

/**
 * The number falls back to the visits named by the last refusal when the count could not be read:
 * no count and two blocking visits show 2. Ticking the box sets only `isAcknowledged`; `choice`
 * stays as it was.
 */
export function FutureVisits({ flow }: { flow: ArchiveFlow }) {
  const t = useArchiveTexts()
  return (
    <>
      <InlineNotice variant="warning" icon={<CalendarX />} message={t('appointmentsAutoCancelIntro')} />
      <p className="font-semibold text-ink">{t('appointmentsTitle', { count: formatNumber(flow.upcoming) })}</p>
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the box brings its own input */}
      <label className={CHOICE_CARD}>
        <Checkbox checked={flow.isAcknowledged} onCheckedChange={(isAcknowledged) => flow.change({ isAcknowledged })} />
        {t('appointmentsAutoCancelAck')}
      </label>
    </>
  )
}

/**
 * One generated id names the group for screen readers and ties the radios together, so two
 * instances on a page cannot uncheck each other. Before a choice `flow.reason` is null and no
 * radio is checked. The text field exists only for `other`, but its words live in `flow`:
 * switching to another reason and back brings them back.
 */
export function Reason({ flow }: { flow: ArchiveFlow }) {
  const t = useArchiveTexts()
  const labelId = useId()
  return (
    <div className="flex flex-col gap-2">
      <p id={labelId} className="font-semibold text-ink">
        {t('reasonLabel')}
      </p>
      <div role="radiogroup" aria-labelledby={labelId} className="flex flex-col gap-2">
        {ARCHIVE_REASONS.map((reason) => (
          <label key={reason} className={CHOICE_CARD}>
            <input
              type="radio"
              name={labelId}
              checked={reason === flow.reason}
              onChange={() => flow.change({ reason })}
              className="size-4 shrink-0 accent-accent focus-ring"
            />
            {t(`reasonOptions.${reason}`)}
          </label>
        ))}
      </div>
      {flow.reason === 'other' && (
        <Textarea
          autoFocus
          rows={4}
          maxLength={MAX_REASON_LENGTH}
          aria-label={t('reasonStepTitle')}
          placeholder={t('reasonOtherPlaceholder')}
          value={flow.otherReason}
          onChange={({ target }) => flow.change({ otherReason: target.value })}
        />
      )}
      <p className="text-caption text-ink-3">{t('reasonHint')}</p>
    </div>
  )
}

/**
 * Stores the typed name as it is; the comparison belongs to `isBusinessNameConfirmed`, which
 * forgives spacing and digit style. The placeholder shows the name without filling `typedName`, so
 * it still has to be typed. The field is locked while the request runs, and the reminder about
 * cancelled visits appears only after `cancel` was chosen.
 */
export function Confirmation({ flow }: { flow: ArchiveFlow }) {
  const t = useArchiveTexts()
  const fieldId = useId()
  const cancelReminder = t('confirmCancelReminder', { count: formatNumber(flow.upcoming) })
  return (
    <>
      <div className="flex flex-col gap-2">
        {flow.choice === 'cancel' && <InlineNotice variant="warning" icon={<CalendarX />} message={cancelReminder} />}
        <InlineNotice variant="warning" icon={<Clock />} message={t('confirmRetentionReminder')} />
      </div>
      <div className="flex flex-col gap-1">
        <label htmlFor={fieldId}>{t('confirmPrompt')}</label>
        <p className="mb-1 font-semibold text-ink wrap-anywhere">{flow.businessName}</p>
        <Input
          id={fieldId}
          autoComplete="off"
          placeholder={flow.businessName}
          disabled={flow.isArchiving}
          value={flow.typedName}
          onChange={({ target }) => flow.change({ typedName: target.value })}
        />
      </div>
    </>
  )
}
