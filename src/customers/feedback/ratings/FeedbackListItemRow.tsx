/*
 * Draws an invitation as a list row, in two layers. InviteRow holds the look and takes its title
 * and facts from the caller, so a customer's profile can lead with the rating; FeedbackListItemRow
 * fills it for lists across customers and leads with the name. FeedbackRows puts these rows into a
 * list and turns a tap into the invitation's id.
 */
import { ChevronLeft, Star } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { FeedbackInvite } from '@/shared/lib/api/openapi/records/feedback'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { FactLine } from './FactLine'
import {
  feedbackFailureReasonLabel,
  feedbackRatingTone,
  feedbackStatusLabel,
  formatMoment,
  getCustomerName,
  getNeutralHint,
  getRatingText,
  needsFollowUp,
} from './invite-rules'

interface InviteRowProps {
  item: FeedbackInvite
  title: string
  /**
   * May hold gaps: FactLine drops null, undefined and empty facts, and shows equal ones once.
   */
  facts: readonly (string | null | undefined)[]
  failure?: string | null
  /**
   * Left out for a row that can't be opened; the arrow at its end then goes too.
   */
  onClick?: () => void
}

/** A star in the colour of the rating, the facts, and under them what asks for attention. */
export function InviteRow({ item, title, facts, failure, onClick }: InviteRowProps) {
  const { t } = useTranslation('feedback')
  // Depends on the item alone, like the follow-up line, so both show wherever the row is used. The
  // failure shows only when the caller passes one. The star is filled for any rating that isn't
  // null and stays an outline without one.
  const neutralHint = getNeutralHint(item)
  return (
    <ActionListItem
      grouped
      title={title}
      subtitle={
        <>
          <FactLine facts={facts} />
          {needsFollowUp(item) && <span className="block font-semibold text-waiting">{t('list.needsFollowUp')}</span>}
          {neutralHint && <span className="block">{neutralHint}</span>}
          {failure && <span className="block text-waiting">{failure}</span>}
        </>
      }
      subtitleClassName="line-clamp-none"
      leadingIcon={<Star aria-hidden className={item.rating == null ? undefined : 'fill-current'} />}
      leadingIconColor={feedbackRatingTone(item)}
      trailingIcon={onClick && <ChevronLeft aria-hidden />}
      onClick={onClick}
    />
  )
}

interface FeedbackListItemRowProps {
  item: FeedbackInvite
  /**
   * Off unless asked for, so a list not about dispatch doesn't show why a sending failed.
   */
  showFailureReason?: boolean
  onClick?: () => void
}

/**
 * The last fact is the time of the answer, or of sending when there is none. If neither exists,
 * the fact can be empty and its dot goes with it.
 */
function FeedbackListItemRow({ item, showFailureReason = false, onClick }: FeedbackListItemRowProps) {
  return (
    <InviteRow
      item={item}
      title={getCustomerName(item)}
      facts={[
        feedbackStatusLabel(item.status, item.statusLabel),
        getRatingText(item),
        item.staffName,
        item.serviceTitle,
        formatMoment(item.submittedAt ?? item.sentAt),
      ]}
      failure={showFailureReason ? feedbackFailureReasonLabel(item.failureReason, item.failureReasonLabel) : null}
      onClick={onClick}
    />
  )
}

interface FeedbackRowsProps {
  items: readonly FeedbackInvite[]
  showFailureReason?: boolean
  onOpen: (id: string) => void
}

/**
 * The list element's ref comes from `useSteadyRows`, which is given the same items as the list, so
 * the two must not be fed separately. Rows are keyed by id, which lets React keep a row when
 * others are added or removed around it.
 */
export function FeedbackRows({ items, showFailureReason, onOpen }: FeedbackRowsProps) {
  return (
    <ActionList
      showDividers
      items={items}
      rowsRef={useSteadyRows<HTMLUListElement>(items)}
      getKey={({ id }) => id}
      renderItem={(item) => (
        <FeedbackListItemRow item={item} showFailureReason={showFailureReason} onClick={() => onOpen(item.id)} />
      )}
    />
  )
}
