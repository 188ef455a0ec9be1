/*
 * Shows the colour schemes as a grid of radio buttons drawn as swatches. It holds no choice of its
 * own: `value` comes in, a pick goes out through `onChange`, and the tick moves only when the
 * parent passes another `value`. The entries come from the enumeration, and each value also serves
 * as the key to its swatch and to its translated name.
 */
import { Check } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { BookingColorSchema } from '@/shared/lib/api/openapi/enumerations'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { Spinner } from '@/ui/Spinner'

/** A taste of each scheme; the public page has the real colours. */
const SWATCHES: Record<BookingColorSchema, { main: string; accent: string }> = {
  'green-gold': { main: '#1f4d3f', accent: '#d4af5a' },
  'navy-champagne': { main: '#1e2c52', accent: '#ead9b8' },
  'burgundy-rose': { main: '#6d1f37', accent: '#eab0b8' },
  'mocha-cream': { main: '#6b4a38', accent: '#f1e4d0' },
  'ocean-sand': { main: '#14657e', accent: '#e4cfa3' },
  'graphite-amber': { main: '#34373d', accent: '#f0a93b' },
}

interface ColorSchemaPickerProps {
  value: BookingColorSchema
  canEdit: boolean
  /**
   * Puts a spinner in place of the tick on the chosen swatch and makes further picks do nothing.
   * The radios stay enabled meanwhile; only missing permission disables them.
   */
  isSaving: boolean
  onChange: (schema: BookingColorSchema) => void
}

/**
 * Each radio lies over its whole label without its native look, so a press anywhere on the swatch
 * or the name reaches it, and the visible parts follow its state through `group-has-checked`.
 * During a save the change handler stops before `onChange`; as `checked` is controlled, React then
 * puts the radio back to `value`.
 */
export function ColorSchemaPicker({ value, canEdit, isSaving, onChange }: ColorSchemaPickerProps) {
  const { t } = useTranslation('booking', { keyPrefix: 'appearance' })
  // The shared name makes the radios one group for the browser, with arrow keys moving among them.
  // Being generated, it does not clash with another picker on the same page.
  const group = useId()
  return (
    <LabeledGroup label={t('colorGroup')} footer={t('colorHint')}>
      <Section tourAnchor={TOUR_ANCHORS.websiteAppearance}>
        <div
          role="radiogroup"
          aria-label={t('colorGroup')}
          aria-busy={isSaving}
          className="grid grid-cols-2 gap-x-3 gap-y-4 md:grid-cols-3"
        >
          {Object.values(BookingColorSchema).map((schema) => (
            <label key={schema} className="group relative flex flex-col gap-2 text-caption text-ink-2">
              <input
                type="radio"
                name={group}
                checked={schema === value}
                disabled={!canEdit}
                onChange={() => isSaving || onChange(schema)}
                className="absolute inset-0 z-1 appearance-none rounded-control focus-ring focus-visible:outline-offset-6 enabled:cursor-pointer"
              />
              <span
                aria-hidden
                style={{ background: SWATCHES[schema].main }}
                className="flex h-12 items-center justify-between overflow-hidden rounded-control ps-3 text-white forced-color-adjust-none outline-2 outline-transparent outline-offset-2 transition-[outline-color] duration-120 group-has-checked:outline-accent [&_svg]:size-5"
              >
                {schema === value && (isSaving ? <Spinner /> : <Check />)}
                <span style={{ background: SWATCHES[schema].accent }} className="ms-auto h-full w-1/3" />
              </span>
              <span className="group-has-checked:font-semibold group-has-checked:text-accent-deep">
                {t(`schemas.${schema}`)}
              </span>
            </label>
          ))}
        </div>
      </Section>
    </LabeledGroup>
  )
}
