/*
 * Shows one movement of the ledger, named by the kind and id in the address. The outer component
 * settles permission and kind first, and only then mounts the inner one, which loads the movement
 * and shows its amount. An expense also gets a link to its own page; a journal movement has none.
 */
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import type { SalonFinanceMovementKind } from '@/shared/lib/api/openapi/enumerations'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { serverLabel } from '@/texts/server-label'
import { Button } from '@/ui/Button'
import { CardSkeleton } from '@/ui/Placeholders'
import { Section } from '@/ui/Section'
import { financeDeskApi } from '../data/desk'
import { expensePath } from '../data/paths'
import { useFinancePermissions } from '../data/permissions'
import { useFinanceQuery } from '../data/use-finance-query'
import { MoneyFigure } from '../kit/FinanceMoney'
import { FinanceDenied, FinanceEmptyState, FinanceLoaded } from '../kit/FinanceStates'

export function FinanceMovementPage() {
  const { t } = useTranslation('finance')
  // Both come from the address, so `kind` may be any string or be absent.
  const { kind, movementId = '' } = useParams()
  if (!useFinancePermissions().report) return <FinanceDenied />
  // Narrows that string to the two kinds the call accepts. Anything else, "all" among them, ends
  // here without a request.
  if (kind !== 'expense' && kind !== 'journal')
    return <FinanceEmptyState image="empty">{t('emptyLoad')}</FinanceEmptyState>
  return <Movement kind={kind} id={movementId} />
}

/**
 * A component of its own because a hook can't stand behind a condition: here the query runs only
 * once both checks above have passed. A movement with no description takes the name of its kind as
 * title.
 */
function Movement({ kind, id }: { kind: SalonFinanceMovementKind; id: string }) {
  const { t } = useTranslation('finance')
  const movement = useFinanceQuery(['movement', kind, id], (businessId) =>
    financeDeskApi.movement(businessId, kind, id),
  )
  return (
    <FinanceLoaded query={movement} placeholder={<CardSkeleton block="h-20" />}>
      {({ description, occurredAt, direction, amountRials }) => (
        <Section
          title={description || serverLabel('finance:desk.movements', kind, '')}
          subtitle={formatTehranDateTime(occurredAt)}
          className="flex flex-col gap-4"
        >
          <MoneyFigure label={t(direction === 'in' ? 'ledger.in' : 'ledger.out')} rials={amountRials} size="hero" />
          {kind === 'expense' && (
            <Button asChild variant="outline" className="md:self-start">
              <Link to={expensePath(id)}>{t('desk.openExpense')}</Link>
            </Button>
          )}
        </Section>
      )}
    </FinanceLoaded>
  )
}
