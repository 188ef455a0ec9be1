/*
 * Builds a list of titled, ready-to-render elements that show rows, swipeable rows, badges,
 * avatars, tabs, sections, cards, alerts and text areas in their different states. Fixed arrays
 * supply the content, small components map them to markup, and the exported array pairs each
 * result with a heading. State lives only in the swipe and tab samples, and each keeps its own, so
 * nothing done in one sample reaches another. Other press handlers do nothing or are left out, so
 * the remaining samples stay as they were first drawn.
 */
import {
  BellRing,
  CalendarOff,
  Check,
  ChevronLeft,
  Clock,
  Globe,
  LogOut,
  Pencil,
  Scissors,
  Timer,
  Trash2,
  TriangleAlert,
  UsersRound,
} from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { AlertCard } from '../AlertCard'
import { Avatar } from '../Avatar'
import { getInitials } from '../avatar-choice'
import { Badge, type BadgeVariant } from '../Badge'
import { Button } from '../Button'
import { Card, CardContent, CardDescription, CardFooter, CardHeader, CardTitle } from '../Card'
import { Textarea } from '../fields/Textarea'
import { ActionList, ActionListItem, type ActionListItemProps } from '../lists/ActionList'
import { SwipeableList } from '../lists/SwipeableList'
import { type SwipeAction, SwipeableRow } from '../lists/SwipeableRow'
import { Section } from '../Section'
import { SectionGroup } from '../SectionGroup'
import { Skeleton } from '../Skeleton'
import { Tabs, TabsList, TabsTrigger } from '../Tabs'

/**
 * A shared empty handler, for places where a row should be given an onClick but a press has
 * nothing to do.
 */
const nothing = () => {}
/**
 * One element reused by many rows. React elements are immutable descriptions, so the same object
 * can stand in several places at once. It points left, which is forward in a right-to-left layout.
 */
const chevron = <ChevronLeft aria-hidden />
/**
 * The overflow text for a row, a collapsible section and a text area. Shortening it weakens all of
 * those samples at once, because they would no longer have to cut or wrap anything.
 */
const LONG = 'فاطمه‌سادات موسوی‌نژاد طباطبایی زواره‌ای اصل از مشتریان قدیمی سالن شعبه مرکزی'

/**
 * Each row is the props of an ActionListItem plus an id that serves only as the list key, so ids
 * must be unique within the array. The two media rows pass an Avatar as leadingIcon and the others
 * pass a plain icon, with or without a leadingIconColor.
 */
const ROWS: (ActionListItemProps & { id: string })[] = [
  {
    id: 'woman',
    title: 'فاطمه‌سادات موسوی‌نژاد طباطبایی',
    subtitle: '۰۹۱۲۴۸۰۷۷۳۱',
    leadingVisual: 'media',
    leadingIcon: <Avatar seed="c-1" gender="female" />,
    trailingIcon: chevron,
  },
  {
    id: 'chosen',
    title: 'امیرحسین راد',
    subtitle: '۰۹۳۵۱۱۸۲۴۶۰',
    leadingVisual: 'media',
    leadingIcon: <Avatar seed="c-2" gender="male" />,
    trailingIcon: <Check aria-hidden className="text-accent-deep" />,
  },
  {
    id: 'hours',
    title: 'ساعات کاری کسب‌وکار',
    subtitle: 'شنبه تا پنج‌شنبه، ۰۹:۰۰ تا ۱۸:۰۰',
    leadingIcon: <Clock />,
    trailingIcon: chevron,
  },
  {
    id: 'service',
    title: 'کراتینه مو',
    subtitle: '۲ ساعت · ۳٬۲۰۰٬۰۰۰ تومان',
    leadingIcon: <Scissors />,
    leadingIconColor: 'primary',
    badge: <Badge variant="secondary">غیرفعال</Badge>,
    trailingIcon: chevron,
  },
  {
    id: 'waiting',
    title: '۱ نوبت در انتظار تأیید',
    subtitle: 'نوبت‌های آنلاین منتظر تأیید شما',
    leadingIcon: <BellRing />,
    leadingIconColor: 'gold',
    trailingIcon: chevron,
  },
]

/**
 * The same shape as ROWS, so both go through Rows. The first two entries differ in how the long
 * subtitle is held: the first takes the default treatment, the second passes line-clamp-2 to allow
 * two lines. The loading entry sets loadingLabel beside its normal subtitle, and the last has
 * neither icon nor subtitle.
 */
const STATES: (ActionListItemProps & { id: string })[] = [
  { id: 'long', title: LONG, subtitle: LONG, leadingIcon: <UsersRound />, trailingIcon: chevron },
  {
    id: 'two-lines',
    title: 'زیرنویس دوسطری',
    subtitle: LONG,
    subtitleClassName: 'line-clamp-2',
    leadingIcon: <UsersRound />,
    leadingIconColor: 'fuchsia',
  },
  { id: 'off', title: 'غیرفعال', subtitle: 'این سطر فشرده نمی‌شود', leadingIcon: <Globe />, disabled: true },
  {
    id: 'loading',
    title: 'پشتیبان‌گیری',
    subtitle: 'آخرین بار دیروز',
    leadingIcon: <Globe />,
    loading: true,
    loadingLabel: 'در حال آماده‌سازی…',
  },
  { id: 'plain', title: 'بدون نماد و زیرنویس', trailingIcon: chevron },
]

/**
 * Takes its row type from ROWS, so a change to that annotation changes what every caller may pass.
 * Leaving size out passes undefined on to ActionList, which then uses its own default.
 */
function Rows({ rows, size }: { rows: typeof ROWS; size?: 'sm' }) {
  // The id is taken out before the spread, so it reaches getKey but not ActionListItem. The spread
  // comes after grouped and onClick, so a row that carries its own onClick would replace the empty
  // one, and a row without one keeps it.
  return (
    <Section flush>
      <ActionList
        items={rows}
        size={size}
        showDividers
        getKey={(row) => row.id}
        renderItem={({ id, ...row }) => <ActionListItem grouped onClick={nothing} {...row} />}
      />
    </Section>
  )
}

/**
 * Items here are bare strings rather than row objects. The sample that draws them uses the name
 * itself as the key, so a repeated name would give two rows the same key.
 */
const GROUPS = [
  { id: 'a', label: 'الف', items: ['آیدا فرهادی', 'الهام نوری'] },
  { id: 'b', label: 'ب', items: ['بهار کریمی'] },
]

/**
 * Each title does three jobs: React key, itemId of the swipeable row, and the name shown in the
 * last-action line. Keep them distinct, or two rows would share an identity.
 */
const TIME_OFF = ['مرخصی سالانه', 'کلاس آموزشی', 'نوبت پزشک', 'سفر']

/** Tells what was done last, so that a person or a journey can see which action ran. */
function SwipeSample() {
  // The single piece of state behind all the swipe rows. Each action overwrites it, so only the
  // latest one shows, and before the first action it holds a placeholder text.
  const [done, setDone] = useState('هنوز هیچ')
  // Builds the action for one row by closing over its title. The id stays the same from row to
  // row, so it tells actions apart within a row, not across rows.
  const edit = (title: string): SwipeAction => ({
    id: 'edit',
    label: 'ویرایش',
    icon: <Pencil aria-hidden />,
    // The title is joined to the verb here: for the row سفر the line below the list reads «ویرایش
    // سفر».
    onClick: () => setDone(`ویرایش ${title}`),
  })
  // Same pattern as edit, with the destructive variant set here so that every row using it gets
  // the same look.
  const remove = (title: string): SwipeAction => ({
    id: 'delete',
    label: 'حذف',
    icon: <Trash2 aria-hidden />,
    variant: 'destructive',
    // Only the text changes. TIME_OFF is a constant and nothing is taken out of it, so the row
    // stays in place and can be swiped again.
    onClick: () => setDone(`حذف ${title}`),
  })
  // The mapped rows have one action on each side and also report a plain press. The row after them
  // puts two actions on one side and turns off the full swipe; there the spread of edit comes
  // first so that variant: 'neutral' is added on top of it. The last row is disabled yet still has
  // an action and an onClick, so it shows what disabled does to a row that would otherwise
  // respond.
  return (
    <div className="flex flex-col gap-2">
      <Section flush>
        <SwipeableList hintId="kit" enableHint className="divide-y divide-hairline">
          {TIME_OFF.map((title) => (
            <SwipeableRow
              key={title}
              itemId={title}
              className="rounded-none"
              leftActions={[edit(title)]}
              rightActions={[remove(title)]}
              onClick={() => setDone(`باز کردن ${title}`)}
            >
              <ActionListItem
                grouped
                title={title}
                subtitle="۱۵ اسفند ۱۴۰۵ · تمام روز"
                leadingIcon={<CalendarOff aria-hidden />}
                trailingIcon={chevron}
              />
            </SwipeableRow>
          ))}
          <SwipeableRow
            itemId="two"
            className="rounded-none"
            fullSwipeTriggersAction={false}
            rightActions={[remove('دوتایی'), { ...edit('دوتایی'), variant: 'neutral' }]}
          >
            <ActionListItem grouped title="دو کار در یک سو، بدون کشیدن کامل" subtitle="این سطر فشرده نمی‌شود" />
          </SwipeableRow>
          <SwipeableRow disabled className="rounded-none" rightActions={[remove('غیرفعال')]} onClick={nothing}>
            <ActionListItem grouped title="سطر غیرفعال" />
          </SwipeableRow>
        </SwipeableList>
      </Section>
      <output className="px-4 text-caption text-ink-3">آخرین کار: {done}</output>
    </div>
  )
}

/**
 * The tuple type checks each name against BadgeVariant, so a misspelled or removed variant fails
 * type checking here. Order matters as well: the small badges are cut from the front of this list.
 * Variants must not repeat, since they are used as keys.
 */
const BADGES: [BadgeVariant, ReactNode][] = [
  ['warning', 'در انتظار تأیید'],
  ['success', 'تأیید شده'],
  ['default', 'امروز'],
  ['secondary', 'زمان‌بندی شده'],
  ['outline', 'انجام شده'],
  ['destructive', 'لغو شده'],
  ['gold', 'VIP'],
  ['rose', 'مسدود'],
  ['purple', 'مالک'],
  ['teal', 'پرسنل'],
]

function BadgeSample() {
  // The variant is the key in both mapped lists. That is fine although the first four occur twice,
  // because React compares keys within one array and these are two separate arrays. slice(0, 4)
  // gives warning, success, default and secondary in the small size; the two badges between the
  // lists pair an icon with text.
  return (
    <div className="flex flex-wrap gap-2 px-4">
      {BADGES.map(([variant, label]) => (
        <Badge key={variant} variant={variant}>
          {label}
        </Badge>
      ))}
      <Badge variant="secondary">
        <Globe aria-hidden />
        وب‌سایت
      </Badge>
      <Badge variant="success">
        <Timer aria-hidden />
        ترمیم
      </Badge>
      {BADGES.slice(0, 4).map(([variant, label]) => (
        <Badge key={variant} variant={variant} size="sm">
          {label}
        </Badge>
      ))}
    </div>
  )
}

function AvatarSample() {
  // The first four avatars are picked by seed, and the two seeds repeat with different gender
  // values, so the effect of gender can be compared while the seed stays fixed. The rest use
  // initials, from both two-part and one-part names, and one of them passes src together with a
  // fallback.
  return (
    <div className="flex flex-wrap items-center gap-3 px-4">
      <Avatar size="lg" seed="abc" alt="رها سلطانی" />
      <Avatar size="lg" seed="abd" gender="female" />
      <Avatar size="lg" seed="abc" gender="male" />
      <Avatar size="lg" seed="abd" gender="male" />
      <Avatar fallback={getInitials('سمیرا کاظمی')} />
      <Avatar src="/missing.png" fallback={getInitials('الهام نوری')} />
      <Avatar size="sm" fallback={getInitials('نگار')} />
      <Avatar size="lg" fallback={getInitials('نگار رستمی')} />
    </div>
  )
}

function TabsSample() {
  // One value drives all five tab lists, since they sit under the same Tabs. Choosing in one list
  // therefore moves the others too.
  const [tab, setTab] = useState('all')
  const few = [
    ['all', 'همه'],
    ['active', 'فعال'],
    ['inactive', 'غیرفعال'],
  ] as const
  // The first three labels borrow their values from few by position, and the rest use their own
  // label as value. Index 1 gives ['active', 'در انتظار تأیید'], while at index 3 few has no
  // entry, so the label becomes the value. Choosing one of these later tabs leaves the short lists
  // without a matching trigger.
  const many = ['همه', 'در انتظار تأیید', 'تأیید شده', 'انجام شده', 'لغو شده', 'عدم حضور'].map(
    (label, index) => [few[index]?.[0] ?? label, label] as const,
  )
  // Returns new trigger elements on each call, so one set of tabs can fill several lists. The
  // disabled test matches a value found only in the long set, at index 4 where the label is the
  // value, so the short lists have no disabled tab.
  const triggers = (tabs: readonly (readonly [string, string])[]) =>
    tabs.map(([value, label]) => (
      <TabsTrigger key={value} value={value} disabled={value === 'لغو شده'}>
        {label}
      </TabsTrigger>
    ))
  return (
    <Tabs value={tab} onValueChange={setTab} className="flex flex-col gap-5 px-4">
      <TabsList aria-label="وضعیت">{triggers(few)}</TabsList>
      <TabsList aria-label="وضعیت، کوچک" size="sm">
        {triggers(few)}
      </TabsList>
      <TabsList aria-label="وضعیت، با خط" variant="tabs">
        {triggers(few)}
      </TabsList>
      <TabsList aria-label="وضعیت، بلند" scrollable="auto">
        {triggers(many)}
      </TabsList>
      <TabsList aria-label="وضعیت، بلند با خط" variant="tabs" size="sm" scrollable>
        {triggers(many)}
      </TabsList>
    </Tabs>
  )
}

function SectionSample() {
  // The first two sections are fixed and the last two can collapse. Of those, one starts closed
  // and has a summary as well as a subtitle, while the other leaves defaultOpen unset and puts
  // long text in the heading. The flush section holds a grouped row instead of padded text.
  return (
    <div className="flex flex-col gap-3">
      <Section
        title="در انتظار تأیید"
        subtitle="۲ مورد برای بررسی"
        icon={<TriangleAlert className="text-waiting-solid" />}
        action={<Badge variant="warning">۲ مورد</Badge>}
      >
        <p className="text-body-2">متن این بخش.</p>
      </Section>
      <Section title="خدمات" action={<Button size="sm">افزودن</Button>} flush>
        <ActionListItem grouped title="اصلاح ابرو" subtitle="۳۰ دقیقه · ۲۵۰٬۰۰۰ تومان" />
      </Section>
      <Section
        collapsible
        defaultOpen={false}
        title="تنظیمات بیشتر"
        subtitle="یادآوری و بیعانه"
        summary="یادآوری روشن · بیعانه ۲۰٪"
        action={<Button size="xs">راهنما</Button>}
      >
        <p className="text-body-2">یادآوری یک روز پیش از نوبت فرستاده می‌شود.</p>
      </Section>
      <Section collapsible title={LONG} subtitle={LONG}>
        <Skeleton className="h-12" />
      </Section>
    </div>
  )
}

/**
 * The elements are created once, when the module loads, but a component inside them runs only when
 * its node is rendered. State in the swipe and tab samples therefore begins at mount and is lost
 * on unmount. Entries that need no state or reuse are written inline; the others point to the
 * components above.
 */
export const samples: { title: string; node: ReactNode }[] = [
  { title: 'سطرها', node: <Rows rows={ROWS} /> },
  {
    title: 'یک سطر، فشرده',
    node: (
      <Rows
        size="sm"
        rows={[
          {
            id: 'exit',
            title: 'خروج',
            titleClassName: 'font-semibold text-danger',
            leadingIcon: <LogOut />,
            leadingIconColor: 'destructive',
          },
        ]}
      />
    ),
  },
  { title: 'حالت‌های سطر', node: <Rows rows={STATES} /> },
  {
    title: 'سطرها در گروه',
    node: (
      <Section flush>
        <ActionList
          groups={GROUPS}
          size="sm"
          showDividers
          getKey={(name) => name}
          renderItem={(name) => <ActionListItem grouped title={name} onClick={nothing} />}
        />
      </Section>
    ),
  },
  { title: 'سطرهای کشیدنی', node: <SwipeSample /> },
  { title: 'نشان‌ها', node: <BadgeSample /> },
  { title: 'چهره‌ها', node: <AvatarSample /> },
  { title: 'زبانه‌ها', node: <TabsSample /> },
  { title: 'بخش‌ها', node: <SectionSample /> },
  {
    title: 'گروه بخش‌ها',
    node: (
      <div className="flex flex-col gap-7">
        <SectionGroup title="اطلاعات پرسنل" size="compact">
          <Section>الهام نوری</Section>
        </SectionGroup>
        <SectionGroup
          title="یادآوری‌ها"
          description="پیام‌هایی که خودکار فرستاده می‌شوند"
          icon={<BellRing />}
          direction="row"
          action={<Button size="sm">افزودن</Button>}
        >
          <Section title="پیش از نوبت" subtitle="۲۴ ساعت" />
          <Section title="پس از نوبت" subtitle="۲ ساعت" />
        </SectionGroup>
      </div>
    ),
  },
  {
    title: 'کارت',
    node: (
      <Card>
        <CardHeader>
          <CardTitle>بسته پیامک</CardTitle>
          <CardDescription>برای یادآوری و پیام گروهی</CardDescription>
        </CardHeader>
        <CardContent>۱٬۰۰۰ پیامک · ۹۵۰٬۰۰۰ تومان</CardContent>
        <CardFooter>
          <Button className="flex-1">خرید</Button>
        </CardFooter>
      </Card>
    ),
  },
  {
    title: 'هشدارها',
    node: (
      <div className="flex flex-col gap-3">
        <AlertCard icon={<BellRing />} title="نوبت‌دهی آنلاین روشن است" description="مشتریان می‌توانند نوبت بگیرند." />
        <AlertCard
          variant="warning"
          icon={<TriangleAlert />}
          title="اعتبار پیامک رو به پایان است"
          description="با ۱۲ پیامک باقی‌مانده، یادآوری‌های فردا فرستاده نمی‌شوند."
          action={
            <Button size="sm" variant="warning">
              خرید بسته
            </Button>
          }
        />
        <AlertCard
          variant="danger"
          icon={<Trash2 />}
          title="حذف کسب‌وکار"
          description="این کار برگشت‌پذیر نیست."
          action={
            <Button size="sm" variant="destructive">
              حذف
            </Button>
          }
        />
      </div>
    ),
  },
  {
    title: 'متن چندسطری',
    node: (
      <div className="flex flex-col gap-3 px-4">
        <Textarea aria-label="یادداشت" placeholder="یادداشت برای این نوبت" />
        <Textarea aria-label="متن بلند" defaultValue={`${LONG}. ${LONG}. ${LONG}. ${LONG}.`} />
        <Textarea aria-label="نادرست" error defaultValue="متن نادرست" />
        <Textarea aria-label="در حال ذخیره" loading defaultValue="در حال ذخیره" />
        <Textarea aria-label="غیرفعال" disabled rows={2} defaultValue="غیرفعال" />
      </div>
    ),
  },
]
