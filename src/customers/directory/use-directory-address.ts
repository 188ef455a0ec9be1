import { useEffect, useEffectEvent, useState } from 'react'
import { useLocation, useNavigate, useNavigationType } from 'react-router'
import { useDebounce } from '@/ui/use-debounce'
import {
  type DirectoryChange,
  keepTypedSearch,
  parseCustomerDirectoryParams,
  updateCustomerDirectoryParams,
} from './directory-params'

/** The business in which the address's search and page were chosen: in another one they mean nothing. */
let addressOwner: string | undefined

interface Box {
  typed: string | null
  /** The address's search, as it was last drawn. */
  search: string
  /** The last search that went from the box into the address. */
  written: string
}

/** The directory's search and page, which live in the address, and the text of the box that leads them. */
export function useDirectoryAddress(businessId: string) {
  const location = useLocation()
  const navigate = useNavigate()
  const address = parseCustomerDirectoryParams(new URLSearchParams(location.search))
  const isForeign = (addressOwner ?? businessId) !== businessId && (address.search !== '' || address.page > 1)
  const { search, page } = isForeign ? { search: '', page: 1 } : address

  const write = (change: DirectoryChange, { replace = true } = {}) => {
    // The user is on her way to another page, whose address is not to be changed.
    if (window.location.pathname !== location.pathname) return
    // The browser's own address is the newest: two changes may follow each other before the next render.
    const params = updateCustomerDirectoryParams(new URLSearchParams(window.location.search), change)
    void navigate({ search: params.toString() }, { replace, state: replace ? location.state : undefined })
  }
  const choose: typeof write = (change, options) => {
    addressOwner = businessId
    write(change, options)
  }

  const leaveForeignAddress = useEffectEvent(() => write({ search: '', page: 1, focusSearch: false }))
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
    setBox({ ...box, written: settled.trim() })
    choose({ search: settled, page: 1 })
  })
  useEffect(() => {
    if (isDue) writeSearch(text)
  }, [isDue, text])

  return {
    search,
    page,
    text,
    shouldFocusSearch: address.shouldFocusSearch,
    setText: (typed: string) => setBox({ ...box, typed, search }),
    forgetFocus: () => write({ focusSearch: false }),
    openPage: (next: number) => choose({ page: next }, { replace: false }),
    replacePage: (next: number) => choose({ page: next }),
  }
}
