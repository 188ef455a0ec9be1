/*
 * Shows the notification settings of one business from two separate queries, the settings record
 * and the SMS events, and draws a group for each that has data. The page stays a skeleton as long
 * as a query without data is loading. After that, the queries without data share one error state,
 * whose retry refetches just those. The silence switch gets its stored value from the record and
 * saves itself through useAutosave.
 */
import { useTranslation } from 'react-i18next'
import { getReadState } from '@/session/read-state'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import { NotificationSettingsSkeleton } from '@/shell/page/NotificationSettingsSkeleton'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { updateBusinessMutation } from '../record/business-settings.mutations'
import { useBusinessSettingsQuery } from '../record/business-settings.query'
import { SmsEventsGroup } from './SmsEventsGroup'
import { toSilenceWindowUpdate } from './sms-event-rules'
import { useSmsEventsQuery } from './sms-events.query'

/** The two groups are read apart; one that could not be read is left out, never shown as empty or off. */
export function NotificationSettingsPage() {
  const { t } = useTranslation('notificationSettings')
  const businessId = useBusinessId()
  const record = useBusinessSettingsQuery({ businessId })
  const events = useSmsEventsQuery({ businessId })
  // Lack of data decides here, not an error: a query that holds earlier data keeps its group even
  // if a later refetch fails. An empty list of events is data too, and so is not missing.
  const missing = [record, events].filter(({ data }) => !data)
  useTourSurface('notifications', missing.length === 0)

  // One loading query holds back the page even if the other has arrived. If the events are there
  // and the record has failed, missing is [record] and nothing loads, so the error state stands
  // above the events group.
  if (missing.some((read) => getReadState([read]) === 'loading')) return <NotificationSettingsSkeleton />
  return (
    <Container>
      <SettingsPageBody description={t('description')}>
        {missing.length > 0 && (
          <ConnectionErrorState
            title={t('loadError')}
            isRetrying={missing.some(({ isFetching }) => isFetching)}
            onRetry={() => Promise.all(missing.map((read) => read.refetch()))}
          />
        )}
        {events.data && <SmsEventsGroup events={events.data} />}
        {record.data && <SilenceGroup isOn={record.data.smsSilenceWindowEnabled === true} />}
      </SettingsPageBody>
    </Container>
  )
}

function SilenceGroup({ isOn }: { isOn: boolean }) {
  const { t } = useTranslation('notificationSettings', { keyPrefix: 'smsSilence' })
  // Without this permission the switch still shows the stored state, but is disabled, and the
  // footer says why.
  const canUpdate = useHasPermission(PERMISSIONS.BUSINESS_SETTINGS_UPDATE)
  // Just the flag is compared and shown here. Switching on hands choose the hours as well, in the
  // same update; switching off hands it the flag alone.
  const { values, savingFields, choose } = useAutosave({
    stored: { smsSilenceWindowEnabled: isOn },
    mutation: updateBusinessMutation(useBusinessId()),
  })
  return (
    <LabeledGroup label={t('title')} footer={t(canUpdate ? 'description' : 'readOnlyHint')}>
      <Section flush>
        <ActionListItem
          grouped
          size="sm"
          title={t('enabled')}
          trailingIcon={
            <Switch
              aria-label={t('enabled')}
              checked={values.smsSilenceWindowEnabled}
              disabled={!canUpdate}
              loading={savingFields.smsSilenceWindowEnabled}
              onCheckedChange={(checked) => choose(toSilenceWindowUpdate(checked))}
            />
          }
        />
      </Section>
    </LabeledGroup>
  )
}
