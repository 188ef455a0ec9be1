import { startTransition, useEffect, useEffectEvent, useOptimistic, useState } from 'react'
import { type NavigateOptions, useLocation, useNavigate, useNavigationType } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useDebounce } from '@/ui/use-debounce'
import { changeParams, keepTypedSearch, type ParamChanges, readPage } from './list-params'

/** The business in which the addresses' searches and pages were chosen: in another one they mean nothing. */
let addressOwner: string | undefined

interface Box {
  typed: string | null
  /** The address's search, as it was last drawn. */
  search: string
  /** The last search that went from the box into the address. */
  written: string
}

/**
 * A list's search and page, which live in its address, so that the way back leads to the rows that were left; and the
 * text of the box that leads them. `choices` are the names of what else is chosen there, such as a filter.
 */
export function useListAddress(choices: readonly string[] = []) {
  const businessId = useBusinessId()
  const location = useLocation()
  const navigate = useNavigate()
  // The list shows a choice at the tap; the frame around it, which reads the address too, may follow.
  const [query, showQuery] = useOptimistic(location.search)
  const address = new URLSearchParams(query)
  const nothingChosen = Object.fromEntries(['q', 'page', ...choices].map((name) => [name, '']))
  const isForeign =
    (addressOwner ?? businessId) !== businessId && Object.keys(nothingChosen).some((name) => address.has(name))
  const params = isForeign ? changeParams(address, nothingChosen) : address
  const search = params.get('q')?.trim() ?? ''

  const write = (changes: ParamChanges, options: NavigateOptions = {}) => {
    // The user is on her way to another page, whose address is not to be changed.
    if (window.location.pathname !== location.pathname) return
    // The browser's own address is the newest: two changes may follow each other before the next render.
    const changed = changeParams(new URLSearchParams(window.location.search), changes)
    startTransition(async () => {
      showQuery(changed.toString())
      await navigate({ search: changed.toString() }, { replace: true, state: location.state, ...options })
    })
  }
  const choose = (changes: ParamChanges, options?: NavigateOptions) => {
    addressOwner = businessId
    write({ page: '', ...changes }, options)
  }
  const turnTo = (page: number, options?: NavigateOptions) => choose({ page: page > 1 ? String(page) : '' }, options)

  const leaveForeignAddress = useEffectEvent(() => write(nothingChosen))
  useEffect(() => {
    addressOwner ??= businessId
    if (isForeign) leaveForeignAddress()
  }, [businessId, isForeign])

  const [box, setBox] = useState<Box>({ typed: null, search, written: search })
  const isStepBack = useNavigationType() === 'POP'
  if (box.search !== search) {
    // Whoever goes back quickly does so before the search that this undoes was ever drawn.
    const before = isStepBack ? box.written : box.search
    setBox({ ...box, typed: keepTypedSearch(box.typed, before, search), search })
  }
  const text = box.typed ?? search
  // Right after a step back the settled text is still the old search, and writing that would undo the step.
  const isDue = useDebounce(text) === text && text.trim() !== search
  const writeSearch = useEffectEvent((settled: string) => {
    // A letter may have been typed since the last drawing.
    setBox((latest) => ({ ...latest, written: settled.trim() }))
    choose({ q: settled.trim() })
  })
  useEffect(() => {
    if (isDue) writeSearch(text)
  }, [isDue, text])

  return {
    params,
    search,
    page: readPage(params),
    text,
    setText: (typed: string) => setBox({ ...box, typed, search }),
    write,
    /** Starts the list anew, from its first page. */
    choose,
    /** A page that was opened is a step, which the phone's back undoes. */
    openPage: (next: number) => turnTo(next, { replace: false, state: undefined }),
    replacePage: (next: number) => turnTo(next),
  }
}

/** An old link, or the removal of the last page's only row, leads beyond the end: there, the last page takes over. */
export function useLastPage(
  { page, replacePage }: Pick<ReturnType<typeof useListAddress>, 'page' | 'replacePage'>,
  totalPages: number | undefined,
): boolean {
  const lastPage = Math.max(1, totalPages ?? page)
  const isBeyondEnd = page > lastPage
  const showLastPage = useEffectEvent(() => replacePage(lastPage))
  useEffect(() => {
    if (isBeyondEnd) showLastPage()
  }, [isBeyondEnd])
  return isBeyondEnd
}
