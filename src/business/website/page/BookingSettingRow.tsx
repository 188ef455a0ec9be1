/*
 * Lays out one setting as a grouped list item, with its title, a description cut after three
 * lines, an optional badge, and the control passed as children in the trailing place.
 */
import type { ReactNode } from 'react'
import { ActionListItem } from '@/ui/lists/ActionList'

interface BookingSettingRowProps {
  title: string
  description: string
  badge?: ReactNode
  /** Its switch. */
  children: ReactNode
}

export function BookingSettingRow({ title, description, badge, children }: BookingSettingRowProps) {
  return (
    <ActionListItem
      grouped
      size="sm"
      className="py-3"
      title={title}
      subtitle={description}
      subtitleClassName="line-clamp-3"
      badge={badge}
      trailingIcon={children}
    />
  )
}
