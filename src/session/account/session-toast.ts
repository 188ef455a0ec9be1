import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'

let lastToasted: SessionNext | null = null

/** Says once why the user can't go on; after any other step it would say so again. */
export function showSessionToast(next: SessionNext): void {
  if (next === lastToasted) return
  lastToasted = next
  if (next === SessionNext.Reauth) toast.error(i18n.t('auth:session.reauth'))
  else if (next === SessionNext.ContactSupport) toast.error(i18n.t('auth:session.contactSupport'))
}

export function forgetSessionToast(): void {
  lastToasted = null
}
