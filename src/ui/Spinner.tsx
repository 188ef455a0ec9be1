import { LoaderCircle, type LucideProps } from 'lucide-react'
import { joinClassNames } from '@/shared/class-names'

/** For the eye only: what is busy says so itself. */
export function Spinner({ className, ...props }: LucideProps) {
  return <LoaderCircle aria-hidden className={joinClassNames('animate-spin', className)} {...props} />
}
