import { type ReactNode, useState } from 'react'
import { Button } from '../Button'
import { Switch } from '../fields/Switch'
import { LoadMore, type MoreRows } from '../lists/LoadMore'
import { useNavigationLeaveGuard } from '../navigation-leave-guard'
import { CardSkeleton, FormSkeleton, ListSkeleton } from '../Placeholders'
import { Section } from '../Section'
import { ConfirmSheet } from '../sheets/ConfirmSheet'
import { LeaveSheet } from '../sheets/LeaveSheet'

const WAIT_MS = 1500

/** A next page that takes a moment and fails. */
function MoreSample({ from }: { from: MoreRows['state'] }) {
  const [state, setState] = useState(from)
  const load = () => {
    setState('loading')
    setTimeout(() => setState('failed'), WAIT_MS)
  }
  return <LoadMore more={{ state, load }} label="مشاهده بیشتر" />
}

function ConfirmSample({ confirmLabel }: { confirmLabel: string }) {
  const [step, setStep] = useState<'closed' | 'asking' | 'sending'>('closed')
  const send = () => {
    setStep('sending')
    setTimeout(() => setStep('closed'), WAIT_MS)
  }
  return (
    <>
      <Button variant="destructive" tinted onClick={() => setStep('asking')}>
        {confirmLabel}
      </Button>
      <ConfirmSheet
        open={step !== 'closed'}
        onOpenChange={() => setStep('closed')}
        title="«کوتاهی مو» حذف شود؟"
        description="این کار برگشت ندارد."
        confirmLabel={confirmLabel}
        isBusy={step === 'sending'}
        onConfirm={send}
      />
    </>
  )
}

/** The button plays the router's part. */
function LeaveSample() {
  const [isDirty, setIsDirty] = useState(true)
  const [hasLeft, setHasLeft] = useState(false)
  const go = () => {
    const { active, setPending } = useNavigationLeaveGuard.getState()
    const proceed = () => setHasLeft(true)
    if (active) setPending({ proceed, reset: () => {} })
    else proceed()
  }
  if (hasLeft) {
    return (
      <Button variant="outline" onClick={() => setHasLeft(false)}>
        بازگشت به فرم
      </Button>
    )
  }
  return (
    <Section
      title="کار ذخیره‌نشده"
      action={<Switch aria-label="کار ذخیره‌نشده" checked={isDirty} onCheckedChange={setIsDirty} />}
    >
      <Button variant="outline" onClick={go}>
        رفتن به صفحه دیگر
      </Button>
      <LeaveSheet
        when={isDirty}
        title="تغییرات ذخیره نشده"
        description="با خروج، این تغییرات کنار گذاشته می‌شود."
        leaveLabel="خروج بدون ذخیره"
      />
    </Section>
  )
}

export const samples: { title: string; node: ReactNode }[] = [
  {
    title: 'فهرست در حال بارگذاری',
    node: (
      <div className="flex flex-col gap-3">
        <ListSkeleton card rows={2} />
        <ListSkeleton card rows={2} leading="avatar" badge />
        <ListSkeleton card rows={1} leading="none" lines={3} />
      </div>
    ),
  },
  { title: 'فرم در حال بارگذاری', node: <FormSkeleton fields={['field', 'textarea']} /> },
  {
    title: 'کارت در حال بارگذاری',
    node: (
      <div className="flex flex-col gap-3">
        <CardSkeleton />
        <CardSkeleton lines={1} block="h-28" />
      </div>
    ),
  },
  {
    title: 'پای فهرستی که بلندتر می‌شود',
    node: (
      <div className="flex flex-col gap-3">
        <MoreSample from="offered" />
        <MoreSample from="failed" />
      </div>
    ),
  },
  {
    title: 'پرسش پیش از کار بی‌بازگشت',
    node: (
      <div className="flex flex-col gap-3">
        <ConfirmSample confirmLabel="حذف" />
        <ConfirmSample confirmLabel="حذف خدمت و لغو همه نوبت‌های آن" />
      </div>
    ),
  },
  { title: 'پرسش پیش از ترک صفحه', node: <LeaveSample /> },
]
