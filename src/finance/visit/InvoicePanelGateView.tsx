import { Copy } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { writeClipboardText } from '@/shared/device/clipboard'
import { Button } from '@/ui/Button'
import { toast } from '@/ui/toasts/toast'
import { maskMiddleDigits } from '../data/card-number'
import { visitInvoicePath, withReturnTo } from '../data/paths'
import type { PaymentRequest } from '../data/records'
import { FinanceLine } from '../kit/FinanceMoney'
import { FinanceStatusBadge } from '../kit/FinanceStatusBadge'
import { type AppointmentInvoiceGate, buildAppointmentPayUrl } from './invoice-gate'
import { PaymentInstructionCard } from './PaymentInstructionCard'
import { ReviewLink } from './ReviewLink'
import type { InvoiceWrites } from './use-invoice-writes'

interface GateViewProps {
  gate: AppointmentInvoiceGate
  appointmentId: string
  phone?: string | null
  /** The payment request whose instructions show. */
  request?: PaymentRequest
  writes: InvoiceWrites
  disabled: boolean
  onClose: () => void
}

const HIDDEN_REASONS = {
  pending_approval: 'pendingApproval',
  hold: 'hold',
  rejected: 'rejected',
  no_show: 'rejected',
} as const

function Lead({ children }: { children: ReactNode }) {
  return <p className="text-body-2 text-ink-2">{children}</p>
}

/** The next step of an invoice, or why it has none. */
export function InvoicePanelGateView(props: GateViewProps) {
  const { gate, disabled, onClose } = props
  const { t } = useTranslation('finance')
  switch (gate.kind) {
    case 'hidden':
      return <Lead>{t(`invoice.${HIDDEN_REASONS[gate.reason]}`)}</Lead>
    case 'locked':
      return <Lead>{t('invoice.locked')}</Lead>
    case 'settings_required':
      return (
        <>
          <Lead>{t('invoice.settingsMissing')}</Lead>
          <Button asChild tinted>
            <Link to={withReturnTo('/finance/settings', visitInvoicePath(props.appointmentId))}>
              {t('invoice.openSettings')}
            </Link>
          </Button>
        </>
      )
    case 'cancellation':
      return <CancelledDepositChoice {...props} />
    case 'cancellation_done':
      return (
        <Lead>
          {t('invoice.cancelDone')} <FinanceStatusBadge status={gate.outcome} />
        </Lead>
      )
    case 'close':
      return (
        <>
          <Lead>{t('invoice.closeLead')}</Lead>
          <Button disabled={disabled} onClick={onClose}>
            {t('invoice.close')}
          </Button>
        </>
      )
    case 'review':
      return props.request && <DeclaredRequest request={props.request} appointmentId={props.appointmentId} />
    default:
      return <TransferRequests {...props} />
  }
}

function CancelledDepositChoice({ writes: { decide }, disabled }: GateViewProps) {
  const { t } = useTranslation('finance')
  const choose = (action: NonNullable<typeof decide.variables>) => ({
    disabled: disabled || decide.isPending,
    loading: decide.isPending && decide.variables === action,
    onClick: () => void decide.send(action),
  })
  return (
    <>
      <Lead>{t('invoice.cancelLead')}</Lead>
      <div className="flex flex-col gap-2">
        <Button {...choose('KEEP_DEPOSIT')}>{t('invoice.cancelKeep')}</Button>
        <Button variant="outline" {...choose('REFUND_DEPOSIT')}>
          {t('invoice.cancelRefund')}
        </Button>
      </div>
    </>
  )
}

function DeclaredRequest({ request, appointmentId }: { request: PaymentRequest; appointmentId: string }) {
  const { t } = useTranslation('finance')
  return (
    <>
      <Lead>{t('invoice.reviewFirst')}</Lead>
      <PaymentInstructionCard request={request} />
      <p className="text-caption text-ink-3">{t('invoice.balanceUnchanged')}</p>
      <ReviewLink requestId={request.id} appointmentId={appointmentId} />
    </>
  )
}

function TransferRequests({ gate, appointmentId, phone, request, writes, disabled }: GateViewProps) {
  const { t } = useTranslation('finance')
  const slug = useWorkspace().businessMeta?.slug
  const payUrl =
    request && buildAppointmentPayUrl({ slug, appointmentId, requestId: request.id, status: request.status })
  const ask = (kind: NonNullable<typeof writes.request.variables>) => ({
    disabled: disabled || writes.request.isPending,
    loading: writes.request.isPending && writes.request.variables === kind,
    onClick: () => void writes.request.send(kind),
  })
  const copy = async (url: string) => {
    if (await writeClipboardText(url)) toast.success(t('invoice.copied'))
    else toast.error(t('invoice.copyFailed'))
  }
  return (
    <>
      {phone && (
        <FinanceLine label={t('invoice.phone')}>
          <bdi dir="ltr">{maskMiddleDigits(phone)}</bdi>
        </FinanceLine>
      )}
      {request && <PaymentInstructionCard request={request} />}
      <p className="text-caption text-ink-3">
        {t('invoice.reuseHint')} {t('invoice.balanceUnchanged')}
      </p>
      <div className="flex flex-col gap-2 empty:hidden">
        {gate.kind !== 'existing' && (
          <Button tinted {...ask('settlement')}>
            {t('invoice.create')}
          </Button>
        )}
        {gate.kind === 'deposit_or_settlement' && (
          <Button variant="outline" {...ask('deposit')}>
            {t('invoice.createDeposit')}
          </Button>
        )}
        {payUrl && (
          <Button variant="ghost" onClick={() => void copy(payUrl)}>
            <Copy aria-hidden />
            {t('invoice.manualShare')}
          </Button>
        )}
        {request && <ReviewLink requestId={request.id} appointmentId={appointmentId} variant="ghost" />}
      </div>
      <p className="text-caption text-ink-3">{t('invoice.notGateway')}</p>
    </>
  )
}
