import { Children, type ReactNode } from 'react'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { useSteadyStrip } from '@/ui/lists/use-steady-strip'

/** Cards side by side up to the page's end edge, from which the next one peeks in. */
export function CardScroller({ appointments, children }: { appointments: Appointment[]; children: ReactNode }) {
  const strip = useSteadyRows<HTMLUListElement>(appointments)
  useSteadyStrip(strip, Children.count(children))
  return (
    // Room for the scrollbar: it comes with the cards that need it, and would push the page down.
    <div className="md:-mb-2 md:min-h-38">
      <ul
        ref={strip}
        className="-me-(--page-margin) flex snap-x snap-mandatory gap-2 overflow-x-auto overscroll-x-contain pe-(--page-margin) [--page-margin:--spacing(3)] [scrollbar-width:none] *:w-[calc(100%-1.75rem)] max-md:*:only:w-full *:shrink-0 *:snap-start md:pb-2 md:[--page-margin:max(2rem,(100cqw-1080px)/2)] md:[scrollbar-width:thin] md:*:w-[calc((100%-0.5rem)/2)] xl:*:w-[calc((100%-1rem)/3)]"
      >
        {children}
      </ul>
    </div>
  )
}
