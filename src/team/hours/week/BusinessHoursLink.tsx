/*
 * Shows a single list row with a clock that leads to the business's working hours; the caller
 * supplies both texts and the navigation, and a click only hands the settings path to go.
 */
import { ChevronLeft, Clock } from 'lucide-react'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'

interface BusinessHoursLinkProps {
  title: string
  subtitle: string
  go: (path: string) => void
}

export function BusinessHoursLink({ title, subtitle, go }: BusinessHoursLinkProps) {
  return (
    <Section flush>
      <ActionListItem
        grouped
        title={title}
        subtitle={subtitle}
        subtitleClassName="line-clamp-none"
        leadingIcon={<Clock aria-hidden />}
        leadingIconColor="primary"
        trailingIcon={<ChevronLeft aria-hidden />}
        onClick={() => go(SETTINGS_PATHS.workingHours)}
      />
    </Section>
  )
}
