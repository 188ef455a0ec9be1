/*
 * Declares the routes of the SMS credit page and of the campaigns. Each page is loaded through a
 * dynamic import, with a skeleton standing in until its code arrives. The campaign routes are a
 * separate list, spread into the exported one only when their feature flag is on. The credit page
 * names `returnTo` as its back parameter, the same one that the campaign's link to it fills in.
 */
import type { ReactNode } from 'react'
import { Navigate } from 'react-router'
import { isFeatureFlagEnabled } from '@/shared/feature-flags'
import { lazyPage } from '@/shell/page/lazy-page'
import { NotificationSettingsSkeleton } from '@/shell/page/NotificationSettingsSkeleton'
import type { AppRoute } from '@/shell/page/route-handle'
import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { Container } from '@/ui/Container'
import { CardSkeleton, FormSkeleton, ListSkeleton } from '@/ui/Placeholders'
import { CUSTOMER_PATHS } from './customer-paths'

/**
 * Gives the campaign skeletons the same container and spacing, so they differ only in their
 * shapes.
 */
const placeholder = (shapes: ReactNode) => <Container className="gap-3 pb-3">{shapes}</Container>

/**
 * The child paths are relative to the campaigns path. `new` also fits `:campaignId`, but React
 * Router ranks a fixed segment above a parameter, so the editor wins whatever the order. The flag
 * is read once, when this module loads: while it is off these paths don't exist at all, and
 * switching it later takes a reload.
 */
const CAMPAIGN_ROUTES: AppRoute[] = [
  {
    path: CUSTOMER_PATHS.campaigns,
    handle: { back: CUSTOMER_PATHS.campaigns, showBottomNav: false },
    children: [
      {
        index: true,
        element: lazyPage(
          () => import('./campaigns/list/CampaignListPage').then((module) => module.CampaignListPage),
          placeholder(<ListSkeleton card badge className="mt-30" />),
        ),
        handle: { title: 'smsCampaigns:list.title', back: CUSTOMER_PATHS.hub },
      },
      {
        path: 'new',
        element: lazyPage(
          () => import('./campaigns/editor/CampaignEditorPage').then((module) => module.CampaignEditorPage),
          placeholder(<FormSkeleton fields={['field', 'field', 'textarea']} />),
        ),
        handle: { title: 'smsCampaigns:create.title' },
      },
      {
        path: ':campaignId',
        element: lazyPage(
          () => import('./campaigns/detail/CampaignPage').then((module) => module.CampaignPage),
          placeholder(<CardSkeleton block="h-64" />),
        ),
        handle: { title: 'smsCampaigns:detail.title' },
      },
    ],
  },
]

/** The SMS credit and the group messages. */
export const SMS_ROUTES: AppRoute[] = [
  {
    path: SETTINGS_PATHS.sms,
    element: lazyPage(
      () => import('./sms-credit/SmsDashboardPage').then((module) => module.SmsDashboardPage),
      <NotificationSettingsSkeleton />,
    ),
    handle: { title: 'sms:title', back: SETTINGS_PATHS.root, backSearchParam: 'returnTo' },
  },
  { path: '/settings/sms-packages', element: <Navigate to={SETTINGS_PATHS.sms} replace /> },
  ...(isFeatureFlagEnabled('SMS_BULK_CAMPAIGNS') ? CAMPAIGN_ROUTES : []),
]
