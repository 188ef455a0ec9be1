import { formatPrice } from '@/shared/money'

/** A figure with its unit, which is smaller and never leaves the line. */
export function WithUnit({ figure, unit }: { figure: string | undefined; unit: string | undefined }) {
  return (
    <span className="whitespace-nowrap">
      {figure} <span className="font-normal text-caption text-ink-3">{unit}</span>
    </span>
  )
}

export function Amount({ rials = 0 }: { rials: number | undefined }) {
  const [figure, unit] = formatPrice(rials).split(' ')
  return <WithUnit figure={figure} unit={unit} />
}
