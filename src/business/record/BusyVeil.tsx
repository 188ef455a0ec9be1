import { Spinner } from '@/ui/Spinner'

/** Lies over a picture or a map while it is being saved. */
export function BusyVeil() {
  return (
    <span className="absolute inset-0 grid place-items-center bg-white/70">
      <Spinner strokeWidth={1.75} className="size-6 text-accent" />
    </span>
  )
}
