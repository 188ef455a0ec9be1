import { useTranslation } from 'react-i18next'
import { Container } from '@/ui/Container'
import { ListSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'

/** Stands in for the settings of automatic messages, and for the SMS credit page, while they load. */
export function NotificationSettingsSkeleton() {
  const { t } = useTranslation('notificationSettings')
  return (
    <Container>
      <SettingsPageBody description={t('description')}>
        {[5, 1].map((rows) => (
          <div key={rows} className="flex flex-col gap-2">
            <Skeleton className="mx-4 my-0.75 h-3.5 w-24 rounded-small" />
            <ListSkeleton card rows={rows} leading="none" badge />
          </div>
        ))}
      </SettingsPageBody>
    </Container>
  )
}
