import { ChevronLeft, ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { formatNumber } from '@/shared/digits'
import type { PaginationMeta } from '@/shared/pagination-meta'
import { getPageRange } from './page-range'

export interface PaginationProps extends PaginationMeta {
  className?: string
  onPageChange?: (page: number) => void
  /** For a list that fills its screen: the next part shows from its top. */
  startsAtTop?: boolean
  disabled?: boolean
}

interface PageButtonProps {
  label: string
  disabled: boolean
  onClick: () => void
  children: ReactNode
}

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

/** The foot of a paged list: which part of it shows, and the way to the others. */
export function Pagination({
  page,
  perPage,
  totalPages,
  totalItems,
  className,
  onPageChange,
  startsAtTop = false,
  disabled = false,
}: PaginationProps) {
  const { t } = useTranslation('common')
  const { from, to } = getPageRange(page, perPage, totalItems)
  const shown = { from: formatNumber(from), to: formatNumber(to), total: formatNumber(totalItems) }
  const isEmpty = totalItems <= 0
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
      <span>{isEmpty ? t('pagination.empty') : t('pagination.showing', shown)}</span>
      {onPageChange && totalPages > 1 && !isEmpty && (
        <div className="flex shrink-0 items-center gap-2">
          <PageButton
            label={t('pagination.previous')}
            disabled={disabled || page <= 1}
            onClick={() => turnTo(page - 1)}
          >
            <ChevronLeft aria-hidden />
            {t('pagination.previous')}
          </PageButton>
          <PageButton
            label={t('pagination.next')}
            disabled={disabled || page >= totalPages}
            onClick={() => turnTo(page + 1)}
          >
            {t('pagination.next')}
            <ChevronRight aria-hidden />
          </PageButton>
        </div>
      )}
    </nav>
  )
}
Pagination.displayName = 'Pagination'
