/*
 * Loads the feedback settings of the current business and lays out its two blocks, the survey and
 * the public review addresses. FEEDBACK_MANAGE is checked before the query is mounted. Once
 * settings are there, the form component creates the state of the review form and shares parts of
 * it with both blocks, while the survey block keeps its own.
 */
import { useTranslation } from 'react-i18next'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import type { FeedbackSettings } from '@/shared/lib/api/openapi/records/feedback'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { CardSkeleton, FormSkeleton } from '@/ui/Placeholders'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { PermissionDeniedPage } from '@/ui/screens/PermissionDeniedPage'
import { SettingsPageBody } from '@/ui/screens/SettingsPageBody'
import { useFeedbackSettingsQuery } from '../data/feedback.query'
import { settingsWriteKey } from './feedback-settings.mutations'
import { PublicReviewBlock } from './PublicReviewBlock'
import { SurveyBlock } from './SurveyBlock'
import { usePublicReviewForm } from './use-public-review-form'

export function FeedbackSettingsPage() {
  return useHasPermission(PERMISSIONS.FEEDBACK_MANAGE) ? <FeedbackSettingsBody /> : <PermissionDeniedPage />
}

function FeedbackSettingsBody() {
  const { t } = useTranslation('feedback')
  // A load may succeed and still bring no settings; the body then shows the connection error with
  // a retry, since neither block can work without stored values.
  const settings = useFeedbackSettingsQuery(useBusinessId())
  const placeholder = (
    <>
      <FormSkeleton fields={['textarea', 'field', 'field']} action={false} />
      <CardSkeleton block="h-40" />
    </>
  )
  return (
    <Container>
      <SettingsPageBody description={t('settings.description')}>
        <Loaded query={settings} placeholder={placeholder}>
          {(stored) =>
            stored ? <FeedbackSettingsForm settings={stored} /> : <ConnectionErrorState onRetry={settings.refetch} />
          }
        </Loaded>
      </SettingsPageBody>
    </Container>
  )
}

/** Each block keeps its own edits: saving one never touches the other. */
function FeedbackSettingsForm({ settings }: { settings: FeedbackSettings }) {
  // Held here and not inside PublicReviewBlock because the survey block needs `tellFailure` from
  // it: a failed autosave and a failed save are reported through the same function.
  const reviews = usePublicReviewForm(settings)
  // The key is the common start of both blocks' write keys, so this is about a settings write of
  // either block, not only the reviews.
  const { isRunning: isSaving } = usePendingWrites({ mutationKey: settingsWriteKey(useBusinessId()) })
  return (
    <>
      <SurveyBlock settings={settings} onFailed={reviews.tellFailure} />
      <PublicReviewBlock form={reviews} settings={settings} isSaving={isSaving} />
    </>
  )
}
