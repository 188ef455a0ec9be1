/*
 * Shows an import from the choice of customers to its result. All state comes from `flow`: without
 * a preview the screen waits for a check, with one it shows the figures and offers the commit, and
 * a result replaces the source, the rows and any failure. The single button at the foot follows
 * the same state, so it and the content above must read the same `flow`. Leaving is held back from
 * the first selection until there is a result.
 */
import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatNumber } from '@/shared/digits'
import { getApiErrorMessage, isOutcomeUnknown, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSection } from '@/ui/fields/FormSection'
import { Section } from '@/ui/Section'
import { Spinner } from '@/ui/Spinner'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { LeaveSheet } from '@/ui/sheets/LeaveSheet'
import { CUSTOMER_PATHS } from '../customer-paths'
import { ImportSummaryCard } from './ImportSummaryCard'
import type { CustomerImport, ImportFailure } from './use-customer-import'

interface CustomerImportScreenProps {
  /**
   * The caller changes the selection through this same object, so the source, the rows and the
   * button stay in step.
   */
  flow: CustomerImport
  /** The block in which the customers are chosen. */
  source: ReactNode
  /** The list of what was chosen. */
  rows: ReactNode
  /**
   * While the caller is still reading its source, the button is disabled and the status line says
   * so, even if a check runs as well.
   */
  isReading?: boolean
}

/** What the imports of a file and of contacts have in common: the check, its figures, the commit. */
export function CustomerImportScreen({ flow, source, rows, isReading = false }: CustomerImportScreenProps) {
  const { t } = useTranslation('customers')
  const { selection, preview, result, failure, isBusy } = flow
  // Busy counts as checking only until there is a preview; after that the button's own spinner
  // shows the work.
  const isChecking = isBusy && !preview
  return (
    <Container className="pb-0">
      <Section flush>
        {result ? (
          <ImportSummaryCard summary={result} isResult />
        ) : (
          <>
            {source}
            {(isReading || isChecking) && (
              <FormSection>
                <p role="status" className="flex items-center gap-2 text-body-2 text-ink-2">
                  <Spinner strokeWidth={1.75} className="size-5 text-accent" />
                  {t(isReading ? 'create.bulk.reading' : 'create.bulk.checking')}
                </p>
              </FormSection>
            )}
            {preview && <ImportSummaryCard summary={preview} />}
            {failure && <FailureLine {...failure} />}
            {rows}
          </>
        )}
      </Section>
      <StickyActionBar>
        <NextStep flow={flow} disabled={isReading} />
      </StickyActionBar>
      <LeaveSheet
        when={selection !== undefined && !result}
        write={flow.ownWrite}
        title={t('create.bulk.discardTitle')}
        description={t('create.bulk.discardDescription')}
        stayLabel={t('create.bulk.keepReviewing')}
        leaveLabel={t('create.bulk.leaveReview')}
      />
    </Container>
  )
}

/** The button stands at the foot, and a long list may have been scrolled through since. */
const bringIntoView = (line: HTMLElement | null) => void line?.scrollIntoView({ block: 'center' })

function FailureLine({ phase, error }: ImportFailure) {
  // An error with an unknown outcome gets no reason, only the general line. Otherwise the
  // service's message is added, or nothing if it is empty.
  const { t } = useTranslation('customers')
  // A refusal says what to do about the file.
  const reason = isOutcomeUnknown(error) ? '' : getApiErrorMessage(error, '')
  // The ref callback is defined outside the component and so stays the same function: the line
  // scrolls into view when it appears, not on each render.
  return (
    <FormSection>
      <div ref={bringIntoView} role="alert" className="flex gap-2 text-body-2 text-danger">
        <CircleAlert aria-hidden strokeWidth={1.75} className="mt-0.5 size-5 shrink-0" />
        <div className="min-w-0 wrap-anywhere">
          <p>{t(isRetryableNetworkError(error) ? 'create.bulk.connectionError' : `create.bulk.${phase}Error`)}</p>
          {reason && <p className="font-semibold">{reason}</p>}
        </div>
      </div>
    </FormSection>
  )
}

/**
 * Chooses the one action that fits the state: a link after the result, the commit after a check,
 * another check after a failed one.
 */
function NextStep({ flow, disabled }: { flow: CustomerImport; disabled: boolean }) {
  const { t } = useTranslation('customers')
  const { preview, result, failure, isBusy, isImporting } = flow
  // The link replaces the finished import in the history, so going back doesn't lead to it again.
  if (result) {
    return (
      <Button asChild className="flex-1">
        <Link to={CUSTOMER_PATHS.hub} replace>
          {t('create.bulk.viewCustomers')}
        </Link>
      </Button>
    )
  }
  // With a preview there must be something to create: 0 gives no button, 3 gives one that names 3.
  // Without a preview only a failure gives one, to check again. A commit that failed keeps its
  // preview, if the flow still has it, and so offers the commit once more.
  if (preview ? preview.created === 0 : !failure) return null
  return (
    <Button
      className="flex-1"
      disabled={disabled}
      loading={isBusy || isImporting}
      onClick={preview ? flow.commit : flow.checkAgain}
    >
      {preview ? t('create.bulk.submit', { total: formatNumber(preview.created) }) : t('create.bulk.retryPreview')}
    </Button>
  )
}
