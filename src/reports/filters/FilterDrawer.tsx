/*
 * Holds a report's filters in two stages: what is applied belongs to the parent, what is being
 * edited lies in a zustand store made here. Opening copies the applied filters into the store, the
 * children edit the store, and only the apply button hands its content back through `onApply`.
 * Cancelling or dismissing just closes, and the next opening overwrites what was left.
 */
import { ListFilter } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { createStore, type StoreApi, useStore } from 'zustand'
import { Button } from '@/ui/Button'
import { afterPress } from '@/ui/press/after-press'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'

interface FilterDrawerProps<Filters> {
  /** What the button says. */
  label: ReactNode
  disabled?: boolean
  description: string
  applied: Filters
  cleared: Filters
  /**
   * Serves as a store selector, so it must depend on the filters alone.
   */
  isNarrowed: (filters: Filters) => boolean
  onApply: (filters: Filters) => void
  children: (working: StoreApi<Filters>) => ReactNode
}

/**
 * A filter's button, and its drawer with three ways out. Every opening starts a working copy of what is applied. The
 * copy lies in a store, so that a choice redraws the list of choices alone, not the sheet around it.
 */
export function FilterDrawer<Filters extends object>(props: FilterDrawerProps<Filters>) {
  const { t } = useTranslation(['reports', 'common'])
  const [isOpen, setIsOpen] = useState(false)
  // The initialiser runs once, so the store stays the same object for the component's whole life
  // and later values of `applied` reach it only through `open`.
  const [working] = useState(() => createStore(() => props.applied))
  const open = () => {
    // `setState` merges, so `applied` must carry every key: one left out would keep its value from
    // the last opening.
    working.setState(props.applied)
    setIsOpen(true)
  }
  const apply = () => {
    props.onApply(working.getState())
    setIsOpen(false)
  }
  return (
    <>
      <Button
        variant="outline"
        size="sm"
        disabled={props.disabled}
        onClick={() => afterPress(open)}
        aria-label={t('filters.filterMenuAria')}
        title={t('filters.title')}
      >
        <ListFilter aria-hidden />
        {props.label}
      </Button>
      <ResponsiveDrawer
        open={isOpen}
        onOpenChange={setIsOpen}
        title={t('filters.drawerTitle')}
        description={props.description}
        footer={
          <div className="flex w-full gap-2 *:px-3">
            <ClearButton working={working} cleared={props.cleared} isNarrowed={props.isNarrowed} />
            <Button variant="outline" onClick={() => setIsOpen(false)} className="flex-1">
              {t('common:cancel')}
            </Button>
            <Button onClick={apply} className="flex-2">
              {t('filters.apply')}
            </Button>
          </div>
        }
      >
        <div className="flex flex-col gap-5">{props.children(working)}</div>
      </ResponsiveDrawer>
    </>
  )
}

type ClearButtonProps<Filters> = Pick<FilterDrawerProps<Filters>, 'cleared' | 'isNarrowed'> & {
  working: StoreApi<Filters>
}

function ClearButton<Filters>({ working, cleared, isNarrowed }: ClearButtonProps<Filters>) {
  const { t } = useTranslation('reports')
  // The selector gives a boolean, so this button redraws on a store change only when the answer
  // flips. Clearing alters just the working copy; the report follows after apply.
  const canClear = useStore(working, isNarrowed)
  return (
    <Button variant="ghost" disabled={!canClear} onClick={() => working.setState(cleared)} className="text-body-2">
      {t('filters.clear')}
    </Button>
  )
}
