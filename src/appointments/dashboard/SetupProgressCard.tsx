/*
 * Shows the first steps of a new business with a count and a bar, and vanishes once they are
 * complete. SETUP_STEPS holds what is fixed about each step, `progress` tells which are done, and
 * the member's permissions tell which can be opened. Nothing is loaded here; the page passes in
 * the progress and the way to navigate.
 */
import { CalendarPlus, Check, ChevronLeft, Scissors, UserPlus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { toPersianDigits } from '@/shared/digits'
import { ActionList, ActionListItem } from '@/ui/lists/ActionList'
import { Progress } from '@/ui/Progress'
import { Section } from '@/ui/Section'
import { buildAppointmentCreatePath } from '../create-paths'
import type { SetupProgress } from './setup-progress.query'

/**
 * `as const` keeps `id` and `doneKey` as literal types, so that `progress[step.doneKey]` is
 * checked. A new step needs a flag in SetupProgress and texts under its id. The total comes from
 * `progress.totalSteps`, not from the length of this list, so the two must agree.
 */
const SETUP_STEPS = [
  {
    id: 'service',
    doneKey: 'hasService',
    path: '/services/create',
    permission: PERMISSIONS.SERVICE_CREATE,
    icon: <Scissors />,
  },
  {
    id: 'customer',
    doneKey: 'hasCustomer',
    path: '/customers/create',
    permission: PERMISSIONS.CUSTOMER_CREATE,
    icon: <UserPlus />,
  },
  {
    id: 'appointment',
    doneKey: 'hasAppointment',
    path: buildAppointmentCreatePath(),
    permission: PERMISSIONS.APPOINTMENT_CREATE,
    icon: <CalendarPlus />,
  },
] as const

type SetupStep = (typeof SETUP_STEPS)[number]

interface SetupProgressCardProps {
  progress: SetupProgress
  onOpenStep: (path: string) => void
}

/** Leads a new business to its first visit. */
export function SetupProgressCard({ progress, onOpenStep }: SetupProgressCardProps) {
  const { t } = useTranslation('dashboard')
  const { hasPermission } = usePermissions()
  // Unknown is treated like complete: a failed read must not tell a running business to start from
  // nothing.
  if (progress.isLoading || progress.isUnknown || progress.isComplete) return null
  // These are texts in Persian digits for the labels; the bar is reckoned from the plain numbers.
  const counts = { completed: toPersianDigits(progress.completedCount), total: toPersianDigits(progress.totalSteps) }
  // With one of three steps done the bar gets Math.round(33.3) = 33, with two 67. The negative
  // scale mirrors it, so that it fills from the opposite side.
  return (
    <Section
      flush
      title={t('setupProgress.title')}
      subtitle={<span className="block text-pretty">{t('setupProgress.subtitle')}</span>}
      action={<span className="font-semibold text-caption text-ink-2">{t('setupProgress.progressLabel', counts)}</span>}
    >
      <Progress
        value={Math.round((progress.completedCount / progress.totalSteps) * 100)}
        aria-label={t('setupProgress.progressAria', counts)}
        className="-scale-x-100"
      />
      <ActionList
        items={SETUP_STEPS}
        getKey={({ id }) => id}
        renderItem={(step) => (
          <SetupStepRow
            step={step}
            isDone={progress[step.doneKey]}
            onOpen={hasPermission(step.permission) ? () => onOpenStep(step.path) : undefined}
          />
        )}
      />
    </Section>
  )
}

interface SetupStepRowProps {
  step: SetupStep
  isDone: boolean
  /**
   * Left out when the member lacks the step's permission; the row then has neither arrow nor
   * click.
   */
  onOpen?: () => void
}

function SetupStepRow({ step: { id, icon }, isDone, onOpen }: SetupStepRowProps) {
  const { t } = useTranslation('dashboard')
  const title = t(`setupProgress.steps.${id}.title`)
  // A finished step ignores `onOpen`, so it leads nowhere even for those who may create another.
  if (isDone) {
    return (
      <ActionListItem
        grouped
        leadingIcon={<Check />}
        title={title}
        titleClassName="font-normal text-ink-3"
        badge={<span className="text-caption text-settled">{t('setupProgress.done')}</span>}
      />
    )
  }
  // Only the service step has a text of its own for members who may not do it. The customer and
  // appointment steps keep their usual description and just lose the arrow.
  const isForOthers = id === 'service' && !onOpen
  return (
    <ActionListItem
      grouped
      leadingIcon={icon}
      leadingIconColor="primary"
      title={title}
      subtitle={t(isForOthers ? 'setupProgress.steps.service.staffHint' : `setupProgress.steps.${id}.description`)}
      trailingIcon={onOpen && <ChevronLeft aria-hidden />}
      onClick={onOpen}
    />
  )
}
