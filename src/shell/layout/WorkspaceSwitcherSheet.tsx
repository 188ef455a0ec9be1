/*
 * Lets the member pick another business in a bottom sheet and switch to it on confirmation. A tap
 * on a row changes just the local choice; `selectBusiness` is called from the confirm button
 * alone. The choice is stored together with the `open` flag and the current business it was made
 * under, and starts over when either of them changes.
 */
import { Check, Store } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import { joinClassNames } from '@/shared/class-names'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { ICON_TONES } from '@/ui/icon-tones'
import { BottomSheet } from '@/ui/sheets/BottomSheet'

/** One's own businesses first, then by name. */
export function sortBusinessesForSwitcher(businesses: readonly BusinessSummary[]): BusinessSummary[] {
  // The copy is needed because `sort` reorders its array in place, and this one belongs to the
  // caller. Where `one` is not owned and `other` is, 1 - 0 gives 1 and `other` goes first. Where
  // both are alike the difference is 0, so `||` moves on to the names, compared by Persian rules.
  return [...businesses].sort(
    (one, other) => Number(other.isOwner) - Number(one.isOwner) || one.name.localeCompare(other.name, 'fa'),
  )
}

export function WorkspaceRoleBadge({ isOwner }: { isOwner: boolean }) {
  const { t } = useTranslation('workspace')
  return <Badge variant={isOwner ? 'default' : 'secondary'}>{t(isOwner ? 'hub.ownerBadge' : 'hub.memberBadge')}</Badge>
}

interface WorkspaceSwitcherSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function WorkspaceSwitcherSheet({ open, onOpenChange }: WorkspaceSwitcherSheetProps) {
  const { t } = useTranslation('workspace')
  const { businessList, currentBusinessId, selectBusiness } = useWorkspace()
  // Whatever was chosen the last time, the sheet opens on the business that is open.
  const [choice, setChoice] = useState({ open, currentBusinessId, chosenId: currentBusinessId })
  // Setting state during render makes React render again at once, before the stale choice reaches
  // the screen. The new state matches both values, so the condition is false the next time and
  // there is no loop. If A is current and B was tapped, closing the sheet changes `open` and
  // `chosenId` returns to A.
  if (choice.open !== open || choice.currentBusinessId !== currentBusinessId) {
    setChoice({ open, currentBusinessId, chosenId: currentBusinessId })
  }
  const { chosenId } = choice

  const close = () => onOpenChange(false)
  // The button is disabled without a choice and for the current business, so this runs for a
  // different one. The sheet closes in either case, without waiting for `selectBusiness` to
  // finish.
  const confirm = () => {
    // Looked up anew at the press, since the state keeps just the id. If that business has left
    // the list in the meantime, nothing is selected.
    const business = businessList.find(({ id }) => id === chosenId)
    if (business) selectBusiness(business)
    close()
  }
  return (
    <BottomSheet
      open={open}
      onOpenChange={onOpenChange}
      footer={
        <div className="flex gap-2 *:flex-1">
          <Button variant="outline" onClick={close}>
            {t('switcher.close')}
          </Button>
          <Button disabled={!chosenId || chosenId === currentBusinessId} onClick={confirm}>
            {t('switcher.confirm')}
          </Button>
        </div>
      }
    >
      <header className="pb-4 text-center">
        <h2 className="font-semibold text-title-3">{t('switcher.title')}</h2>
        <p className="text-caption text-ink-3">{t('switcher.description')}</p>
      </header>
      <Card className="divide-y divide-hairline overflow-hidden">
        {sortBusinessesForSwitcher(businessList).map((business) => (
          <WorkspaceSwitcherRow
            key={business.id}
            business={business}
            isCurrent={business.id === currentBusinessId}
            isChosen={business.id === chosenId}
            onChoose={() => setChoice({ open, currentBusinessId, chosenId: business.id })}
          />
        ))}
      </Card>
    </BottomSheet>
  )
}

interface WorkspaceSwitcherRowProps {
  business: BusinessSummary
  /**
   * Current and chosen are separate marks: the current row carries a badge, the chosen one a check
   * and `aria-pressed`. Both fall on one row when the sheet opens, and on two once another row is
   * tapped.
   */
  isCurrent: boolean
  isChosen: boolean
  onChoose: () => void
}

function WorkspaceSwitcherRow({ business, isCurrent, isChosen, onChoose }: WorkspaceSwitcherRowProps) {
  const { t } = useTranslation('workspace')
  const tone = ICON_TONES.primary
  return (
    <button
      type="button"
      aria-pressed={isChosen}
      onClick={onChoose}
      className="flex min-h-16 w-full items-center gap-3 px-card py-2.5 text-start transition-colors duration-120 hover:bg-canvas focus-ring focus-visible:-outline-offset-2 active:bg-sunken"
    >
      <span
        className={joinClassNames(
          'flex size-10 shrink-0 items-center justify-center rounded-control',
          tone.background,
          tone.color,
        )}
      >
        <Store aria-hidden className="size-5" strokeWidth={1.75} />
      </span>
      <span className="flex min-w-0 flex-1 flex-col gap-1">
        <span className="truncate font-semibold text-body-2">{business.name}</span>
        <span className="flex gap-1.5">
          <WorkspaceRoleBadge isOwner={business.isOwner} />
          {isCurrent && <Badge variant="success">{t('switcher.activeBadge')}</Badge>}
        </span>
      </span>
      {isChosen && <Check aria-hidden className="size-5 shrink-0 text-accent" strokeWidth={2} />}
    </button>
  )
}
