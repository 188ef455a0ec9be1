import { ArrowRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '../Button'
import { ICON_TONES, type IconTone } from '../icon-tones'
import { Logo } from '../Logo'

export interface AuthPageFrameProps {
  title: ReactNode
  description?: ReactNode
  icon?: ReactNode
  /** "contained" sets the icon in a tile of its tone. */
  iconVariant?: 'inline' | 'contained'
  iconColor?: IconTone
  /** A notice above the content. */
  banner?: ReactNode
  showBack?: boolean
  onBack?: () => void
  backDisabled?: boolean
  children?: ReactNode
}

/** The frame of every sign-in screen: white to the edges on a phone, a card on the canvas from tablets on. */
export function AuthPageFrame({
  title,
  description,
  icon,
  iconVariant = 'inline',
  iconColor = 'primary',
  banner,
  showBack = false,
  onBack,
  backDisabled = false,
  children,
}: AuthPageFrameProps) {
  const { t } = useTranslation('common')
  const tone = ICON_TONES[iconColor]
  return (
    <div className="flex min-h-full w-full flex-1 flex-col bg-surface md:items-center md:justify-center md:bg-canvas md:py-12">
      <div className="flex w-full flex-col gap-7 px-7 pt-22 pb-7 [@media(height<460px)]:pt-15 md:max-w-md md:rounded-card md:border md:border-line md:bg-surface md:px-10 md:py-10">
        {showBack && (
          // In the room above the logo, where a phone's own pages have it.
          <Button
            type="button"
            variant="ghost"
            size="sm"
            disabled={backDisabled}
            onClick={onBack}
            className="-ms-4 -mt-15 -mb-1 self-start md:-mt-5 md:-mb-3"
          >
            <ArrowRight aria-hidden className="ltr:rotate-180" />
            {t('back')}
          </Button>
        )}
        {/* With the keyboard open, a small phone needs the room for the button. */}
        <div className="flex items-center gap-3 [@media(height<460px)]:hidden">
          <Logo />
          <span className="font-semibold text-ink text-title-3">{t('appName')}</span>
        </div>
        <div className="flex flex-col gap-1 pt-3">
          {icon && (
            <span
              className={joinClassNames(
                'mb-2 flex w-fit items-center justify-center [&_svg]:size-6 [&_svg]:stroke-[1.75]',
                iconVariant === 'contained' && joinClassNames('size-12 rounded-control', tone.background),
                tone.color,
              )}
            >
              {icon}
            </span>
          )}
          <h1 className="font-bold text-ink text-title-1 wrap-anywhere">{title}</h1>
          {description && <p className="text-body-1 text-ink-2 wrap-anywhere">{description}</p>}
        </div>
        {banner}
        {children}
      </div>
    </div>
  )
}
