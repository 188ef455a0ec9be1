/*
 * Draws a list of a thousand numbered customers in a scroller of limited height, to show how
 * `ActionList` copes with many rows. At 1000 items the list is far over its limit of 60, so rows
 * away from the view skip their layout and painting.
 */
import { ChevronLeft } from 'lucide-react'
import { toPersianDigits } from '@/shared/digits'
import { Avatar } from '../Avatar'
import { ActionList, ActionListItem } from '../lists/ActionList'
import { Section } from '../Section'

export const samples = [
  {
    title: 'هزار سطر',
    node: (
      <Section flush title="۱٬۰۰۰ مشتری" wrapperClassName="max-h-120 overflow-y-auto">
        <ActionList
          items={Array.from({ length: 1000 }, (_, index) => index + 1)}
          showDividers
          getKey={(number) => number}
          renderItem={(number) => (
            <ActionListItem
              grouped
              title={`مشتری ${toPersianDigits(number)}`}
              subtitle="۰۹۱۲۴۸۰۷۷۳۱"
              leadingVisual="media"
              leadingIcon={<Avatar seed={`customer-${number}`} />}
              trailingIcon={<ChevronLeft aria-hidden />}
              onClick={() => {}}
            />
          )}
        />
      </Section>
    ),
  },
]
