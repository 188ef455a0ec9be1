import { useState } from 'react'
import { useLocation } from 'react-router'
import { ActionList, type ActionListProps } from './ActionList'
import { EndWatch } from './EndWatch'

const ROWS_AT_ONCE = 50

/** How many rows were drawn, by the place in the history. A reload begins anew. */
const drawnBefore = new Map<string, number>()

/**
 * For years of rows that come in one answer: it draws the first ones, and more as the user scrolls. When she comes back
 * to the page, as many are drawn as when she left, or the browser could not take her back to her row.
 */
export function LongActionList<Item>({ items = [], ...list }: Omit<ActionListProps<Item>, 'groups'>) {
  const { key } = useLocation()
  const [count, setCount] = useState(() => drawnBefore.get(key) ?? ROWS_AT_ONCE)
  const drawMore = () => {
    drawnBefore.set(key, count + ROWS_AT_ONCE)
    setCount(count + ROWS_AT_ONCE)
  }
  return (
    <div className="relative">
      <ActionList {...list} items={items.slice(0, count)} />
      {count < items.length && <EndWatch key={count} onNear={drawMore} />}
    </div>
  )
}
