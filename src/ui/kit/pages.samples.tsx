/*
 * Builds titled, ready-to-render elements for page-level parts: loading placeholders, load-more
 * footers, confirm and leave sheets, search, filters, action sheets, choices and notices. Server
 * work is imitated with timers, so the waiting and failing states can be reached without a
 * network. Each interactive sample keeps its own state and feeds it to a controlled component,
 * which reports back through callbacks. The leave sample is the exception, as it also goes through
 * the shared navigation guard store.
 */
import { CalendarX, Info, Pencil, Phone, Trash2, TriangleAlert } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Amount } from '../Amount'
import { Button } from '../Button'
import { ChoiceButton } from '../ChoiceButton'
import { SearchInput } from '../fields/SearchInput'
import { Switch } from '../fields/Switch'
import { FilterCard } from '../filters/FilterCard'
import { FilterMenu } from '../filters/FilterMenu'
import { FilterGroup, FilterOption } from '../filters/FilterOptions'
import { InlineNotice } from '../InlineNotice'
import { LoadMore, type MoreRows } from '../lists/LoadMore'
import { useNavigationLeaveGuard } from '../navigation-leave-guard'
import { CardSkeleton, FormSkeleton, ListSkeleton } from '../Placeholders'
import { Progress } from '../Progress'
import { Section } from '../Section'
import { PageLead } from '../screens/PageLead'
import { ActionSheet } from '../sheets/ActionSheet'
import { ConfirmSheet } from '../sheets/ConfirmSheet'
import { LeaveSheet } from '../sheets/LeaveSheet'

/**
 * How long the imitated requests last, in milliseconds: 1.5 seconds, for both the load-more and
 * the confirm sample.
 */
const WAIT_MS = 1500

/** A next page that takes a moment and fails. */
function MoreSample({ from }: { from: MoreRows['state'] }) {
  // from only sets the starting state at mount; a later change of the prop would not move it.
  const [state, setState] = useState(from)
  // The cycle never reaches a success: offered goes to loading and then failed, and pressing again
  // from failed repeats loading and failed.
  const load = () => {
    setState('loading')
    setTimeout(() => setState('failed'), WAIT_MS)
  }
  return <LoadMore more={{ state, load }} label="مشاهده بیشتر" />
}

function ConfirmSample({ confirmLabel }: { confirmLabel: string }) {
  // One value instead of separate open and sending flags, so a closed sheet that is still sending
  // cannot be expressed.
  const [step, setStep] = useState<'closed' | 'asking' | 'sending'>('closed')
  // The sheet stays open during the wait because open is true for both asking and sending. Once
  // the timer sets closed, it shuts by itself, as after a finished request.
  const send = () => {
    setStep('sending')
    setTimeout(() => setStep('closed'), WAIT_MS)
  }
  // write is made from step: isPending and isRunning are both true only while sending, and
  // withdraw is empty because there is no request to call back. onOpenChange ignores its argument,
  // so any report from the sheet leads to closed; opening happens only through the button.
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
        write={{ isPending: step === 'sending', isRunning: step === 'sending', withdraw: () => {} }}
        onConfirm={send}
      />
    </>
  )
}

/** The button plays the router's part. */
function LeaveSample() {
  // Starts dirty, so the leave question can be tried at once. The switch changes it, and
  // LeaveSheet receives it as when.
  const [isDirty, setIsDirty] = useState(true)
  const [hasLeft, setHasLeft] = useState(false)
  // Either leaves at once or hands the decision over. With an active guard, proceed is stored as
  // pending and hasLeft stays false until someone calls it; without one, proceed runs right away.
  const go = () => {
    // getState reads the store at the moment of the press. The component does not subscribe, so
    // guard changes cause no render here, and the handler still sees the current value.
    const { active, setPending } = useNavigationLeaveGuard.getState()
    const proceed = () => setHasLeft(true)
    if (active) setPending({ proceed, reset: () => {} })
    else proceed()
  }
  // Leaving is shown by drawing something else, which unmounts the section and its LeaveSheet.
  // This component itself stays mounted, so isDirty keeps its value when the user returns to the
  // form. The return must stay below the useState calls, as hooks have to run in the same order on
  // every render.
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
        write={null}
        title="تغییرات ذخیره نشده"
        description="با خروج، این تغییرات کنار گذاشته می‌شود."
        leaveLabel="خروج بدون ذخیره"
      />
    </Section>
  )
}

/**
 * as const keeps the values as literals, which is what lets Status be derived from them. Without
 * it, value would widen to string.
 */
const STATUSES = [
  { value: 'all', label: 'همه' },
  { value: 'active', label: 'فعال' },
  { value: 'inactive', label: 'غیرفعال' },
] as const
/**
 * Works out to 'all' | 'active' | 'inactive', and follows STATUSES when an entry is added or
 * removed.
 */
type Status = (typeof STATUSES)[number]['value']

function SearchSample() {
  const [search, setSearch] = useState('')
  // Changed only through onApply, so this is the applied filter and not a choice still being made
  // in the menu.
  const [status, setStatus] = useState<Status>('active')
  return (
    <div className="flex flex-col gap-3">
      <PageLead action={<Button size="xs">راهنما</Button>}>پرسنل سالن و دسترسی‌های هر یک</PageLead>
      <div className="flex gap-2">
        <FilterMenu
          label="فیلتر پرسنل"
          hint="وضعیت پرسنل"
          title="فیلتر پرسنل"
          description="فهرست را کوتاه‌تر کنید."
          question="وضعیت"
          cancelLabel="انصراف"
          applyLabel="اعمال"
          options={STATUSES}
          value={status}
          onApply={setStatus}
        />
        <SearchInput label="جستجوی پرسنل" value={search} onChange={setSearch} />
      </div>
    </div>
  )
}

const SERVICES = ['کوتاهی مو', 'رنگ ریشه', 'مانیکور']

function FilterSample() {
  // The filter in force, which the summary is made from. It changes only on apply.
  const [applied, setApplied] = useState(['رنگ ریشه'])
  // The ticks inside the sheet. Ticking مانیکور makes the draft hold two services while the
  // summary still names one, until apply copies the draft over.
  const [draft, setDraft] = useState(applied)
  // Opening copies applied into draft, which drops ticks left from a sheet closed without
  // applying. The two can then be the same array, so onChange has to build a new one: changing
  // draft in place would alter applied too. New ticks go to the end, so the summary follows the
  // order of ticking, not that of SERVICES. An empty choice gives a null summary.
  return (
    <FilterCard
      texts={{
        title: 'فیلترها',
        button: 'تغییر',
        buttonName: 'تغییر فیلترها',
        buttonHint: 'خدمت',
        sheetTitle: 'فیلترها',
        sheetDescription: 'تنها این خدمات دیده شوند.',
        apply: 'اعمال',
        cancel: 'انصراف',
      }}
      summary={applied.length > 0 ? applied.join('، ') : null}
      onOpen={() => setDraft(applied)}
      onApply={() => setApplied(draft)}
    >
      <FilterGroup title="خدمت">
        {SERVICES.map((service) => (
          <FilterOption
            key={service}
            type="checkbox"
            label={service}
            isChosen={draft.includes(service)}
            onChange={() =>
              setDraft(draft.includes(service) ? draft.filter((one) => one !== service) : [...draft, service])
            }
          />
        ))}
      </FilterGroup>
    </FilterCard>
  )
}

function ActionsSample() {
  const [isOpen, setIsOpen] = useState(false)
  // Shared by all three actions: pressing any of them just closes the sheet. The sheet can also
  // report its own changes through onOpenChange.
  const close = () => setIsOpen(false)
  return (
    <>
      <Button variant="outline" onClick={() => setIsOpen(true)}>
        کارهای این نوبت
      </Button>
      <ActionSheet
        open={isOpen}
        onOpenChange={setIsOpen}
        title="سارا امینی"
        description="کوتاهی مو، ساعت ۱۱:۳۰"
        actions={[
          { label: 'تماس با مشتری', icon: Phone, onPress: close },
          { label: 'ویرایش نوبت', icon: Pencil, onPress: close },
          { label: 'لغو نوبت', icon: Trash2, isDestructive: true, onPress: close },
        ]}
      />
    </>
  )
}

function ChoiceSample() {
  // A single string, so at most one button is chosen, and pressing the chosen one again leaves it
  // chosen. The starting value must match an entry of SERVICES, or no button would be marked.
  const [chosen, setChosen] = useState('رنگ ریشه')
  return (
    <div className="flex flex-wrap gap-2">
      {SERVICES.map((service) => (
        <ChoiceButton key={service} isChosen={service === chosen} onClick={() => setChosen(service)}>
          {service}
        </ChoiceButton>
      ))}
    </div>
  )
}

/**
 * Samples used twice here, such as MoreSample and ConfirmSample, are separate instances with
 * separate state and timers. The progress bar is mirrored by -scale-x-100, so its fill runs from
 * the opposite side.
 */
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
  { title: 'جستجو و فیلتر', node: <SearchSample /> },
  { title: 'کارت فیلتر', node: <FilterSample /> },
  { title: 'کارهای یک چیز', node: <ActionsSample /> },
  { title: 'یکی از چند دکمه', node: <ChoiceSample /> },
  {
    title: 'یادداشت درون صفحه',
    node: (
      <div className="flex flex-col gap-3">
        <InlineNotice icon={<Info />} message="این خدمت پس از ذخیره در صفحه نوبت‌گیری دیده می‌شود." />
        <InlineNotice variant="warning" icon={<CalendarX />} title="۳ نوبت آینده" message="این نوبت‌ها لغو می‌شوند." />
        <InlineNotice variant="danger" icon={<TriangleAlert />} message="این کار برگشت ندارد." />
      </div>
    ),
  },
  {
    title: 'مبلغ و پیشرفت',
    node: (
      <Section className="flex flex-col gap-3">
        <Amount rials={32_000_000} />
        <Progress aria-label="پیشرفت ارسال" value={40} className="h-1.5 -scale-x-100 rounded-full" />
      </Section>
    ),
  },
]
