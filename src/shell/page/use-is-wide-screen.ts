import { useMediaQuery } from '@/ui/device/media-query'

/** From here on the menu stands beside the page; the same line as the styles' "lg". */
const WIDE_QUERY = '(min-width: 1024px)'

export function useIsWideScreen(): boolean {
  return useMediaQuery(WIDE_QUERY)
}
