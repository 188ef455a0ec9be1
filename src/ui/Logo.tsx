import { joinClassNames } from '@/shared/class-names'

/** The product's letter on its tile; decoration beside a name that says the same. */
export function Logo({ className }: { className?: string }) {
  return (
    <svg aria-hidden="true" viewBox="0 0 48 48" className={joinClassNames('size-12 shrink-0', className)}>
      <rect width="48" height="48" rx="14" className="fill-accent" />
      <path
        d="M36.2 12 27 16.9c-1.5.8-1.6 2.3-.3 3.2l7.4 5.3c1.7 1.2 2.6 2.7 2.6 4.6 0 3.3-2 5.3-5.4 5.3H17.6c-4 0-6.4-2.3-6.4-6.1v-1.6"
        className="fill-none stroke-white"
        strokeWidth="4.2"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  )
}
