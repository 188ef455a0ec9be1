import { useEffect } from 'react'
import { i18n } from '@/texts'

/** What the browser's tab says: whose app it is, and then what it shows, if that has a name of its own. */
export function useDocumentTitle(page?: string): void {
  useEffect(() => {
    const appName = i18n.t('common:appName')
    document.title = page && page !== appName ? `${appName} - ${page}` : appName
  }, [page])
}
