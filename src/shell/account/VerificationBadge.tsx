import { CircleCheck, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Badge } from '@/ui/Badge'

/** Tells whether a number or an e-mail address has been confirmed. */
export function VerificationBadge({ verified }: { verified: boolean }) {
  const { t } = useTranslation('profile')
  return verified ? (
    <Badge variant="success">
      <CircleCheck aria-hidden />
      {t('verified')}
    </Badge>
  ) : (
    <Badge variant="secondary" className="text-waiting">
      <TriangleAlert aria-hidden />
      {t('notVerified')}
    </Badge>
  )
}
