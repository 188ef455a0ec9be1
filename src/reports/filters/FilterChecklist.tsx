import { memo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { Loaded } from '@/shell/page/Loaded'
import { FilterOption } from '@/ui/filters/FilterOptions'
import { EndWatch } from '@/ui/lists/EndWatch'
import { ListSkeleton } from '@/ui/Placeholders'
import type { FilterChoice, FilterOptions } from './filter-options.query'

/** A choice is added at the end, so the list keeps the order in which it was ticked. */
export const toggleId = (ids: string[], id: string): string[] =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]

interface Ticks {
  ids: string[]
  /** Keep it the same from render to render: then a tick draws its own row anew and no other. */
  onToggle: (id: string) => void
}

interface FilterChecklistProps extends Ticks {
  options: FilterOptions
  emptyMessage: string
}

export function FilterChecklist({ options, emptyMessage, ...ticks }: FilterChecklistProps) {
  const { t } = useTranslation('reports')
  const isRefused = getHttpStatus(options.error) === 403
  return (
    <Loaded
      query={options}
      placeholder={<ListSkeleton rows={3} leading="none" lines={1} />}
      size="compact"
      retriesRefusal
      failure={{ title: t(isRefused ? 'filters.optionsRefused' : 'filters.optionsFailed'), description: null }}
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

/** As many as fill the drawer. The others come with scrolling: every row in the page makes each frame dearer. */
const ROWS_AT_ONCE = 16

function Rows({ list, ids, onToggle }: Ticks & { list: FilterChoice[] }) {
  const [count, setCount] = useState(ROWS_AT_ONCE)
  return (
    <div className="relative divide-y divide-hairline">
      {list.slice(0, count).map((choice) => (
        <Row key={choice.id} {...choice} isChosen={ids.includes(choice.id)} onToggle={onToggle} />
      ))}
      {count < list.length && <EndWatch key={count} className="h-60" onNear={() => setCount(count + ROWS_AT_ONCE)} />}
    </div>
  )
}

const Row = memo(({ id, onToggle, ...option }: FilterChoice & Pick<Ticks, 'onToggle'> & { isChosen: boolean }) => (
  <FilterOption {...option} type="checkbox" onChange={() => onToggle(id)} />
))
