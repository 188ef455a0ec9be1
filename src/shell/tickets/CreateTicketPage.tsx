/*
 * Shows the form for a new support ticket and sends it. Input passes through the zod schema first;
 * only valid values reach the write, which reports success or failure by message and then leads to
 * the new ticket. While the write is pending, both fields are disabled and the submit button shows
 * it.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useWrite } from '@/session/writes/use-write'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSection } from '@/ui/fields/FormSection'
import { TextareaField } from '@/ui/fields/TextareaField'
import { TextField } from '@/ui/fields/TextField'
import { Section } from '@/ui/Section'
import { GiveUpButton } from '@/ui/screens/GiveUpButton'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { createTicketSchema, MESSAGE_MAX_LENGTH, TITLE_MAX_LENGTH } from './ticket-form'
import { TICKET_PATHS } from './ticket-paths'
import { useCreateTicket } from './tickets.query'

export function CreateTicketPage() {
  const { t } = useTranslation(['tickets', 'common'])
  const navigate = useNavigate()
  // One write object serves the whole form: it sends, its isPending locks the fields, and the
  // cancel button receives it too.
  const create = useWrite(useCreateTicket())
  // Empty strings rather than undefined keep both fields controlled from the first render.
  const { control, handleSubmit } = useForm({
    resolver: zodResolver(createTicketSchema),
    defaultValues: { title: '', message: '' },
  })
  // The callback doesn't run when validation fails. The void drops the promise, so handleSubmit
  // doesn't wait for the write, and the form must go by create.isPending rather than its own
  // submitting state.
  const submit = handleSubmit(
    (values) =>
      void create.send(values, {
        success: t('createSuccess'),
        failure: t('createError'),
        // The ticket takes the form's place in the history, so Back doesn't lead to a form that
        // was already sent.
        onDone: ({ id }) => navigate(TICKET_PATHS.detail(id), { replace: true }),
      }),
  )
  // With noValidate the browser's own checks stay out of the way, and errors come from the schema
  // alone.
  return (
    <Container className="pb-0">
      <form noValidate aria-label={t('createTicket')} onSubmit={submit} className="flex flex-1 flex-col">
        <Section flush>
          <FormSection subtitle={t('createTicketDescription')}>
            <TextField
              control={control}
              name="title"
              label={t('form.title')}
              placeholder={t('form.titlePlaceholder')}
              required
              autoComplete="off"
              maxLength={TITLE_MAX_LENGTH}
              disabled={create.isPending}
            />
            <TextareaField
              control={control}
              name="message"
              label={t('form.message')}
              placeholder={t('form.messagePlaceholder')}
              required
              rows={5}
              maxLength={MESSAGE_MAX_LENGTH}
              disabled={create.isPending}
            />
          </FormSection>
        </Section>
        <StickyActionBar>
          <GiveUpButton to={TICKET_PATHS.list} write={create}>
            {t('common:actions.cancel')}
          </GiveUpButton>
          <Button type="submit" className="flex-1" loading={create.isPending}>
            {t('submit')}
          </Button>
        </StickyActionBar>
      </form>
    </Container>
  )
}
