import { MessageSquareText, Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { getQueuedSmsCount, hasQueuedSms } from '@/session/salon/sms-balance.query'
import { formatNumber } from '@/shared/digits'
import type { SmsBalance } from '@/shared/lib/api/openapi/records/sms'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { Skeleton } from '@/ui/Skeleton'

interface SmsCreditHeroProps {
  /** None while it loads. */
  balance: SmsBalance | undefined
  /** None for a member who may not buy. */
  onBuy: (() => void) | undefined
}

export function SmsCreditHero({ balance, onBuy }: SmsCreditHeroProps) {
  const { t } = useTranslation('sms')
  return (
    <Section
      tourAnchor={TOUR_ANCHORS.smsCredits}
      icon={<MessageSquareText aria-hidden />}
      title={t('title')}
      subtitle={t('description')}
      action={
        onBuy && (
          <Button type="button" size="sm" disabled={!balance} onClick={onBuy}>
            <Plus aria-hidden />
            {t('hero.buyCta')}
          </Button>
        )
      }
    >
      <p className="text-caption text-ink-3">{t('hero.remainingLabel')}</p>
      {balance ? (
        <p className="whitespace-nowrap font-bold text-figure">
          {formatNumber(balance.availableCredits ?? 0)}{' '}
          <span className="font-normal text-body-2 text-ink-2">{t('hero.unit')}</span>
        </p>
      ) : (
        <Skeleton className="my-1 h-8 w-32" />
      )}
      {hasQueuedSms(balance) && (
        <p className="mt-1 text-caption text-waiting">
          {t('pendingBanner.message', { count: formatNumber(getQueuedSmsCount(balance)) })}
        </p>
      )}
    </Section>
  )
}
