/*
 * Lists samples of whole-screen and whole-section states: page headers, empty and refused states,
 * lost connections, start-up, results and a settings page. Most entries are plain elements with
 * fixed props. Where a state offers a retry, `RetrySample` wraps it and supplies a handler and a
 * busy flag, so that the button can be tried without a network. The result screens come from a
 * small table that is mapped into entries of the same shape as the others.
 */
import { CalendarPlus, ShieldAlert, UsersRound } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '../Button'
import { InviteFriendsIllustration } from '../illustrations/InviteFriendsIllustration'
import { Section } from '../Section'
import { BootstrapScreen } from '../screens/BootstrapScreen'
import { ConnectionErrorState } from '../screens/ConnectionErrorState'
import { EmptyStatePanel } from '../screens/EmptyStatePanel'
import { PageHeader } from '../screens/PageHeader'
import { ResultScreen, type ResultScreenProps } from '../screens/ResultScreen'
import { SettingsPageBody } from '../screens/SettingsPageBody'
import {
  AccessDeniedState,
  Empty,
  EmptyDescription,
  EmptyHeader,
  EmptyMedia,
  EmptyTitle,
  NotFoundState,
} from '../screens/StateScreen'
import { WorkspaceSupportTicketsSection } from '../screens/WorkspaceSupportTicketsSection'

/**
 * Long enough to strain a header that also carries an icon, a description and a button.
 */
const LONG = 'برنامه کاری پرسنل شعبه مرکزی سالن زیبایی ترنج در هفته پایانی اسفند'

/** A retry that takes a moment and fails again. */
function RetrySample({ children }: { children: (retry: { onRetry: () => void; isRetrying: boolean }) => ReactNode }) {
  // Held by each wrapper for itself, so a retry in one sample leaves the others at rest.
  const [isRetrying, setRetrying] = useState(false)
  // There is no request behind it: the flag is the whole effect, and the error screen stays where
  // it is before, during and after the wait.
  const onRetry = () => {
    setRetrying(true)
    // After 1.5 seconds the flag falls back and the retry is offered again, so the busy look can
    // be seen as often as wanted.
    setTimeout(() => setRetrying(false), 1500)
  }
  // The child is a function, not an element, because the flag must reach it anew at each render.
  // The callers spread the pair straight into their screen, so these two names must match the
  // props of `ConnectionErrorState` and `BootstrapScreen`.
  return children({ onRetry, isRetrying })
}

/**
 * The added `title: string` holds the titles to plain text, since they are also set into the
 * template string that names the sample. An entry with `busy` gets no button: `!result.busy` is
 * then false, which React draws as nothing. The other three leave `busy` out and get the button
 * that leads back.
 */
const RESULTS: (ResultScreenProps & { title: string })[] = [
  { variant: 'success', title: 'پرداخت انجام شد', description: 'اعتبار کیف پول افزایش یافت.' },
  { variant: 'error', title: 'پرداخت انجام نشد', description: 'مبلغی از حساب شما کم نشده است.' },
  { variant: 'pending', title: 'در انتظار پاسخ بانک' },
  { variant: 'info', title: 'در حال بررسی پرداخت', busy: true },
]

/**
 * The order here is the order of the array, with the mapped results spread in between the start-up
 * screens and the settings page. A new result belongs in `RESULTS`, where it gets its wrapper and
 * its button from the mapping; any other state is written out here as an entry of its own.
 */
export const samples: { title: string; node: ReactNode }[] = [
  {
    title: 'سرصفحه',
    node: (
      <div className="flex flex-col gap-7">
        <PageHeader title="مشتریان" description="۵٬۰۰۰ مشتری" action={<Button size="sm">افزودن</Button>} />
        <PageHeader title="پرسنل" icon={<UsersRound />} />
        <PageHeader
          iconVariant="contained"
          icon={<UsersRound />}
          title={LONG}
          description="برنامه این هفته"
          action={<Button size="sm">افزودن</Button>}
        />
        <PageHeader
          iconVariant="contained"
          iconColor="rose"
          icon={<ShieldAlert />}
          title="حساب مسدود است"
          description="با پشتیبانی تماس بگیرید"
        />
      </div>
    ),
  },
  {
    title: 'خالی، با یک کار',
    node: (
      <EmptyStatePanel title="هنوز نوبتی ندارید" description="اولین نوبت را برای شروع کار ثبت کنید.">
        <Button>
          <CalendarPlus aria-hidden />
          ثبت نوبت
        </Button>
      </EmptyStatePanel>
    ),
  },
  {
    title: 'خالی، در کارت',
    node: (
      <Section flush title="نتیجه جستجو">
        <EmptyStatePanel title="هیچ مشتری با این جستجو یافت نشد" />
      </Section>
    ),
  },
  {
    title: 'خالی، با نماد',
    node: (
      <Empty>
        <EmptyHeader>
          <EmptyMedia variant="icon">
            <UsersRound aria-hidden />
          </EmptyMedia>
          <EmptyTitle>پرسنلی انتخاب نشده</EmptyTitle>
          <EmptyDescription>
            یک نفر را از فهرست برگزینید یا <a href="#invite">دعوت کنید</a>.
          </EmptyDescription>
        </EmptyHeader>
      </Empty>
    ),
  },
  {
    title: 'بی‌اجازه',
    node: <AccessDeniedState title="عدم دسترسی" description="شما اجازه دسترسی به این صفحه را ندارید." />,
  },
  {
    title: 'یافت نشد',
    node: (
      <NotFoundState title="مشتری یافت نشد" description="مشتری مورد نظر یافت نشد یا حذف شده است">
        <Button variant="outline">بازگشت به لیست</Button>
      </NotFoundState>
    ),
  },
  {
    title: 'اتصال قطع است',
    node: <RetrySample>{(retry) => <ConnectionErrorState {...retry} />}</RetrySample>,
  },
  {
    title: 'اتصال قطع است، فشرده در کارت',
    node: (
      <Section flush>
        <RetrySample>
          {(retry) => (
            <ConnectionErrorState {...retry} size="compact" title="بارگذاری زمان‌های بسته ناموفق بود" description="" />
          )}
        </RetrySample>
      </Section>
    ),
  },
  {
    title: 'شروع برنامه',
    node: (
      <div className="flex flex-col gap-7">
        <BootstrapScreen state="loading" className="flex flex-col items-center gap-3" />
        <RetrySample>{(retry) => <BootstrapScreen state="connection-issue" card {...retry} />}</RetrySample>
      </div>
    ),
  },
  {
    title: 'شروع برنامه، تمام صفحه',
    node: (
      <RetrySample>
        {(retry) => <BootstrapScreen state="connection-issue" className="flex flex-col *:min-h-0!" {...retry} />}
      </RetrySample>
    ),
  },
  ...RESULTS.map((result) => ({
    title: `نتیجه: ${result.title}`,
    node: (
      <div className="*:min-h-0">
        <ResultScreen {...result} actions={!result.busy && <Button>بازگشت</Button>} />
      </div>
    ),
  })),
  {
    title: 'صفحه تنظیمات',
    node: (
      <SettingsPageBody description="پیام‌هایی که خودکار برای مشتریان فرستاده می‌شوند.">
        <Section title="یادآوری نوبت" subtitle="یک روز پیش از نوبت" />
      </SettingsPageBody>
    ),
  },
  {
    title: 'هدیه دعوت',
    node: (
      <div className="flex items-center gap-4 px-4">
        <InviteFriendsIllustration size={96} />
        <InviteFriendsIllustration size={64} />
        <InviteFriendsIllustration />
      </div>
    ),
  },
  {
    title: 'راه به پشتیبانی',
    node: <WorkspaceSupportTicketsSection />,
  },
]
