/*
 * Puts the wallet page together: balance card, links, ledger and the owner's two sheets.
 * WalletPage reads the balance and draws the same WalletBody without it and with it, so only the
 * figures have to wait. Alongside, an effect deals with a top-up that returned to this address: it
 * tells the outcome, refreshes the wallet's queries where money may have moved, and cleans the
 * address.
 */
import '@/texts/payment'
import { useQueryClient } from '@tanstack/react-query'
import { ChevronLeft, Gift, ReceiptText } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate, useSearchParams } from 'react-router'
import { useWalletBalanceQuery } from '@/session/salon/wallet-balance.query'
import { invalidateWalletQueries } from '@/session/shared-queries'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import type { WalletBalance } from '@/shared/lib/api/openapi/records/billing'
import { Loaded } from '@/shell/page/Loaded'
import { useTourSurface } from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { toast } from '@/ui/toasts/toast'
import { noteTopUpPaid, readTopUpOutcome } from '../gateway/top-up-return'
import { GiftCodeSheet } from './GiftCodeSheet'
import { WalletBalanceCard } from './WalletBalanceCard'
import { WalletLedgerSection } from './WalletLedgerSection'
import { WalletTopUpSheet } from './WalletTopUpSheet'

/** A top-up may end on this page, with its outcome in the address: that is told once and then dropped. */
function useTopUpReturn(businessId: string): void {
  const { t } = useTranslation(['wallet', 'payment'])
  const cache = useQueryClient()
  const navigate = useNavigate()
  const [query] = useSearchParams()
  // Holds the outcome that was told last. The effect may run again with the same address, for
  // instance when `t` changes before the navigation has taken hold, and would then show the toast
  // twice. Nothing drawn depends on it, so a ref is enough.
  const lastTold = useRef('')
  useEffect(() => {
    const [status, ref] = [query.get('status'), query.get('ref')]
    // Any other `status`, or none, means that no top-up has returned. The run that follows the
    // navigation below ends here too, as the query is gone by then.
    if (status !== 'success' && status !== 'failed') return
    const outcome = readTopUpOutcome(status, ref)
    // An address with status=success and ref=12 gives 'success:12', and one without a ref
    // 'success:null'. Neither equals the initial empty string, so the first outcome is told.
    if (lastTold.current !== `${status}:${ref}`) {
      lastTold.current = `${status}:${ref}`
      // Only a payment that is new is noted; one that was completed before gets a success toast
      // and nothing more.
      if (outcome === 'paid') {
        noteTopUpPaid()
        toast.success(t('topUp.returnSuccess'))
      } else if (outcome === 'paidBefore') toast.success(t('payment:return.failure.already_completed'))
      else if (outcome === 'over') toast.info(t('payment:return.endedTitle'))
      else if (outcome === 'unknown') toast.info(t('payment:checkout.states.Unknown'))
      else toast.error(t('topUp.returnFailed'))
      // An outcome that is unknown may have changed the balance as well, so only a plain failure
      // skips the refresh. It isn't awaited, and the address is cleaned at once.
      if (outcome !== 'failed') void invalidateWalletQueries(cache, businessId)
    }
    // Stands outside the check above, so a repeated run still cleans the address. `replace` takes
    // the outcome out of the history too: going back doesn't tell it again.
    navigate('/wallet', { replace: true })
  }, [query, businessId, cache, navigate, t])
}

export function WalletPage() {
  const { t } = useTranslation('wallet')
  const businessId = useBusinessId()
  const balance = useWalletBalanceQuery({ businessId })
  useTourSurface('wallet', balance.isSuccess)
  useTopUpReturn(businessId)
  // The body stands while the balance is read, so the ledger doesn't wait for it.
  return (
    <Loaded
      query={balance}
      size="page"
      placeholder={<WalletBody businessId={businessId} />}
      failure={{ title: t('connectionError.title'), description: t('connectionError.description') }}
    >
      {(wallet) => <WalletBody businessId={businessId} wallet={wallet} />}
    </Loaded>
  )
}

function WalletBody({ businessId, wallet }: { businessId: string; wallet?: WalletBalance }) {
  const { t } = useTranslation('wallet')
  const navigate = useNavigate()
  // Missing business data counts as not being the owner, so the top-up, the gift row and both
  // sheets stay away until ownership is certain.
  const isOwner = useWorkspace().businessMeta?.isOwner === true
  const [isTopUpOpen, setIsTopUpOpen] = useState(false)
  const [isGiftOpen, setIsGiftOpen] = useState(false)
  const invoices = {
    title: t('invoices.hubCta'),
    leadingIcon: <ReceiptText aria-hidden />,
    onClick: () => navigate('/wallet/invoices'),
  }
  // The list uses the titles as keys, so this one has to differ from that of the invoices in every
  // language.
  const gift = { title: t('gift.cta'), leadingIcon: <Gift aria-hidden />, onClick: () => setIsGiftOpen(true) }
  return (
    <Container>
      <div className="grid grid-cols-1 items-start gap-7 lg:grid-cols-[22rem_minmax(0,1fr)]">
        <div className="flex flex-col gap-3">
          <WalletBalanceCard wallet={wallet} onTopUp={isOwner ? () => setIsTopUpOpen(true) : undefined} />
          <Section flush>
            <ActionList
              showDividers
              size="sm"
              items={isOwner ? [invoices, gift] : [invoices]}
              getKey={({ title }) => title}
              renderItem={(row) => <ActionListItem {...row} grouped trailingIcon={<ChevronLeft aria-hidden />} />}
            />
          </Section>
        </div>
        <WalletLedgerSection businessId={businessId} />
      </div>
      {isOwner && (
        <>
          <WalletTopUpSheet open={isTopUpOpen} onOpenChange={setIsTopUpOpen} />
          <GiftCodeSheet open={isGiftOpen} onOpenChange={setIsGiftOpen} />
        </>
      )}
    </Container>
  )
}
