/*
 * Offers the ways to bring in many customers at once; a press only navigates to the page of the
 * chosen source, and nothing is imported here.
 */
import { BookUser, ChevronLeft, FileSpreadsheet } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { SectionGroup } from '@/ui/SectionGroup'
import { CUSTOMER_PATHS } from '../customer-paths'

/**
 * `as const` keeps each id a literal, since the texts are looked up by it: 'excel' leads to
 * create.bulk.excel.title and create.bulk.excel.description. A new source therefore needs both
 * texts as well as a path and an icon.
 */
const IMPORT_SOURCES = [
  { id: 'excel', path: CUSTOMER_PATHS.importExcel, Icon: FileSpreadsheet },
  { id: 'contacts', path: CUSTOMER_PATHS.importContacts, Icon: BookUser },
] as const

export function ImportSourceChooser() {
  const { t } = useTranslation('customers')
  const navigate = useNavigate()
  return (
    <SectionGroup title={t('create.bulk.sourcesTitle')} description={t('create.bulk.sourcesSubtitle')} className="mt-4">
      <Section flush>
        <ActionList
          showDividers
          items={IMPORT_SOURCES}
          getKey={({ id }) => id}
          renderItem={({ id, path, Icon }) => (
            <ActionListItem
              grouped
              title={t(`create.bulk.${id}.title`)}
              subtitle={t(`create.bulk.${id}.description`)}
              subtitleClassName="line-clamp-2"
              leadingIcon={<Icon aria-hidden />}
              leadingIconColor="primary"
              trailingIcon={<ChevronLeft aria-hidden />}
              onClick={() => navigate(path)}
            />
          )}
        />
      </Section>
    </SectionGroup>
  )
}
