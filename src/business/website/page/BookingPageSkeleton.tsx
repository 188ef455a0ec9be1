/*
 * Draws the placeholder for a booking settings page, with cards arranged by `variant`.
 * BookingPageBody supplies the container and the page's translated description, so real text
 * already stands above the placeholder cards. The default variant is 'website'.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Container } from '@/ui/Container'
import { CardSkeleton, ListSkeleton } from '@/ui/Placeholders'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'

export type BookingPageVariant = 'website' | 'booking' | 'appearance'

/**
 * The variant is part of the translation key: 'booking' reads `bookingSettings.description`. A new
 * variant therefore needs a text of that form, besides its own branch in the skeleton.
 */
export function BookingPageBody({ variant, children }: { variant: BookingPageVariant; children: ReactNode }) {
  const { t } = useTranslation('booking')
  return (
    <Container>
      <SettingsPageBody description={t(`${variant}Settings.description`)}>{children}</SettingsPageBody>
    </Container>
  )
}

export function BookingPageSkeleton({ variant = 'website' }: { variant?: BookingPageVariant }) {
  // The margins stand for the labels above the cards.
  const switchRow = <ListSkeleton card rows={1} leading="none" badge className="mt-7" />
  // `block` carries the height classes, which may differ from the md breakpoint up, as in 'h-56
  // md:h-36'.
  const card = (block: string) => <CardSkeleton lines={1} block={block} className="mt-7" />
  return (
    <BookingPageBody variant={variant}>
      {variant === 'website' && (
        <>
          {switchRow}
          <ListSkeleton card rows={1} leading="none" badge className="my-7" />
          <ListSkeleton card className="mt-7" />
        </>
      )}
      {variant === 'booking' && (
        <>
          {card('h-44 md:h-15')}
          {switchRow}
        </>
      )}
      {variant === 'appearance' && (
        <>
          {card('h-56 md:h-36')}
          {card('h-40')}
          {card('h-28')}
        </>
      )}
    </BookingPageBody>
  )
}
