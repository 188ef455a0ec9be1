import { ChevronLeft, Clock } from 'lucide-react'
import { useNavigate } from 'react-router'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'

export function BusinessHoursLink({ title, subtitle }: { title: string; subtitle: string }) {
  const navigate = useNavigate()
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
        onClick={() => navigate(SETTINGS_PATHS.workingHours)}
      />
    </Section>
  )
}
