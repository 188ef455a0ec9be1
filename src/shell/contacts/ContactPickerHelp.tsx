/*
 * Explains in a drawer how to make the contact picker available, with steps chosen by the device.
 * The browser's own description of itself is turned into a device name, which picks one of two
 * guides or none. A guide is drawn as a numbered list with a hint below it; without one, a single
 * sentence says that the device is not supported.
 */
import { BookUser, Compass, Download, Globe, Lightbulb, type LucideIcon, Settings } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { detectDevice } from './contact-picker'

/**
 * Each step pairs an icon with a translation key, relative to the prefix given to useTranslation
 * below. The constant assertion keeps the keys as exact strings and each pair as a tuple, so icon
 * and text keep their own types when taken apart. The text key also identifies the row in React,
 * so it must be unique within a guide; icons may repeat, as Compass does.
 */
const GUIDES = {
  ios: {
    description: 'description',
    steps: [
      [Settings, 'step1'],
      [Compass, 'step2'],
      [Compass, 'step3'],
      [Compass, 'step4'],
      [BookUser, 'step5'],
    ],
    hint: 'hint',
  },
  android: {
    description: 'androidDescription',
    steps: [
      [Globe, 'androidStep1'],
      [Download, 'androidStep2'],
    ],
    hint: 'androidHint',
  },
} as const

interface StepProps {
  /**
   * Counted from 1: the caller adds one to the index, so the iOS steps run from 1 to 5.
   */
  number: number
  icon: LucideIcon
  text: string
}

/**
 * The icon is renamed with a capital because JSX takes a lowercase tag for an HTML element.
 */
function Step({ number, icon: Icon, text }: StepProps) {
  return (
    <li className="flex min-h-13 items-center gap-3 rounded-control border border-line px-3 py-2">
      <span className="flex size-7 shrink-0 items-center justify-center rounded-full bg-accent-tint font-semibold text-accent-pressed text-caption">
        {toPersianDigits(number)}
      </span>
      <Icon aria-hidden className="size-5 shrink-0 text-ink-3" strokeWidth={1.75} />
      <span className="min-w-0 flex-1 text-body-2 text-ink">{text}</span>
    </li>
  )
}

interface ContactPickerHelpProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** How to let the browser ask for contacts, as far as the device is known. */
export function ContactPickerHelp({ open, onOpenChange }: ContactPickerHelpProps) {
  const { t } = useTranslation('customers', { keyPrefix: 'create.importFromContacts.guide' })
  // The vendor is consulted only when the user agent is empty.
  const device = detectDevice(navigator.userAgent || navigator.vendor)
  // Every device name other than 'unknown' needs an entry in GUIDES. A null guide also leaves the
  // drawer without a description.
  const guide = device === 'unknown' ? null : GUIDES[device]
  return (
    <ResponsiveDrawer
      open={open}
      onOpenChange={onOpenChange}
      title={t('title')}
      description={guide && t(guide.description)}
      footer={
        <Button variant="outline" size="lg" className="w-full" onClick={() => onOpenChange(false)}>
          {t('close')}
        </Button>
      }
    >
      {guide ? (
        <div className="flex flex-col gap-4">
          <ol className="flex flex-col gap-2">
            {guide.steps.map(([icon, text], index) => (
              <Step key={text} number={index + 1} icon={icon} text={t(text)} />
            ))}
          </ol>
          <InlineNotice variant="warning" icon={<Lightbulb />} message={t(guide.hint)} />
        </div>
      ) : (
        <p className="text-center text-body-2 text-ink-2">{t('unsupported')}</p>
      )}
    </ResponsiveDrawer>
  )
}
