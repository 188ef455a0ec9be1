/*
 * Shows one member's blocked times, with ways to add, edit and delete them. Adding and editing
 * leave the page through go, with returnTo handed to the path builder. Deleting stays on the page:
 * a row hands its block to asked, and that subject both opens the confirmation and names the
 * target of the write.
 */
import '@/texts/blockedTimes'
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useRecordWrite } from '@/session/writes/record-write'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'
import { Loaded } from '@/shell/page/Loaded'
import { Button, type ButtonProps } from '@/ui/Button'
import { ActionList } from '@/ui/lists/ActionList'
import { SwipeableList } from '@/ui/lists/SwipeableList'
import { ListSkeleton } from '@/ui/Placeholders'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { SideLink } from '@/ui/sheets/SideLink'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { deleteBlockedTimeMutation } from './blocked-time.mutations'
import { useBlockedTimesListQuery } from './blocked-times.query'
import { PersonnelTimeOffRow } from './PersonnelTimeOffRow'
import { blockedTimeEditPath, filterBlockedTimesByPersonnel, personalBlockedTimeCreatePath } from './scheduling-routes'

interface TimeOffProps {
  personnelId: string
  /** Where the form leads back to. */
  returnTo: string
  /** Opens the form, once the page agrees to be left. */
  go: (path: string) => void
}

/**
 * The caller's button props are spread after the defaults, so a given variant, size or className
 * replaces the one set here. A className of the caller's own therefore also drops the icon's gap
 * and size.
 */
export function AddTimeOffButton({
  personnelId,
  returnTo,
  go,
  label,
  ...look
}: TimeOffProps & ButtonProps & { label: string }) {
  return (
    <Button asChild variant="secondary" size="xs" className="gap-1 [&_svg]:size-4" {...look}>
      <SideLink to={personalBlockedTimeCreatePath(personnelId, returnTo)} go={go}>
        <Plus aria-hidden />
        {label}
      </SideLink>
    </Button>
  )
}

/** A member's blocked times, past ones too. The rows reach the edges of the caller's card. */
export function PersonnelTimeOffList({ personnelId, returnTo, go, empty }: TimeOffProps & { empty: ReactNode }) {
  const { t } = useTranslation(['schedule', 'blockedTimes'])
  const businessId = useBusinessId()
  // The query is asked by business alone. The member's share is cut out when the rows are drawn,
  // and the sheet below checks its subject against the uncut list.
  const blocks = useBlockedTimesListQuery({ businessId })
  const asked = useSheetSubject<BlockedTime>()
  const { subject } = asked
  // Hooks must run on every render, so the write is set up even before a row is chosen. It can't
  // be sent in that state, since the sheet that sends it is rendered only with a subject.
  const target = { businessId, id: subject?.id ?? '' }
  const remove = useRecordWrite(deleteBlockedTimeMutation, target, { open: asked.isOpen })
  // The sheet stands beside Loaded and not inside it, so that it stays mounted when the last row
  // goes and the list gives way to empty. It closes when onDone clears the flag, or as soon as the
  // list no longer holds the subject's id.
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
          // Tests the member's share, not the whole list: a business with many blocks still shows
          // empty for a member who has none.
          if (own.length === 0) return empty
          // Neither action of a row changes anything by itself: editing goes to the form, and
          // deleting only chooses the subject, so nothing is sent before the sheet is confirmed.
          return (
            <SwipeableList>
              <ActionList
                showDividers
                items={own}
                getKey={({ id }) => id}
                renderItem={(block) => (
                  <PersonnelTimeOffRow
                    block={block}
                    onEdit={() => go(blockedTimeEditPath(block.id, returnTo))}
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
          // A colleague may have removed it before.
          open={asked.isOpen && blocks.data?.some(({ id }) => id === subject.id) === true}
          onOpenChange={asked.setIsOpen}
          title={t('timeOff.delete.title')}
          description={t('timeOff.delete.description')}
          confirmLabel={t('timeOff.delete.confirm')}
          cancelLabel={t('timeOff.delete.cancel')}
          busyLabel={t('blockedTimes:delete.submitting')}
          write={remove}
          onConfirm={() =>
            void remove.send({ success: t('timeOff.delete.success'), onDone: () => asked.setIsOpen(false) })
          }
        >
          <p className="text-center font-semibold text-body-2 wrap-anywhere sm:text-start">{subject.title}</p>
        </ConfirmSheet>
      )}
    </>
  )
}
