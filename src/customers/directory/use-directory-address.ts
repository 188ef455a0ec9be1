import { useListAddress } from '@/shell/lists/use-list-address'

/** The directory's search and page, and whether it was opened to be searched. */
export function useDirectoryAddress() {
  const address = useListAddress()
  return {
    ...address,
    shouldFocusSearch: address.params.get('focus') === 'search',
    forgetFocus: () => address.write({ focus: '' }),
  }
}
