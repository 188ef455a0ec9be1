/*
 * Shows the form that creates a business and, once that has succeeded, selects the new business
 * and leads on to the page that waited for one. Name and description live in the form and pass
 * through the schema, while the logo is kept in separate state and joins them only on submit. One
 * write object is shared by the submit handler, which sends it, and the cancel button, which can
 * withdraw it. Selection has to come before navigation, as the destination expects a chosen
 * business.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { useWorkspaceStore } from '@/session/workspace.store'
import { useWrite } from '@/session/writes/use-write'
import { PERSIAN_NAME_REGEX } from '@/shared/persian-name'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSection } from '@/ui/fields/FormSection'
import { TextareaField } from '@/ui/fields/TextareaField'
import { TextField } from '@/ui/fields/TextField'
import type { PendingWrite } from '@/ui/press/pending-write'
import { Section } from '@/ui/Section'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { PageContent } from '@/ui/screens/PageContent'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { WorkspaceSupportTicketsSection } from '@/ui/screens/WorkspaceSupportTicketsSection'
import { PERSIAN_ONLY_MESSAGE } from '../credentials/profile-names'
import { buildWorkspacePath } from '../places/auth-paths'
import { LogoPicker } from './LogoPicker'
import { useReturnTo } from './use-return-to'
import { createWorkspaceMutation } from './workspace.mutations'

/**
 * Trimming comes first, so a name of three spaces becomes '' and fails the minimum of one
 * character. The messages are looked up once, when the module loads. The description may stay
 * empty.
 */
const createWorkspaceSchema = z.object({
  name: z
    .string()
    .trim()
    .min(1, i18n.t('workspace:create.validationName'))
    .regex(PERSIAN_NAME_REGEX, PERSIAN_ONLY_MESSAGE),
  description: z.string().trim(),
})

export function WorkspaceCreatePage() {
  const { t } = useTranslation('workspace')
  const { returnTo, enterBusiness } = useReturnTo()
  const creation = useWrite(useMutation(createWorkspaceMutation))
  // Outside the form, so the schema never sees it; LogoPicker has already checked the size.
  const [logo, setLogo] = useState<File | null>(null)
  const form = useForm({
    resolver: zodResolver(createWorkspaceSchema),
    defaultValues: { name: '', description: '' },
  })
  // React Hook Form keeps this true until whatever the submit handler returns has settled. That is
  // why the handler below returns the result of send: without it the fields would unlock at once.
  const { isSubmitting: isBusy } = form.formState

  // Runs only with values that passed the schema, already trimmed. A description of blanks arrives
  // as '' and is sent as null.
  const create = form.handleSubmit(({ name, description }) =>
    creation.send(
      { name, description: description || null, logo },
      {
        success: t('create.success'),
        onDone: ({ id }) => {
          // Read through getState because this runs in a callback, outside rendering, and needs no
          // subscription.
          useWorkspaceStore.getState().selectBusinessId(id)
          enterBusiness()
        },
      },
    ),
  )

  return (
    <Container className="pb-0">
      <form aria-label={t('create.title')} noValidate onSubmit={create} className="flex flex-1 flex-col">
        <PageContent className="gap-3">
          <Section flush>
            {/* At a desk the blocks stand side by side. */}
            <div className="lg:grid lg:grid-cols-2">
              <FormSection title={t('create.identitySectionTitle')} subtitle={t('create.identitySectionSubtitle')}>
                <TextField
                  control={form.control}
                  name="name"
                  persianDigits
                  label={t('create.nameLabel')}
                  placeholder={t('create.namePlaceholder')}
                  autoComplete="organization"
                  required
                  disabled={isBusy}
                />
                <TextareaField
                  control={form.control}
                  name="description"
                  label={t('create.descriptionLabel')}
                  placeholder={t('create.descriptionPlaceholder')}
                  disabled={isBusy}
                />
              </FormSection>
              <div className="border-hairline border-t lg:border-s lg:border-t-0">
                <FormSection title={t('create.logoSectionTitle')} subtitle={t('create.logoSectionSubtitle')}>
                  <LogoPicker logo={logo} disabled={isBusy} onChange={setLogo} />
                </FormSection>
              </div>
            </div>
          </Section>
          <WorkspaceSupportTicketsSection />
        </PageContent>
        <StickyActionBar>
          <CancelButton returnTo={returnTo} creation={creation} />
          <Button type="submit" className="flex-1" loading={isBusy} busyLabel={t('create.submitting')}>
            {t('create.submit')}
          </Button>
        </StickyActionBar>
      </form>
    </Container>
  )
}

/** Leads to the other businesses. With none, there is nowhere to go: it only takes back what waits for the connection. */
function CancelButton({ returnTo, creation }: { returnTo: string | null; creation: PendingWrite }) {
  const { t } = useTranslation('workspace')
  const isFirstBusiness = useWorkspace().status === 'empty'
  // Any status but 'empty' takes this branch, also one where the list of businesses is not known
  // yet.
  if (!isFirstBusiness) {
    return (
      <GiveUpButton to={buildWorkspacePath(returnTo)} write={creation}>
        {t('create.cancel')}
      </GiveUpButton>
    )
  }
  // Withdrawing makes sense only between sending and running. With nothing pending there is
  // nothing to take back, and a write that is already running gets no button either.
  if (!creation.isPending || creation.isRunning) return null
  return (
    <Button type="button" variant="outline" className="flex-1" onClick={creation.withdraw}>
      {t('create.cancel')}
    </Button>
  )
}
