/*
 * Lists the SMS events of a business, each with a switch and a button that opens its template. A
 * switch saves through a mutation bound to its own event, so rows don't wait for one another. The
 * preview belongs to the group: a row just reports that it was asked for, and the one drawer shows
 * the event last chosen. Who may not switch an event still sees its state and can read its
 * template.
 */
import { Eye } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useAutosave } from '@/session/writes/use-autosave'
import { SmsEventState } from '@/shared/lib/api/openapi/enumerations'
import type { SmsEvent } from '@/shared/lib/api/openapi/records/notifications'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { EmptyState } from '@/ui/screens/StateScreen'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { formatSmsTemplate, getSmsEventPermission } from './sms-event-rules'
import { switchSmsEventMutation } from './sms-events.query'

export function SmsEventsGroup({ events }: { events: readonly SmsEvent[] }) {
  const { t } = useTranslation('notificationSettings', { keyPrefix: 'smsAutomation' })
  // The chosen event and the open flag are held apart, so the drawer can be told to close while it
  // still has an event to draw.
  const preview = useSheetSubject<SmsEvent>()
  return (
    <div data-tour={TOUR_ANCHORS.notificationEvents}>
      <LabeledGroup label={t('title')} footer={t('description')}>
        <Section flush>
          {events.length === 0 ? (
            <EmptyState size="compact" title={t('empty')} />
          ) : (
            <ActionList
              showDividers
              items={events}
              getKey={({ key }) => key}
              renderItem={(event) => <SmsEventRow event={event} onPreview={() => preview.show(event)} />}
            />
          )}
        </Section>
      </LabeledGroup>
      {preview.subject && (
        <TemplatePreview event={preview.subject} open={preview.isOpen} onOpenChange={preview.setIsOpen} />
      )}
    </div>
  )
}

/**
 * A component of its own, since each event needs its own permission and autosave hooks, and hooks
 * can't be called in a loop over a list whose length may change.
 */
function SmsEventRow({ event, onPreview }: { event: SmsEvent; onPreview: () => void }) {
  const { t } = useTranslation('notificationSettings', { keyPrefix: 'smsAutomation' })
  // The right depends on the key, so rows of one list may differ: 'customer.birthday' needs the
  // one for reminders, 'appointment_confirmation' the one for transactional messages.
  const canSwitch = useHasPermission(getSmsEventPermission(event.key))
  // A status other than Enabled counts as off. The mutation takes the event's key, so a save shows
  // as loading on this switch and leaves the others usable.
  const { values, isSaving, choose } = useAutosave({
    stored: { isEnabled: event.status === SmsEventState.Enabled },
    mutation: switchSmsEventMutation(useBusinessId(), event.key),
  })
  return (
    <ActionListItem
      grouped
      size="sm"
      className="py-3"
      title={event.name}
      subtitle={canSwitch ? event.description : t('readOnlyHint')}
      subtitleClassName="line-clamp-3"
      trailingIcon={
        <span className="flex items-center gap-2">
          <Button variant="ghost" size="sm" icon aria-label={t('preview')} onClick={onPreview}>
            <Eye aria-hidden />
          </Button>
          <Switch
            aria-label={event.name}
            checked={values.isEnabled}
            disabled={!canSwitch}
            loading={isSaving}
            onCheckedChange={(isEnabled) => choose({ isEnabled })}
          />
        </span>
      }
    />
  )
}

/**
 * The event is what to show; the other two go on to the drawer unchanged.
 */
interface TemplatePreviewProps {
  event: SmsEvent
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * An event with an empty name gets the general title. The template's line breaks show only because
 * of whitespace-pre-wrap, and bdi keeps the parameter names from upsetting the order of the text
 * around them when the page runs right to left.
 */
function TemplatePreview({ event: { name, description, template, params }, ...sheet }: TemplatePreviewProps) {
  const { t } = useTranslation('notificationSettings', { keyPrefix: 'templatePreview' })
  return (
    <ResponsiveDrawer
      {...sheet}
      title={name || t('title')}
      description={description}
      footer={
        <Button variant="outline" onClick={() => sheet.onOpenChange(false)}>
          {t('close')}
        </Button>
      }
    >
      <div className="flex flex-col gap-3 wrap-anywhere">
        <p className="whitespace-pre-wrap rounded-control bg-sunken p-card text-body-2 text-ink">
          {formatSmsTemplate(template)}
        </p>
        {params && params.length > 0 && (
          <p className="text-caption text-ink-3">
            {t('paramsLabel')}: <bdi className="font-latin">{params.join(', ')}</bdi>
          </p>
        )}
      </div>
    </ResponsiveDrawer>
  )
}
