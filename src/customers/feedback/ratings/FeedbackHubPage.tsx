/*
 * Puts the figures, links and invitation lists of customer feedback on one page. A tab and, under
 * dispatch, a second filter are kept in FeedbackHub and turned into a single invite status, which
 * is all the list query is filtered by. The figure tiles change the same tab state as the tab bar
 * does, so both ways lead to one list. A row opens the detail sheet over that list.
 */
import { ChevronLeft, Settings2, UsersRound } from 'lucide-react'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { FeedbackInviteStatus } from '@/shared/lib/api/openapi/enumerations'
import { Loaded } from '@/shell/page/Loaded'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { LoadMore } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { Tabs, TabsList, TabsTrigger } from '@/ui/Tabs'
import { CUSTOMER_PATHS } from '../../customer-paths'
import { useFeedbackListQuery } from '../data/feedback.query'
import { FeedbackDetailSheet } from './FeedbackDetailSheet'
import { type FeedbackHubTab, FeedbackKpiTiles } from './FeedbackKpiTiles'
import { FeedbackRows } from './FeedbackListItemRow'

/**
 * Taken apart here so that the tables below can name the statuses briefly.
 */
const { Submitted, Unresolved, Unanswered, Failed, Skipped, Pending } = FeedbackInviteStatus

/**
 * Gives the order of the tabs on screen. The names also complete the translation keys, as in
 * `tabs.reviews`, so renaming one means renaming its text.
 */
const TAB_ORDER = ['reviews', 'complaints', 'unanswered', 'dispatch'] as const
/**
 * Dispatch has no entry because its status comes from the second filter. FeedbackHub checks for it
 * before looking here; that check also lets TypeScript accept the remaining names as keys.
 */
const TAB_STATUSES = { reviews: Submitted, complaints: Unresolved, unanswered: Unanswered }
/**
 * Needs an entry for each tab, dispatch included, as InviteList looks its text up without a
 * fallback.
 */
const EMPTY_TEXTS = {
  reviews: 'list.empty',
  complaints: 'list.emptyFollowUp',
  unanswered: 'list.emptyUnanswered',
  dispatch: 'list.emptyDispatch',
} as const
/**
 * Order of the second filter; the statuses also complete the `dispatchStatus` translation keys.
 */
const FEEDBACK_DISPATCH_FILTERS = [Failed, Skipped, Pending] as const
/**
 * Derived from the array, so a status added there is accepted by the filter state without a second
 * change.
 */
type DispatchFilter = (typeof FEEDBACK_DISPATCH_FILTERS)[number]

/** How content the customers are, and every invitation to the survey by what became of it. */
export function FeedbackHubPage() {
  const { t } = useTranslation('feedback')
  // Checked outside FeedbackHub, so without the permission neither the tiles nor the list are
  // mounted and their queries don't run.
  const canView = useHasPermission(PERMISSIONS.FEEDBACK_VIEW)
  return (
    <Container>
      {canView ? <FeedbackHub /> : <EmptyStatePanel title={t('hub.cta.title')} description={t('hub.noPermission')} />}
    </Container>
  )
}

function FeedbackHub() {
  const { t } = useTranslation('feedback')
  const [tab, setTab] = useState<FeedbackHubTab>('reviews')
  // Kept here and not beside the second filter, so the choice outlasts a visit to another tab.
  const [dispatchFilter, setDispatchFilter] = useState<DispatchFilter>(Failed)
  const tabBar = useRef<HTMLDivElement>(null)

  // A tile leads to dispatch with Failed chosen, whatever was chosen before. With Skipped chosen
  // earlier, the tile shows Failed, while the tab itself comes back to Skipped. 'nearest' doesn't
  // scroll when the bar is already in view, and the bar's bottom scroll margin of 8rem brings the
  // start of the list in with it.
  function openFromTile(next: FeedbackHubTab) {
    setTab(next)
    if (next === 'dispatch') setDispatchFilter(Failed)
    // On a small phone the list begins below the fold, and the tap would seem to do nothing.
    tabBar.current?.scrollIntoView({ block: 'nearest' })
  }

  return (
    <SettingsPageBody description={t('hub.description')}>
      <div className="flex flex-col gap-3">
        <FeedbackKpiTiles onOpen={openFromTile} />
        <HubLinks />
      </div>
      <div className="flex flex-col gap-3">
        <Tabs value={tab} onValueChange={setTab}>
          <TabsList ref={tabBar} aria-label={t('hub.title')} className="scroll-mb-32">
            {TAB_ORDER.map((one) => (
              <TabsTrigger key={one} value={one} className="flex-1 px-0 max-sm:min-w-fit max-sm:text-caption">
                {t(`tabs.${one}`)}
              </TabsTrigger>
            ))}
          </TabsList>
        </Tabs>
        {tab === 'dispatch' && (
          <Tabs value={dispatchFilter} onValueChange={setDispatchFilter} className="sm:max-w-sm">
            <TabsList size="sm" aria-label={t('tabs.dispatch')}>
              {FEEDBACK_DISPATCH_FILTERS.map((one) => (
                <TabsTrigger key={one} value={one} className="flex-1 max-sm:text-caption">
                  {t(`dispatchStatus.${one}`)}
                </TabsTrigger>
              ))}
            </TabsList>
          </Tabs>
        )}
        <InviteList tab={tab} status={tab === 'dispatch' ? dispatchFilter : TAB_STATUSES[tab]} />
      </div>
    </SettingsPageBody>
  )
}

/**
 * `title` is a translation key, not a text. `as const` keeps it a literal type, which a typed `t`
 * can check.
 */
const PERFORMANCE_LINK = {
  title: 'hub.performanceLink',
  path: CUSTOMER_PATHS.feedbackPerformance,
  Icon: UsersRound,
} as const
const SETTINGS_LINK = { title: 'hub.settingsLink', path: SETTINGS_PATHS.feedback, Icon: Settings2 } as const

function HubLinks() {
  const { t } = useTranslation('feedback')
  const navigate = useNavigate()
  // Only the settings link depends on managing; the performance link is there for anyone who
  // reaches the hub.
  const canManage = useHasPermission(PERMISSIONS.FEEDBACK_MANAGE)
  return (
    <Section flush>
      <ActionList
        size="sm"
        showDividers
        items={canManage ? [PERFORMANCE_LINK, SETTINGS_LINK] : [PERFORMANCE_LINK]}
        getKey={({ path }) => path}
        renderItem={({ title, path, Icon }) => (
          <ActionListItem
            grouped
            title={t(title)}
            leadingIcon={<Icon aria-hidden />}
            leadingIconColor="primary"
            trailingIcon={<ChevronLeft aria-hidden />}
            onClick={() => navigate(path)}
          />
        )}
      />
    </Section>
  )
}

/**
 * `status` alone drives the query; `tab` picks the text for an empty list and whether failure
 * reasons show. Both must come from the same choice, or the text would describe another list. The
 * component has no key, so it stays mounted when the tab changes.
 */
function InviteList({ tab, status }: { tab: FeedbackHubTab; status: FeedbackInviteStatus }) {
  const { t } = useTranslation('feedback')
  const invites = useFeedbackListQuery(useBusinessId(), { status })
  // Lives beside the loaded list, so the sheet stays when its row goes. A complaint closed in the
  // sheet may drop out of the unresolved list, even leaving it empty, without the sheet being
  // unmounted in the middle of it.
  const opened = useSheetSubject<string>()
  return (
    <Section flush>
      <Loaded query={invites} placeholder={<ListSkeleton lines={3} />}>
        {(items) =>
          items.length === 0 ? (
            <EmptyStatePanel title={t(EMPTY_TEXTS[tab])} />
          ) : (
            <>
              <FeedbackRows items={items} showFailureReason={tab === 'dispatch'} onOpen={opened.show} />
              <LoadMore more={invites.more} label={t('list.loadMore')} className="p-card pt-2" />
            </>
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
    </Section>
  )
}
