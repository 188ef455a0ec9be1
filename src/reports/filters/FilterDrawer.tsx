import { ListFilter } from 'lucide-react'
import { memo, type ReactNode, useDeferredValue } from 'react'
import { useTranslation } from 'react-i18next'
import { Loaded } from '@/shell/page/Loaded'
import { afterPress } from '@/ui/after-press'
import { Button, type ButtonProps } from '@/ui/Button'
import { FilterOption } from '@/ui/fields/FilterOptions'
import { ListSkeleton } from '@/ui/Placeholders'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { ResponsiveDrawer } from '@/ui/sheets/ResponsiveDrawer'
import type { FilterChoice, FilterOptions } from './filter-options.query'

// What the reports' filters share: the button, the drawer with its three ways out, and a list to tick.

export function FilterButton({ children, onClick, ...props }: ButtonProps & { onClick: () => void }) {
  const { t } = useTranslation('reports')
  return (
    <Button
      {...props}
      onClick={() => afterPress(onClick)}
      variant="outline"
      size="sm"
      aria-label={t('filters.filterMenuAria')}
      title={t('filters.title')}
    >
      <ListFilter aria-hidden />
      {children}
    </Button>
  )
}

interface FilterDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  description: string
  canClear: boolean
  onClear: () => void
  onApply: () => void
  children: ReactNode
}

export function FilterDrawer({ canClear, onClear, onApply, children, ...drawer }: FilterDrawerProps) {
  const { t } = useTranslation(['reports', 'common'])
  const apply = () => {
    onApply()
    drawer.onOpenChange(false)
  }
  return (
    <ResponsiveDrawer
      {...drawer}
      title={t('filters.drawerTitle')}
      footer={
        <div className="flex w-full gap-2 *:px-3">
          <Button variant="ghost" disabled={!canClear} onClick={onClear} className="text-body-2">
            {t('filters.clear')}
          </Button>
          <Button variant="outline" onClick={() => drawer.onOpenChange(false)} className="flex-1">
            {t('common:cancel')}
          </Button>
          <Button onClick={apply} className="flex-2">
            {t('filters.apply')}
          </Button>
        </div>
      }
    >
      <div className="flex flex-col gap-5">{children}</div>
    </ResponsiveDrawer>
  )
}

/** A choice is added at the end, so the list keeps the order in which it was ticked. */
export const toggleId = (ids: string[], id: string): string[] =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]

interface Ticks {
  ids: string[]
  /** Keep it the same from render to render: then a tick draws one row anew, not two hundred. */
  onToggle: (id: string) => void
}

export function FilterChecklist({
  options,
  emptyMessage,
  ...ticks
}: Ticks & { options: FilterOptions; emptyMessage: string }) {
  const { t } = useTranslation('reports')
  const showFailure = (title: string, onRetry: () => void) => (
    <ConnectionErrorState size="compact" title={title} description={null} onRetry={onRetry} />
  )
  return (
    <Loaded
      query={options}
      placeholder={<ListSkeleton rows={3} leading="none" lines={1} />}
      failure={(retry) => showFailure(t('filters.optionsFailed'), retry)}
      forbidden={showFailure(t('filters.optionsRefused'), () => void options.refetch())}
    >
      {(list) =>
        list.length === 0 ? (
          <p className="px-card py-6 text-center text-caption text-ink-3">{emptyMessage}</p>
        ) : (
          <Rows list={list} {...ticks} />
        )
      }
    </Loaded>
  )
}

/** As many as fill the drawer; it opens with these, and the others follow. */
const FIRST_ROWS = 15

function Rows({ list, ids, onToggle }: Ticks & { list: FilterChoice[] }) {
  return useDeferredValue(list, list.slice(0, FIRST_ROWS)).map((choice) => (
    <Row key={choice.id} {...choice} isChosen={ids.includes(choice.id)} onToggle={onToggle} />
  ))
}

const Row = memo(({ id, onToggle, ...option }: FilterChoice & Pick<Ticks, 'onToggle'> & { isChosen: boolean }) => (
  <FilterOption {...option} type="checkbox" onChange={() => onToggle(id)} />
))
