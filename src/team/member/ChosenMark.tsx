import { Check } from 'lucide-react'

/** The end of a row that can be chosen. It keeps its place while empty, so that the row's text never shifts. */
export function ChosenMark({ isChosen }: { isChosen: boolean }) {
  return <Check aria-hidden className={isChosen ? 'text-accent' : 'invisible'} />
}
