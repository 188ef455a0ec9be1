/*
 * Confirms a recorded receipt with the amounts that the service returned; nothing is added up
 * here. The received sum stands above the part put on the invoice and, if there is any, the
 * credit, followed by what remains open. The link goes back to the path given by the caller.
 */
import { CircleCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import type { FinanceReceiptResult } from '@/shared/lib/api/openapi/records/finance'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { MoneyFigure, MoneyLine } from '../kit/FinanceMoney'

/** How the service has applied the money. */
export function ReceiptResult({ result, backPath }: { result: FinanceReceiptResult; backPath: string }) {
  const { t } = useTranslation('finance')
  // A credit of 0 gets no line. The link replaces this entry in the history, so going back doesn't
  // land on the receipt page again.
  return (
    <>
      <div role="status">
        <Section
          title={t('desk.receiptRecorded')}
          icon={<CircleCheck aria-hidden className="text-settled" />}
          className="flex flex-col gap-2"
        >
          <MoneyFigure
            label={t('desk.received')}
            rials={result.observedRials}
            size="hero"
            className="mb-2 border-hairline border-b pb-4"
          />
          <MoneyLine label={t('desk.allocated')} rials={result.allocatedRials} />
          {result.creditRials > 0 && <MoneyLine label={t('desk.credit')} rials={result.creditRials} />}
          <MoneyLine label={t('invoice.remaining')} rials={result.invoiceRemainderRials} />
        </Section>
      </div>
      <StickyActionBar>
        <Button asChild className="w-full">
          <Link replace to={backPath}>
            {t('desk.backToInvoice')}
          </Link>
        </Button>
      </StickyActionBar>
    </>
  )
}
