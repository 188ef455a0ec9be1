/*
 * Renders the manual way to install, chosen by the device: two numbered steps for 'ios' or
 * 'android', and both ways in short for 'unknown', where either could be the right one. The cases
 * exclude each other, and one hint for the device follows below them.
 */
import { ArrowLeft, Download, EllipsisVertical, type LucideIcon, Share, SquarePlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import type { InstallDevice } from './pwa-install'

/** What to press in browsers that can't install the app by a button of ours. */
export function PwaInstallSteps({ device }: { device: InstallDevice }) {
  // The device is also the first part of a text key: 'ios' reads ios.hint. A new InstallDevice
  // value therefore needs a hint text as well as a branch here.
  const { t } = useTranslation('pwa')
  return (
    <div className="flex flex-col gap-4">
      {device === 'ios' && (
        <ol className="flex flex-col gap-4">
          <InstallStep number="۱" text={t('ios.step2')} icon={Share} caption={t('ios.shareLabel')} />
          <InstallStep number="۲" text={t('ios.step4')} icon={SquarePlus} caption={t('ios.addToHomeLabel')} />
        </ol>
      )}
      {device === 'android' && (
        <ol className="flex flex-col gap-4">
          <InstallStep number="۱" text={t('android.step2')} icon={EllipsisVertical} caption={t('android.menuLabel')} />
          <InstallStep number="۲" text={t('android.step4')} icon={Download} caption={t('android.installLabel')} />
        </ol>
      )}
      {device === 'unknown' && (
        <>
          <PhoneBlock title={t('unknown.iosTitle')} icons={[Share, SquarePlus]} caption={t('ios.addToHomeLabel')} />
          <PhoneBlock
            title={t('unknown.androidTitle')}
            icons={[EllipsisVertical, Download]}
            caption={t('android.installLabel')}
          />
        </>
      )}
      <p className="rounded-control bg-sunken px-3 py-2.5 text-caption text-ink-2">{t(`${device}.hint`)}</p>
    </div>
  )
}

interface InstallStepProps {
  /**
   * A string, because the caller passes the Persian digit ready to show; nothing is counted here.
   */
  number: string
  text: string
  icon: LucideIcon
  caption: string
}

/**
 * The icon is renamed to Icon because JSX takes a lowercase tag for an HTML element.
 */
function InstallStep({ number, text, icon: Icon, caption }: InstallStepProps) {
  return (
    <li className="flex items-start gap-3">
      <InstallStepNumber>{number}</InstallStepNumber>
      <div className="min-w-0">
        <p className="text-body-2">{text}</p>
        <p className="mt-1 flex items-center gap-1.5 text-caption text-ink-3">
          <Icon aria-hidden className="size-4 shrink-0" strokeWidth={1.75} />
          {caption}
        </p>
      </div>
    </li>
  )
}

/**
 * The circle keeps its size beside a long text, which wraps in its own column.
 */
function InstallStepNumber({ children }: { children: ReactNode }) {
  return (
    <span className="flex size-6 shrink-0 items-center justify-center rounded-full bg-accent-tint font-semibold text-accent-deep text-small">
      {children}
    </span>
  )
}

interface PhoneBlockProps {
  title: string
  /**
   * Exactly two, in the order of pressing; the tuple lets PhoneBlock take them apart without a
   * check for a missing one.
   */
  icons: [first: LucideIcon, second: LucideIcon]
  caption: string
}

/**
 * The arrow leads from the first press to the second and points left, as the Persian text runs.
 * The caption belongs to the second icon. The svg rules on the paragraph size all three icons at
 * once, so they carry no classes of their own.
 */
function PhoneBlock({ title, icons: [First, Second], caption }: PhoneBlockProps) {
  return (
    <div>
      <p className="font-semibold text-caption">{title}</p>
      <p className="mt-1.5 flex items-center gap-2 text-caption text-ink-3 [&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:stroke-[1.75]">
        <First aria-hidden />
        <ArrowLeft aria-hidden />
        <Second aria-hidden />
        {caption}
      </p>
    </div>
  )
}
