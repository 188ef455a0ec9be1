import { SlidersHorizontal } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '../Button'
import { Section } from '../Section'
import { ConfirmSheet } from '../sheets/ConfirmSheet'

interface FilterCardProps {
  texts: Record<
    'title' | 'button' | 'buttonName' | 'buttonHint' | 'sheetTitle' | 'sheetDescription' | 'apply' | 'cancel',
    string
  >
  /** What the list is narrowed to; null while it is whole. */
  summary: string | null
  disabled?: boolean
  /** The moment to set the sheet's draft back to what is applied. */
  onOpen: () => void
  onApply: () => void
  /** The sheet's `FilterGroup`s. */
  children: ReactNode
}

/** The card above a list that tells its filter, and the sheet in which that is changed. */
export function FilterCard({ texts, summary, disabled, onOpen, onApply, children }: FilterCardProps) {
  const [isOpen, setIsOpen] = useState(false)
  const open = () => {
    onOpen()
    setIsOpen(true)
  }
  const apply = () => {
    onApply()
    setIsOpen(false)
  }
  return (
    <>
      <Section
        flush
        icon={<SlidersHorizontal aria-hidden />}
        title={texts.title}
        action={
          <Button
            variant="outline"
            size="sm"
            aria-label={texts.buttonName}
            title={texts.buttonHint}
            disabled={disabled}
            onClick={open}
          >
            {texts.button}
            {summary && <span data-slot="filter-dot" className="size-2 rounded-full bg-accent" />}
          </Button>
        }
      >
        {summary && <p className="px-card py-2.5 text-caption text-ink-2">{summary}</p>}
      </Section>
      <ConfirmSheet
        open={isOpen}
        onOpenChange={setIsOpen}
        variant="default"
        title={texts.sheetTitle}
        description={texts.sheetDescription}
        confirmLabel={texts.apply}
        cancelLabel={texts.cancel}
        write={null}
        onConfirm={apply}
      >
        <div className="flex flex-col gap-5">{children}</div>
      </ConfirmSheet>
    </>
  )
}
