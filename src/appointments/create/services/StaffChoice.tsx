/*
 * Draws the staff of a visit as a row of radio chips and writes the pick straight to the draft
 * store. The chosen id comes back in as a prop, so a chip is marked only once the owner passes the
 * new value down. The loaded row and its skeleton share one frame, which keeps the caption in
 * place when the staff arrive.
 */
import { type ReactNode, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { getAssignableStaffName } from '@/session/salon/personnel-names'
import { joinClassNames } from '@/shared/class-names'
import type { AssignableStaff } from '@/shared/lib/api/openapi/records/appointments'
import { getInitials } from '@/ui/avatar-choice'
import { Skeleton } from '@/ui/Skeleton'
import { useAppointmentDraftStore } from '../appointment-draft.store'

interface StaffChoiceProps {
  staff: readonly AssignableStaff[]
  /** Absent while any free member will do. */
  chosenId: string | undefined
}

/** Who of those that can do the whole visit does it, or whoever is free. Where only one can, it says who. */
export function StaffChoice({ staff, chosenId = '' }: StaffChoiceProps) {
  const { t } = useTranslation('appointments')
  // Radios with the same name form one group for the arrow keys, and a generated name keeps two
  // such rows on a page apart.
  const group = useId()
  // Selects only the action, so other changes of the draft don't draw this again.
  const choose = useAppointmentDraftStore((draft) => draft.setPersonnelId)
  const anyone = { id: '', name: t('create.personnel.any'), initials: t('create.personnel.anyShort') }
  const members = staff.map((member) => {
    const name = getAssignableStaffName(member)
    return { id: member.id, name, initials: getInitials(name) }
  })
  return (
    <StaffFrame>
      <div
        role="radiogroup"
        aria-label={t('create.personnel.visitAriaLabel')}
        className="-mx-card flex gap-1 overflow-x-auto px-1.75 py-1 [scrollbar-width:none] md:flex-wrap"
      >
        {(members.length > 1 ? [anyone, ...members] : members).map(({ id, name, initials }) => (
          <StaffChip key={id} group={group} name={name} isChosen={id === chosenId} onChoose={() => choose(id)}>
            {initials}
          </StaffChip>
        ))}
      </div>
    </StaffFrame>
  )
}

function StaffFrame({ children }: { children: ReactNode }) {
  const { t } = useTranslation('appointments')
  return (
    <div className="flex min-w-0 flex-col gap-2">
      <p className="text-caption text-ink-3">{t('create.personnel.visitLabel')}</p>
      {children}
    </div>
  )
}

interface StaffChipProps {
  group: string
  name: string
  isChosen: boolean
  onChoose: () => void
  children: ReactNode
}

/**
 * The radio itself is invisible and stretched over the whole chip, so pointer and keyboard work as
 * on a native one. Because its own outline is off, the label shows the focus ring instead. The
 * initials are hidden from screen readers, which leaves the name as the label.
 */
function StaffChip({ group, name, isChosen, onChoose, children }: StaffChipProps) {
  return (
    <label
      className={joinClassNames(
        'group/chip relative flex w-18 shrink-0 flex-col items-center gap-1.5 rounded-small pt-1 text-center text-ink-2 text-small',
        'has-focus-visible:outline-2 has-focus-visible:outline-accent',
        isChosen && 'text-accent-deep',
      )}
    >
      <input
        type="radio"
        name={group}
        checked={isChosen}
        onChange={onChoose}
        className="absolute inset-0 z-1 cursor-pointer appearance-none outline-none"
      />
      <span
        aria-hidden
        className={joinClassNames(
          'grid size-12 place-items-center rounded-full font-semibold text-body-1 outline-2 outline-offset-2 transition-[background-color,scale] duration-80 group-active/chip:scale-95',
          isChosen ? 'bg-accent-tint outline-accent' : 'bg-disabled-fill outline-transparent',
        )}
      >
        {children}
      </span>
      <span className={joinClassNames('line-clamp-2 font-normal wrap-anywhere', isChosen && 'font-semibold')}>
        {name}
      </span>
    </label>
  )
}

/**
 * The circles have the size of the real chips' circles, so little moves when they are replaced.
 * The status role carries the label, as the shapes have no text.
 */
export function StaffChipsSkeleton() {
  const { t } = useTranslation('appointments')
  return (
    <StaffFrame>
      <div role="status" aria-busy aria-label={t('create.personnel.visitAriaLabel')} className="flex gap-7 py-1 ps-1">
        {['a', 'b', 'c'].map((key) => (
          <div key={key} className="flex flex-col items-center gap-2.5 pt-1">
            <Skeleton className="size-12 rounded-full" />
            <Skeleton className="h-3 w-12 rounded-full" />
          </div>
        ))}
      </div>
    </StaffFrame>
  )
}
