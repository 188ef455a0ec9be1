/*
 * Shows which part of a paged list is in view and offers buttons to the pages beside it. It keeps
 * no page number of its own: a press reports the wanted page to the caller, who must pass it back
 * as `page`. `usePageStatus` brings counted and uncounted lists to one form, a text and two flags,
 * so the drawing doesn't have to tell them apart.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import type { PaginationMeta } from '@/shared/lib/api/pagination-meta'
import { getPageRange } from './page-range'

/** Of a list that the service doesn't count: it only says whether another page follows. */
interface UncountedPage {
  page: number
  /**
   * The presence of this key marks the list as uncounted, whatever its value, so counted data must
   * not carry it.
   */
  hasMore: boolean
}

export type PaginationProps = (PaginationMeta | UncountedPage) & {
  className?: string
  /**
   * Without it only the text shows.
   */
  onPageChange?: (page: number) => void
  /** For a list that fills its screen: the next part shows from its top. */
  startsAtTop?: boolean
  disabled?: boolean
  previousLabel?: string
  nextLabel?: string
}

interface PageButtonProps {
  label: string
  disabled: boolean
  onClick: () => void
  children: ReactNode
}

/**
 * The label is given to assistive technology as the button's name; the arrows beside the text are
 * hidden from it and turn around in right-to-left pages.
 */
function PageButton({ label, ...props }: PageButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      {...props}
      className="press-area inline-flex h-9 shrink-0 items-center gap-1 rounded-small border border-line bg-surface px-3 font-semibold text-caption text-ink transition-[background-color,scale] duration-120 enabled:hover:bg-sunken focus-ring motion-safe:enabled:active:scale-97 disabled:opacity-50 [&_svg]:size-4 [&_svg]:rtl:rotate-180"
    />
  )
}

/** Which rows show, or without a count, which page. */
function usePageStatus(pages: PaginationMeta | UncountedPage) {
  const { t } = useTranslation('common')
  if ('hasMore' in pages) {
    const { page, hasMore } = pages
    // Page 1 with nothing after it needs no buttons. Page 3 with nothing after it keeps them, for
    // the way back.
    return { text: formatNumber(page), isOnly: page === 1 && !hasMore, isLast: !hasMore }
  }
  const { page, perPage, totalPages, totalItems } = pages
  // Answered before the range is worked out, as an empty list has no first row to name.
  if (totalItems <= 0) return { text: t('pagination.empty'), isOnly: true, isLast: true }
  const { from, to } = getPageRange(page, perPage, totalItems)
  const shown = { from: formatNumber(from), to: formatNumber(to), total: formatNumber(totalItems) }
  // `>=` also covers a page past the end, say page 5 after the list has shrunk to 4: the way
  // forward is shut and the way back stays open.
  return { text: t('pagination.showing', shown), isOnly: totalPages <= 1, isLast: page >= totalPages }
}

/** The foot of a paged list: which part of it shows, and the way to the others. */
export function Pagination({
  className,
  onPageChange,
  startsAtTop = false,
  disabled = false,
  previousLabel,
  nextLabel,
  ...pages
}: PaginationProps) {
  const { t } = useTranslation('common')
  const { page } = pages
  const { text, isOnly, isLast } = usePageStatus(pages)
  // The caller hears first, then the window jumps to the top without waiting for the new rows.
  // Only the window is scrolled, not a scroller inside the page.
  const turnTo = (next: number) => {
    onPageChange?.(next)
    if (startsAtTop) window.scrollTo(0, 0)
  }
  return (
    <nav
      data-slot="pagination"
      aria-label={t('pagination.navLabel')}
      className={joinClassNames(
        'flex w-fit max-w-full items-center gap-3 rounded-card border border-line bg-surface px-4 py-2 text-caption text-ink-2',
        className,
      )}
    >
      <span>{text}</span>
      {onPageChange && !isOnly && (
        <div className="flex shrink-0 items-center gap-2">
          <PageButton
            label={previousLabel ?? t('pagination.previous')}
            disabled={disabled || page <= 1}
            onClick={() => turnTo(page - 1)}
          >
            <ChevronLeft aria-hidden />
            {previousLabel ?? t('pagination.previous')}
          </PageButton>
          <PageButton
            label={nextLabel ?? t('pagination.next')}
            disabled={disabled || isLast}
            onClick={() => turnTo(page + 1)}
          >
            {nextLabel ?? t('pagination.next')}
            <ChevronRight aria-hidden />
          </PageButton>
        </div>
      )}
    </nav>
  )
}
Pagination.displayName = 'Pagination'
