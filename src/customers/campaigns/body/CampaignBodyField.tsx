/*
 * Edits the text of a campaign message and lets the user insert tokens from a drawer. The text
 * itself lives in the form's field; each render derives the counts, the unknown tokens and the
 * preview from it. Opening the drawer records where the token goes, choosing one rewrites the text
 * there and closes the drawer, and the caret is put behind the token afterwards.
 */
import { Braces } from 'lucide-react'
import { useId, useRef, useState } from 'react'
import type { ControllerRenderProps } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/shared/digits'
import { smsCampaigns } from '@/texts/smsCampaigns'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { getBodyStats } from './campaign-body'
import { insertTokenAtSelection, SMS_CAMPAIGN_TOKENS, type TokenKey } from './campaign-tokens'
import { HighlightedTextarea } from './HighlightedTextarea'

const SAMPLES = smsCampaigns.previewSamples

interface CampaignBodyFieldProps {
  field: Omit<ControllerRenderProps<{ body: string }, 'body'>, 'disabled'>
  error: string | undefined
  disabled: boolean
}

/** The message's text, with its tokens, its length and a sample of what a customer gets. */
export function CampaignBodyField({ field, error, disabled }: CampaignBodyFieldProps) {
  const { t } = useTranslation('smsCampaigns')
  const hintId = useId()
  const textarea = useRef<HTMLTextAreaElement>(null)
  // Set on the first focus and not reset, so a caret that was placed once still counts after the
  // field has lost the focus. Before that, the position in the textarea is not one the user chose.
  const wasFocused = useRef(false)
  /** Where the token goes; set while the drawer is open. */
  const [selection, setSelection] = useState<{ start: number; end: number } | null>(null)
  const { codePoints, slots, unknownTokens, preview } = getBodyStats(field.value, SAMPLES)
  // The form's own error goes first; the hint about unknown tokens fills the same place while
  // there is none.
  const caption = error ?? (unknownTokens.length > 0 ? t('validation.unknownToken') : undefined)

  // Remembers the selection before the drawer takes the focus. If the field was never focused,
  // start and end are both the text's length, so the token is appended.
  const openTokens = () => {
    const input = wasFocused.current ? textarea.current : null
    setSelection({ start: input?.selectionStart ?? field.value.length, end: input?.selectionEnd ?? field.value.length })
  }
  const insert = (key: TokenKey) => {
    if (!selection) return
    // A selected range is replaced by the token, and a bare caret (start equal to end) replaces
    // nothing.
    const { value, caret } = insertTokenAtSelection(field.value, key, selection.start, selection.end)
    field.onChange(value)
    setSelection(null)
    // The drawer holds on to the focus until it has been drawn as closing.
    requestAnimationFrame(() =>
      requestAnimationFrame(() => {
        // By now the new value has to be in the textarea, since caret counts positions in the new
        // text and would be cut off at the end of a shorter old one.
        textarea.current?.focus()
        textarea.current?.setSelectionRange(caret, caret)
      }),
    )
  }

  return (
    <div className="flex flex-col gap-3">
      <Field required error={Boolean(caption)} caption={caption}>
        <HighlightedTextarea
          {...field}
          ref={(input) => {
            // Two owners need the element: this component for the selection and the caret, and the
            // form library, which registers its fields by ref.
            textarea.current = input
            field.ref(input)
          }}
          rows={5}
          aria-label={t('form.body')}
          disabled={disabled}
          onFocus={() => {
            wasFocused.current = true
          }}
        />
      </Field>
      <div className="flex items-center justify-between gap-3">
        <Button
          type="button"
          variant="outline"
          size="sm"
          disabled={disabled}
          aria-describedby={hintId}
          onMouseDown={(event) => event.preventDefault()}
          onClick={openTokens}
        >
          <Braces aria-hidden />
          {t('form.variables')}
        </Button>
        <p className="text-caption text-ink-2">
          {t('form.slotCount', { count: formatNumber(slots) })} /{' '}
          {t('form.charCount', { count: formatNumber(codePoints) })}
        </p>
      </div>
      <p id={hintId} className="text-caption text-ink-3">
        {t('form.tokensHint')}
      </p>
      {preview && (
        <div className="rounded-control bg-sunken px-card py-3">
          <p className="text-caption text-ink-2">{t('form.previewFor', { name: SAMPLES.name })}</p>
          <p className="mt-1 whitespace-pre-wrap text-body-2 wrap-anywhere">{preview}</p>
        </div>
      )}
      <ResponsiveDrawer
        preventOpenAutoFocus
        open={selection !== null}
        onOpenChange={(open) => !open && setSelection(null)}
        title={t('form.variables')}
        description={t('form.tokensHint')}
      >
        <ActionList
          showDividers
          items={SMS_CAMPAIGN_TOKENS}
          getKey={({ key }) => key}
          renderItem={({ key, label }) => (
            <ActionListItem
              title={label}
              subtitle={t(`tokenDescriptions.${key}`)}
              subtitleClassName="line-clamp-2"
              disabled={disabled}
              onClick={() => insert(key)}
            />
          )}
        />
      </ResponsiveDrawer>
    </div>
  )
}
