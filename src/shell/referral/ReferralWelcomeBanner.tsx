/*
 * Greets an invited visitor with a notice, and names the welcome prizes if there are any. The code
 * comes from the address or, failing that, from storage; a public preview then tells whether it is
 * valid. Until that answer arrives, or if it fails, nothing is drawn.
 */
import { useQuery } from '@tanstack/react-query'
import { Gift } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { quietly } from '@/session/error-toasts'
import { publicReferralApi } from '@/session/operations'
import { referralQueryKeys } from '@/session/query-keys'
import { InlineNotice } from '@/ui/InlineNotice'
import { getReferralCode } from './pending-referral-code'
import { formatReferralPrizes } from './referral-prizes'

function usePublicReferralPreview(code: string | null | undefined) {
  // The trimmed code goes into both key and request, so stray spaces make no second entry; a blank
  // one switches the query off.
  const trimmed = code?.trim() ?? ''
  return useQuery({
    queryKey: referralQueryKeys.preview(trimmed),
    // A missing answer becomes null, because a query function may not resolve to `undefined`.
    queryFn: async ({ signal }) => {
      // If the code can't be looked up, only the greeting is missing.
      return (await publicReferralApi.previewPublicReferral({ code: trimmed }, quietly(signal))).data ?? null
    },
    enabled: trimmed !== '',
    retry: false,
  })
}

/** Greets whom a friend has invited. */
export function ReferralWelcomeBanner() {
  const { t } = useTranslation('referral')
  const { data } = usePublicReferralPreview(getReferralCode(useLocation()))
  if (!data?.isValid) return null
  const prizes = formatReferralPrizes(data.welcomePrizes, t).join('، ')
  return (
    <InlineNotice
      icon={<Gift />}
      message={prizes ? t('auth.welcomeBannerWithPrizes', { prizes }) : t('auth.welcomeBanner')}
    />
  )
}
