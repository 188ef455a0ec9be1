/*
 * Shows a customer's survey consent, her past invitations and a way to erase her comments, as rows
 * of one card. Permissions decide which rows are mounted: viewing gives the invitations, managing
 * adds the consent switch and the erasing. The rows share no state; each takes the customer's id
 * and makes its own read or write. The frame keys the whole section by customer, so local state
 * lives exactly as long as one customer is shown.
 */
import { MessageSquareText } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useRecordWrite } from '@/session/writes/record-write'
import { useAutosave } from '@/session/writes/use-autosave'
import { FeedbackConsent } from '@/shared/lib/api/openapi/enumerations'
import { Loaded } from '@/shell/page/Loaded'
import { LabeledGroup } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { IconInfoRow } from '@/ui/lists/IconInfoRow'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { anonymizeCustomerMutation, consentMutation, tellFeedbackFailure, toldAs } from '../data/feedback.mutations'
import { useFeedbackConsentQuery, useFeedbackCustomerExportQuery } from '../data/feedback.query'
import { FeedbackDetailSheet } from './FeedbackDetailSheet'
import { InviteRow } from './FeedbackListItemRow'
import { feedbackStatusLabel, formatMoment, getRatingText, isAnswered } from './invite-rules'

interface OfCustomer {
  customerId: string
}

/** No open sheet or question is carried over to another customer. */
export function CustomerFeedbackSectionFrame({ customerId }: OfCustomer) {
  // A changed key makes React unmount the old section and mount a new one. Without it `isAsking`
  // would survive the change, and a confirmation opened for one customer would then erase the
  // comments of the next.
  return <CustomerFeedbackSection key={customerId} customerId={customerId} />
}

/** On a profile: whether she gets the survey, and what she answered. */
function CustomerFeedbackSection({ customerId }: OfCustomer) {
  const { t } = useTranslation('feedback')
  const { hasPermission } = usePermissions()
  // The queries live in the child components, so returning here also keeps them from being sent
  // for someone who may not view feedback.
  if (!hasPermission(PERMISSIONS.FEEDBACK_VIEW)) return null
  const canManage = hasPermission(PERMISSIONS.FEEDBACK_MANAGE)
  return (
    <LabeledGroup label={t('customer.sectionTitle')}>
      <Section flush>
        <div className="divide-y divide-hairline">
          {canManage && <Consent customerId={customerId} />}
          <Invitations customerId={customerId} />
          {canManage && <ClearComments customerId={customerId} />}
        </div>
      </Section>
    </LabeledGroup>
  )
}

function Note({ children }: { children: ReactNode }) {
  return <p className="p-card text-caption text-ink-3">{children}</p>
}

/**
 * Tells three outcomes apart: no consent record gets its own note, a failed read and an unreadable
 * state share the failure note, and only a known state reaches the switch.
 */
function Consent({ customerId }: OfCustomer) {
  const { t } = useTranslation('feedback')
  const consent = useFeedbackConsentQuery(useBusinessId(), customerId)
  // Built once because it is used twice: for a read that failed, and for one that succeeded with a
  // state of null.
  const failed = <Note>{t('errors.loadFailed')}</Note>
  return (
    <Loaded
      query={consent}
      placeholder={<ListSkeleton rows={1} badge />}
      notFound={<Note>{t('customer.consentMissing')}</Note>}
      failure={() => failed}
      retriesRefusal
    >
      {({ state }) => (state === null ? failed : <ConsentSwitch customerId={customerId} state={state} />)}
    </Loaded>
  )
}

/**
 * Mounted only with a known state, so the switch never has to show a position for a consent that
 * couldn't be read.
 */
function ConsentSwitch({ customerId, state }: OfCustomer & { state: FeedbackConsent }) {
  const { t } = useTranslation('feedback')
  const businessId = useBusinessId()
  // The stored value is derived from the query's state on each render. Only OptedIn counts as on;
  // any other consent state shows the switch as off. A tap hands the new position to `choose`, and
  // the switch shows `values`, not the query's state directly.
  const { values, isSaving, choose } = useAutosave({
    stored: { isOn: state === FeedbackConsent.OptedIn },
    mutation: consentMutation(businessId, customerId),
    // With || an empty message falls back to the label too; ?? would let it through as an empty
    // notice.
    success: (_, { message }) => message || t('customer.consentSms'),
    onFailed: tellFeedbackFailure,
  })
  return (
    <IconInfoRow
      className="px-card py-3"
      icon={<MessageSquareText aria-hidden />}
      title={t('customer.consentSms')}
      description={t('customer.consentSmsHint')}
      action={
        <Switch
          aria-label={t('customer.consentSms')}
          checked={values.isOn}
          loading={isSaving}
          onCheckedChange={(isOn) => choose({ isOn })}
        />
      }
    />
  )
}

/**
 * Lists the invites from the customer's export. Missing data, missing invites and an empty list
 * all end in the same empty note. Only answered invitations get a click handler, so the others
 * can't be opened from here.
 */
function Invitations({ customerId }: OfCustomer) {
  const { t } = useTranslation('feedback')
  const history = useFeedbackCustomerExportQuery(useBusinessId(), customerId)
  // `subject` decides whether the sheet is mounted and `isOpen` whether it is open. The sheet
  // stands beside Loaded, not inside it, so a change in what the list shows doesn't unmount it.
  // `opening` as key gives a new opening a fresh sheet with a fresh note.
  const opened = useSheetSubject<string>()
  return (
    <div>
      <Loaded
        query={history}
        placeholder={<ListSkeleton rows={2} />}
        failure={() => <Note>{t('errors.loadFailed')}</Note>}
        retriesRefusal
      >
        {(data) =>
          data?.invites?.length ? (
            <ActionList
              size="sm"
              showDividers
              items={data.invites}
              getKey={({ id }) => id}
              renderItem={(item) => (
                <InviteRow
                  item={item}
                  title={getRatingText(item)}
                  facts={[
                    feedbackStatusLabel(item.status),
                    formatMoment(item.submittedAt ?? item.createdAt, 'YYYY/MM/DD'),
                  ]}
                  onClick={isAnswered(item) ? () => opened.show(item.id) : undefined}
                />
              )}
            />
          ) : (
            <Note>{t('customer.empty')}</Note>
          )
        }
      </Loaded>
      {opened.subject && (
        <FeedbackDetailSheet
          key={opened.opening}
          open={opened.isOpen}
          onOpenChange={opened.setIsOpen}
          feedbackId={opened.subject}
        />
      )}
    </div>
  )
}

/**
 * The row only asks; the write is sent from the confirmation.
 */
function ClearComments({ customerId }: OfCustomer) {
  const { t } = useTranslation('feedback')
  const [isAsking, setIsAsking] = useState(false)
  // The write belongs to this component and not to the sheet, so it outlasts a closed question. It
  // is told through `open` whether the question is showing, and the question closes when the write
  // is done, not when it is sent.
  const erase = useRecordWrite(anonymizeCustomerMutation(useBusinessId(), customerId), undefined, {
    open: isAsking,
    // Also when the question was closed and asked again while the write waited.
    onDone: () => setIsAsking(false),
  })
  return (
    <div>
      <ActionListItem
        grouped
        size="sm"
        title={t('customer.clearComments')}
        titleClassName="text-center text-danger"
        onClick={() => setIsAsking(true)}
      />
      <ConfirmSheet
        open={isAsking}
        onOpenChange={setIsAsking}
        title={t('customer.clearCommentsConfirmTitle')}
        description={t('customer.clearCommentsConfirmDescription')}
        confirmLabel={t('customer.clearCommentsConfirmCta')}
        write={erase}
        onConfirm={() => void erase.send(toldAs(t('customer.clearCommentsSuccess')))}
      />
    </div>
  )
}
