/*
 * Gives the loaded profile page and its placeholder the same frame, so the container and the
 * description stay the same when the settings arrive.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Container } from '@/ui/Container'
import { CardSkeleton } from '@/ui/Placeholders'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'

export function ProfilePageBody({ children }: { children: ReactNode }) {
  const { t } = useTranslation('business')
  return (
    <Container>
      <SettingsPageBody description={t('profilePage.description')}>{children}</SettingsPageBody>
    </Container>
  )
}

/**
 * One card stands for each of the form's two sections.
 */
export function BusinessSettingsSkeleton() {
  return (
    <ProfilePageBody>
      <CardSkeleton lines={1} block="h-104 md:h-72" />
      <CardSkeleton lines={2} block="h-120" />
    </ProfilePageBody>
  )
}
