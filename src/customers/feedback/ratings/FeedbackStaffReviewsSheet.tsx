/*
 * Lists one member's reviews in a drawer and opens a single review in a second sheet on top. The
 * member's id and the open flag go into the query, whose items are drawn by FeedbackRows with
 * LoadMore beneath. A pressed row puts its feedback id into `opened`, which mounts the detail
 * sheet beside the drawer, not inside it.
 */
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Loaded } from '@/shell/page/Loaded'
import { LoadMore } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useFeedbackPersonnelReviewsQuery } from '../data/feedback.query'
import { FeedbackDetailSheet } from './FeedbackDetailSheet'
import { FeedbackRows } from './FeedbackListItemRow'

/**
 * `name` is for display only and may be a fallback text; `personnelId` is what selects the
 * reviews.
 */
export interface RatedMember {
  personnelId: string
  name: string
}

interface FeedbackStaffReviewsSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  member: RatedMember
}

export function FeedbackStaffReviewsSheet({ member, ...sheet }: FeedbackStaffReviewsSheetProps) {
  const { t } = useTranslation('feedback')
  const reviews = useFeedbackPersonnelReviewsQuery(useBusinessId(), member.personnelId, sheet.open)
  // `opening` serves as the React key of the detail sheet: when it changes, React mounts a new
  // sheet, so nothing typed or loaded into local state carries over from the former one.
  const opened = useSheetSubject<string>()
  const placeholder = <ListSkeleton lines={3} className="px-0" />
  return (
    <>
      <ResponsiveDrawer {...sheet} title={t('performance.staffReviewsTitle', { name: member.name })}>
        <Loaded query={reviews} size="compact" placeholder={placeholder} off={placeholder}>
          {(items) =>
            items.length === 0 ? (
              <p className="py-8 text-center text-body-2 text-ink-3">{t('performance.emptyStaffReviews')}</p>
            ) : (
              <div className="-mx-card">
                <FeedbackRows items={items} onOpen={opened.show} />
                <LoadMore more={reviews.more} label={t('list.loadMore')} className="px-card pt-2" />
              </div>
            )
          }
        </Loaded>
      </ResponsiveDrawer>
      {opened.subject && (
        <FeedbackDetailSheet
          key={opened.opening}
          open={opened.isOpen}
          onOpenChange={opened.setIsOpen}
          feedbackId={opened.subject}
        />
      )}
    </>
  )
}
