import { type FormEvent, type ReactNode, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { useConnectivity } from '@/session/use-connectivity'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { PageContent } from '@/ui/screens/PageContent'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import type { FinanceForm } from '../data/use-finance-form'
import { FinanceFailureAlert, FinanceOfflineBanner } from './FinanceNotices'
import { IntentQuestionSheet } from './IntentQuestionSheet'

interface FinanceDeskFormProps {
  /** Blocks of `FormSection`. */
  children: ReactNode
  /** What the form sends. */
  write: Pick<FinanceForm, 'isPending' | 'failure' | 'question'>
  onSubmit: () => void
  /** Helps to tell whether an earlier write without an answer is the same. */
  questionNote?: string
  /** The button's label. */
  action: string
  blocked?: boolean
}

/** The frame of the desk's pages with a form. */
export function FinanceDeskForm({ children, write, onSubmit, questionNote, action, blocked }: FinanceDeskFormProps) {
  const { t } = useTranslation('finance')
  const { isOnline } = useConnectivity()
  const formId = useId()
  const isDisabled = write.isPending || blocked || !isOnline
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault()
    if (isDisabled) return
    onSubmit()
    // In a long form a refused field may be out of sight. It is marked once this press is drawn.
    const form = event.currentTarget
    requestAnimationFrame(() => form.querySelector('[data-invalid]')?.scrollIntoView({ block: 'center' }))
  }
  return (
    <div className="flex flex-1 flex-col">
      <PageContent className="gap-3">
        <FinanceOfflineBanner />
        <FinanceFailureAlert failure={write.failure} />
        <Section flush>
          <form id={formId} noValidate onSubmit={submit}>
            {children}
          </form>
        </Section>
      </PageContent>
      <StickyActionBar>
        <Button type="submit" form={formId} className="w-full" disabled={isDisabled} loading={write.isPending}>
          {write.failure?.unknown ? t('desk.retrySame') : action}
        </Button>
      </StickyActionBar>
      <IntentQuestionSheet question={write.question} note={questionNote} />
    </div>
  )
}
