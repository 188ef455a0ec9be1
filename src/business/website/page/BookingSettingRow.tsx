import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { ActionListItem } from '@/ui/lists/ActionList'

interface BookingSettingRowProps {
  title: string
  description: string
  badge?: ReactNode
  /** Its switch. */
  children: ReactNode
  className?: string
}

export function BookingSettingRow({ title, description, badge, children, className }: BookingSettingRowProps) {
  return (
    <ActionListItem
      grouped
      size="sm"
      className={joinClassNames('py-3', className)}
      title={title}
      subtitle={description}
      subtitleClassName="line-clamp-3"
      badge={badge}
      trailingIcon={children}
    />
  )
}
