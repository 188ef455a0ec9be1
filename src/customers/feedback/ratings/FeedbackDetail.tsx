/*
 * Lays out one invitation that has already been loaded: customer and visit, rating, comment,
 * phone, history, failure and resolution note. It reads and writes nothing itself; labels, tones
 * and hints come from the invite rules, and the caller decides through `showsPhone` whether the
 * phone part appears. Parts without a value are left out, except the phone and the two counts,
 * which show a text for empty instead.
 */
import { Star } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { getPhoneLink } from '@/shared/device/phone-link'
import { toPersianDigits } from '@/shared/digits'
import type { FeedbackInviteDetail } from '@/shared/lib/api/openapi/records/feedback'
import { ICON_TONES } from '@/ui/icon-tones'
import { TextSkeleton } from '@/ui/Placeholders'
import { FactLine } from './FactLine'
import {
  feedbackFailureReasonLabel,
  feedbackRatingTone,
  feedbackStatusLabel,
  formatMoment,
  getCustomerName,
  getNeutralHint,
  getRatingText,
} from './invite-rules'

/**
 * Positions to compare with the rating: at a rating of 3 the stars 1, 2 and 3 take the tone's
 * colour and 4 and 5 the line colour.
 */
const STARS = [1, 2, 3, 4, 5]

/**
 * Hidden from screen readers, since the grey lines carry no content.
 */
export function FeedbackDetailSkeleton() {
  return (
    <div aria-hidden className="flex flex-col gap-8 py-3">
      <TextSkeleton lines={3} />
      <TextSkeleton />
      <TextSkeleton />
    </div>
  )
}

/** Who said what about which visit, and what was done about it. */
export function FeedbackDetail({ invite, showsPhone }: { invite: FeedbackInviteDetail; showsPhone: boolean }) {
  const { t } = useTranslation('feedback')
  const { comment, customerPhone, resolutionNote } = invite
  // The code and its label from the record go in together, here and for the status below. An empty
  // result leaves the failure paragraph out.
  const failure = feedbackFailureReasonLabel(invite.failureReason, invite.failureReasonLabel)
  const status = feedbackStatusLabel(invite.status, invite.statusLabel)
  // Only null and undefined become the text for empty. A count of 0 is a real answer and is shown
  // as a digit, which || would have replaced.
  const count = (value: number | null | undefined) => ({ count: toPersianDigits(value ?? t('kpi.empty')) })
  return (
    <div className="flex flex-col gap-4 wrap-anywhere">
      <div>
        <p className="font-bold text-ink text-title-2">{getCustomerName(invite)}</p>
        <p className="text-caption text-ink-3">
          <FactLine facts={[status, invite.staffName, invite.serviceTitle, formatMoment(invite.submittedAt)]} />
        </p>
      </div>
      {invite.rating != null && <Rating invite={invite} rating={invite.rating} />}
      {comment && <Captioned caption={t('detail.comment')}>{comment}</Captioned>}
      {showsPhone && (
        <Captioned caption={t('detail.phone')}>
          {customerPhone ? (
            <a
              dir="ltr"
              href={getPhoneLink(customerPhone)}
              className="press-area inline-block rounded-small font-semibold text-accent-pressed focus-ring"
            >
              {toPersianDigits(customerPhone)}
            </a>
          ) : (
            t('kpi.empty')
          )}
        </Captioned>
      )}
      <p className="text-caption text-ink-3">
        <FactLine
          facts={[
            t('detail.visits', count(invite.customerTotalVisits)),
            t('detail.priorFeedback', count(invite.previousFeedbackCount)),
          ]}
        />
      </p>
      {failure && <p className="text-body-2 text-waiting">{failure}</p>}
      {resolutionNote && <Captioned caption={t('detail.resolutionNote')}>{resolutionNote}</Captioned>}
    </div>
  )
}

/**
 * Rendered only when the rating isn't null. The number is passed beside the invite because that
 * check narrows the type of the value handed over, while `invite.rating` would still be nullable
 * in here.
 */
function Rating({ invite, rating }: { invite: FeedbackInviteDetail; rating: number }) {
  // One tone colours all filled stars, so the colour speaks for the rating as a whole. The stars
  // are hidden from screen readers; the rating text beside them says the same in words.
  const { color } = ICON_TONES[feedbackRatingTone(invite)]
  const neutralHint = getNeutralHint(invite)
  return (
    <div className="flex flex-col gap-1">
      <p className="flex items-center gap-3 font-semibold text-body-2 text-ink">
        <span aria-hidden className="flex gap-0.5">
          {STARS.map((star) => (
            <Star key={star} className={joinClassNames('size-5 fill-current', star <= rating ? color : 'text-line')} />
          ))}
        </span>
        {getRatingText(invite)}
      </p>
      {neutralHint && <p className="text-caption text-ink-3">{neutralHint}</p>}
    </div>
  )
}

/**
 * `whitespace-pre-wrap` keeps the line breaks typed into a comment or note. The children land
 * inside a paragraph, so they must be inline content such as text or a link; a block element would
 * be invalid HTML there.
 */
function Captioned({ caption, children }: { caption: string; children: ReactNode }) {
  return (
    <div>
      <p className="text-caption text-ink-3">{caption}</p>
      <p className="whitespace-pre-wrap text-body-2 text-ink">{children}</p>
    </div>
  )
}
