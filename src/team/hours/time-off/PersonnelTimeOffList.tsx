import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useBlockedTimesListQuery, useDeleteBlockedTimeMutation } from '@/session/salon/blocked-times.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useWrite } from '@/session/writes/use-write'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { Loaded } from '@/shell/page/Loaded'
import { Button } from '@/ui/Button'
import { ActionList } from '@/ui/lists/ActionList'
import { SwipeableList } from '@/ui/lists/SwipeableList'
import { ListSkeleton } from '@/ui/Placeholders'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { PersonnelTimeOffRow } from './PersonnelTimeOffRow'
import { blockedTimeEditPath, filterBlockedTimesByPersonnel, personalBlockedTimeCreatePath } from './scheduling-routes'

interface TimeOffProps {
  personnelId: string
  /** Where the form leads back to. */
  returnTo: string
}

export function AddTimeOffButton({ personnelId, returnTo, label }: TimeOffProps & { label: string }) {
  return (
    <Button asChild variant="secondary" size="xs" className="gap-1 [&_svg]:size-4">
      <Link to={personalBlockedTimeCreatePath(personnelId, returnTo)}>
        <Plus aria-hidden />
        {label}
      </Link>
    </Button>
  )
}

/** A member's blocked times, past ones too. The rows reach the edges of the caller's card. */
export function PersonnelTimeOffList({ personnelId, returnTo, empty }: TimeOffProps & { empty: ReactNode }) {
  const { t } = useTranslation(['schedule', 'blockedTimes'])
  const navigate = useNavigate()
  const businessId = useBusinessId()
  const blocks = useBlockedTimesListQuery({ businessId })
  const asked = useSheetSubject<BlockedTime>()
  const remove = useWrite(useDeleteBlockedTimeMutation(), { open: asked.isOpen })
  const { subject } = asked
  return (
    <>
      <Loaded
        query={blocks}
        size="compact"
        placeholder={<ListSkeleton lines={3} />}
        failure={{ title: t('timeOff.list.errorTitle') }}
      >
        {(all) => {
          const own = filterBlockedTimesByPersonnel(all, personnelId)
          if (own.length === 0) return empty
          return (
            <SwipeableList>
              <ActionList
                showDividers
                items={own}
                getKey={({ id }) => id}
                renderItem={(block) => (
                  <PersonnelTimeOffRow
                    block={block}
                    onEdit={() => navigate(blockedTimeEditPath(block.id, returnTo))}
                    onDelete={() => asked.show(block)}
                  />
                )}
              />
            </SwipeableList>
          )
        }}
      </Loaded>
      {subject && (
        <ConfirmSheet
          open={asked.isOpen}
          onOpenChange={asked.setIsOpen}
          title={t('timeOff.delete.title')}
          description={t('timeOff.delete.description')}
          confirmLabel={t('timeOff.delete.confirm')}
          cancelLabel={t('timeOff.delete.cancel')}
          busyLabel={t('blockedTimes:delete.submitting')}
          write={remove.variables?.id === subject.id ? remove : null}
          onConfirm={() =>
            void remove.send(
              { businessId, id: subject.id },
              { success: t('timeOff.delete.success'), onDone: () => asked.setIsOpen(false) },
            )
          }
        >
          <p className="text-center font-semibold text-body-2 wrap-anywhere sm:text-start">{subject.title}</p>
        </ConfirmSheet>
      )}
    </>
  )
}
