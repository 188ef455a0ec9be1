/*
 * Draws a section with a single list line that opens the `/tickets` route; its texts come from the
 * `workspace` translations.
 */
import { ChevronLeft, CircleQuestionMark } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ActionList, ActionListItem } from '../lists/ActionList'
import { Section } from '../Section'

/**
 * Each entry draws one line and serves only as its key. `renderItem` ignores what it is given, so
 * a second entry would show the same line twice.
 */
const ROWS = ['missing-business-support']

/** The way to support for someone who signed in and finds no business. */
export function WorkspaceSupportTicketsSection() {
  const { t } = useTranslation('workspace')
  const navigate = useNavigate()
  return (
    <Section flush>
      <ActionList
        items={ROWS}
        getKey={(row) => row}
        renderItem={() => (
          <ActionListItem
            grouped
            size="sm"
            leadingIcon={<CircleQuestionMark aria-hidden />}
            title={t('hub.supportTitle')}
            subtitle={t('hub.supportHint')}
            subtitleClassName="line-clamp-none"
            trailingIcon={<ChevronLeft aria-hidden />}
            onClick={() => navigate('/tickets')}
          />
        )}
      />
    </Section>
  )
}
