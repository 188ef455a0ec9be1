/*
 * Placeholders for the ticket list and for a single ticket while they load. The list version
 * already shows the translated description, with grey rows below.
 */
import { useTranslation } from 'react-i18next'
import { Container } from '@/ui/Container'
import { ListSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'

export function TicketsListSkeleton() {
  const { t } = useTranslation('tickets')
  return (
    <Container>
      <SettingsPageBody description={t('description')}>
        <ListSkeleton card rows={5} leading="tile" />
      </SettingsPageBody>
    </Container>
  )
}

/**
 * Mimics a conversation: a title, a day caption, then one bubble on each side, like the two sides
 * of the real messages.
 */
export function TicketSkeleton() {
  return (
    <Container className="gap-3">
      <Skeleton className="mx-4 mt-1.5 h-5 w-56 rounded-small" />
      <Skeleton className="mt-7 h-3.5 w-24 self-center rounded-small" />
      <Skeleton className="h-24 w-3/4 max-w-md rounded-card" />
      <Skeleton className="h-24 w-3/4 max-w-md self-end rounded-card" />
    </Container>
  )
}
