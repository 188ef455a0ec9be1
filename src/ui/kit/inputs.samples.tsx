/*
 * Shows buttons, fields, pickers, overlays, toasts and form blocks in many of their states, with
 * sample data written in place. Each group is a small component that holds the state its controls
 * need, so it can be tried by hand and doesn't disturb the other groups. Several print their raw
 * state beside the control, which lets you compare what is shown with what is stored. The exported
 * list at the end gives each group its title and its place on the page.
 */
import { Bell, CalendarSearch, EllipsisVertical, Phone, Plus, Search, Smartphone, Trash2, Wallet } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useForm } from 'react-hook-form'
import { Button } from '../Button'
import { Checkbox } from '../fields/Checkbox'
import { CurrencyAmountField } from '../fields/CurrencyAmountField'
import { Field } from '../fields/Field'
import { Form, FormControl, FormController, FormItem, FormLabel, FormMessage } from '../fields/Form'
import { FormGrid, FormSection, LabeledGroup } from '../fields/FormSection'
import { Input } from '../fields/Input'
import { DIGITS_ONLY_PATTERN, InputOtp, InputOtpGroup, InputOtpSlot } from '../fields/InputOtp'
import { PasswordField } from '../fields/PasswordField'
import { Switch } from '../fields/Switch'
import { SelectDrawer } from '../fields/select/SelectDrawer'
import { TextareaField } from '../fields/TextareaField'
import { TextField } from '../fields/TextField'
import { IconInfoRow } from '../lists/IconInfoRow'
import { Pagination } from '../lists/Pagination'
import { Section } from '../Section'
import { AuthPageFrame } from '../screens/AuthPageFrame'
import { PageContent } from '../screens/PageContent'
import { StickyActionBar } from '../screens/StickyActionBar'
import { BottomSheet } from '../sheets/BottomSheet'
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '../sheets/Dialog'
import { PageHeldContext } from '../sheets/overlay-layers'
import { ResponsiveDrawer } from '../sheets/ResponsiveDrawer'
import { toast, useToast } from '../toasts/toast'

/**
 * For samples that need the full width, one below the other.
 */
function Stack({ children }: { children: ReactNode }) {
  return <div className="flex flex-col gap-4 px-4">{children}</div>
}

/**
 * For small controls that sit side by side and wrap when the width runs out.
 */
function Row({ children }: { children: ReactNode }) {
  return <div className="flex flex-wrap items-center gap-2 px-4">{children}</div>
}

/**
 * One button for each look. The first passes no `variant` and so shows the default of `Button`.
 */
function Buttons() {
  return (
    <div className="grid grid-cols-2 gap-2 px-4">
      <Button>ثبت نوبت</Button>
      <Button variant="outline">انصراف</Button>
      <Button variant="secondary">اعمال زمان</Button>
      <Button variant="destructive">لغو نوبت</Button>
      <Button variant="success">تسویه شد</Button>
      <Button variant="warning">ادامه</Button>
      <Button variant="ghost">خرید بسته پیامک</Button>
      <Button variant="link">ثبت نوبت</Button>
    </div>
  )
}

/**
 * The same looks at the small size, two of them with an icon before the text. The icons are hidden
 * from screen readers because the text already says it all.
 */
function SmallButtons() {
  return (
    <Row>
      <Button size="sm">تأیید</Button>
      <Button size="sm" variant="destructive">
        لغو
      </Button>
      <Button size="sm" variant="secondary">
        <Plus aria-hidden />
        انتخاب
      </Button>
      <Button size="sm" variant="outline">
        تغییر مشتری
      </Button>
      <Button size="sm" variant="success">
        انجام شد
      </Button>
      <Button size="sm" variant="warning">
        پیگیری
      </Button>
      <Button size="sm" variant="ghost">
        <CalendarSearch aria-hidden />
        اولین نوبت خالی
      </Button>
    </Row>
  )
}

/**
 * Blocked and working buttons share one handler, so the counter below shows which presses get
 * through. A disabled or loading button that still raised the number would be noticed at once.
 */
function ButtonStates() {
  const [presses, setPresses] = useState(0)
  // Counting from the rendered value is enough here, because React renders again between two
  // clicks.
  const press = () => setPresses(presses + 1)
  // The third button is loading and has `disabled={false}` at the same time, which shows what
  // becomes of the two together. The fourth is a loading link: an `a` element has no `disabled` of
  // its own, and a press that got through would also put #pressed in the address.
  return (
    <Row>
      <Button onClick={press}>عادی</Button>
      <Button disabled onClick={press}>
        غیرفعال
      </Button>
      <Button loading disabled={false} onClick={press}>
        ثبت
      </Button>
      <Button asChild loading variant="outline" onClick={press}>
        <a href="#pressed">پیوند</a>
      </Button>
      <Button asChild variant="outline">
        <a href="#inputs">پیوند با ظاهر دکمه</a>
      </Button>
      <output className="text-caption text-ink-3">فشرده شد: {presses}</output>
    </Row>
  )
}

/**
 * The four sizes from large to small, then two buttons with only an icon. Those need an
 * `aria-label`, since the hidden icon leaves them without a name.
 */
function ButtonSizes() {
  return (
    <Row>
      <Button size="lg">ثبت</Button>
      <Button>ثبت</Button>
      <Button size="sm">ثبت</Button>
      <Button size="xs">ثبت</Button>
      <Button icon variant="outline" aria-label="تماس">
        <Phone aria-hidden />
      </Button>
      <Button icon size="sm" variant="ghost" aria-label="بیشتر">
        <EllipsisVertical aria-hidden />
      </Button>
    </Row>
  )
}

/**
 * Mixes inputs held in state with ones that keep their own value through `defaultValue`, so both
 * ways of use are on show. The set covers captions, an error, units before and after the text,
 * left-to-right content, a locked field and the loading look.
 */
function Fields() {
  const [name, setName] = useState('رنگ ریشه')
  // Kept as a string, as it comes from the input event. The caption under the field prints it
  // unchanged, so the raw value can be compared with the formatted one.
  const [price, setPrice] = useState('1400000')
  // In the field with the wrong phone number `error` is passed twice, once to `Field` and once to
  // the `Input` inside it. The last two inputs have no `Field` around them and get their name from
  // `aria-label`.
  return (
    <Stack>
      <Field label="نام و نام خانوادگی" required>
        <Input placeholder="مثال: مریم احمدی" />
      </Field>
      <Field label="نام خدمت" caption="این نام را مشتری هنگام نوبت‌گیری می‌بیند.">
        <Input value={name} onChange={(event) => setName(event.target.value)} />
      </Field>
      <Field label="شماره موبایل" error caption="شماره موبایل معتبر نیست">
        <Input type="tel" dir="ltr" error defaultValue="0912345" prependIcon={<Smartphone aria-hidden />} />
      </Field>
      <FormGrid recipe="form-1-2">
        <Field label="مبلغ" caption={<span data-testid="price-value">{price}</span>}>
          <Input currency postfix="تومان" value={price} onChange={(event) => setPrice(event.target.value)} />
        </Field>
        <Field label="حداقل فاصله" labelAccessory={<span className="text-caption text-ink-3">اختیاری</span>}>
          <Input type="number" postfix="ساعت" placeholder="۲" />
        </Field>
      </FormGrid>
      <Field label="نشانی صفحه نوبت‌گیری">
        <Input dir="ltr" prefix="https://" postfix=".salon" defaultValue="toranj" inputClassName="font-latin" />
      </Field>
      <Field label="نشانی قفل‌شده">
        <Input dir="ltr" disabled defaultValue="toranj-salon" inputClassName="font-latin" />
      </Field>
      <Field label="ساعت شروع">
        <Input type="time" dir="ltr" defaultValue="09:30" />
      </Field>
      <Input placeholder="جستجوی نام یا شماره موبایل" aria-label="جستجو" prependIcon={<Search aria-hidden />} />
      <Input loading aria-label="در حال بررسی" defaultValue="در حال بررسی" />
      <Input loading aria-label="در حال بررسی با واحد" postfix="تومان" currency value="250000" />
    </Stack>
  )
}

/**
 * Runs a whole form on react-hook-form. The first field is put together from the separate form
 * parts, while the others use ready-made fields that take `control` and a name. On submit the
 * library validates first and calls the handler only when nothing is refused, so an empty customer
 * name shows its message and no toast.
 */
function BoundForm() {
  // Each field starts with an empty string, not undefined, so the inputs are controlled from the
  // first render. The field names are typed from this object, so a new field has to be added here
  // first.
  const form = useForm({ defaultValues: { name: '', amount: '', note: '', password: '', code: '' } })
  const { control } = form
  // `noValidate` turns the browser's own checks off, so the messages come from the form's rules.
  // The toast prints `amount` as the form holds it, which shows what the currency field stores.
  return (
    <Form {...form}>
      <form
        noValidate
        className="flex flex-col gap-4 px-4"
        onSubmit={form.handleSubmit((values) => toast.success(`ثبت شد: ${values.amount}`))}
      >
        <FormController
          control={control}
          name="name"
          rules={{ required: 'نام را وارد کنید' }}
          render={({ field }) => (
            <FormItem>
              <FormLabel>نام مشتری</FormLabel>
              <FormControl>
                <Input {...field} />
              </FormControl>
              <FormMessage />
            </FormItem>
          )}
        />
        <TextField control={control} name="code" label="کد معرف" hint="اگر کد ندارید خالی بگذارید" maxLength={8} />
        <CurrencyAmountField control={control} name="amount" label="بیعانه" postfix="تومان" />
        <TextareaField control={control} name="note" label="یادداشت" placeholder="مثال: نزدیک پنجره بنشیند" />
        <PasswordField control={control} name="password" label="گذرواژه" showRequirements />
        <Button type="submit" size="lg">
          ثبت فرم
        </Button>
      </form>
    </Form>
  )
}

/**
 * A code that can be typed in, with its value printed below, and a wrong one that is fixed. The
 * slots are numbered from zero and their count has to match `maxLength`: six characters need the
 * slots 0 to 5, four need 0 to 3.
 */
function Codes() {
  const [code, setCode] = useState('')
  return (
    <Stack>
      <InputOtp
        aria-label="کد تایید"
        maxLength={6}
        pattern={DIGITS_ONLY_PATTERN}
        autoComplete="one-time-code"
        value={code}
        onChange={setCode}
      >
        <InputOtpGroup>
          {[0, 1, 2, 3, 4, 5].map((index) => (
            <InputOtpSlot key={index} index={index} />
          ))}
        </InputOtpGroup>
      </InputOtp>
      <output className="text-center font-latin text-caption text-ink-3">{code}</output>
      <InputOtp aria-label="کد نادرست" maxLength={4} error value="1234">
        <InputOtpGroup>
          {[0, 1, 2, 3].map((index) => (
            <InputOtpSlot key={index} index={index} />
          ))}
        </InputOtpGroup>
      </InputOtp>
    </Stack>
  )
}

/**
 * Covers the cases a list has to cope with: options with and without a description, a label too
 * long for one line, and a disabled option that belongs to no group. Two sample groups read this
 * list, so a change shows in both.
 */
const SERVICES = [
  { value: 'cut', label: 'کوتاهی مو', description: '۴۵ دقیقه · ۳۵۰٬۰۰۰ تومان', group: 'hair' },
  { value: 'color', label: 'رنگ ریشه', description: '۱ ساعت و ۳۰ دقیقه', group: 'hair' },
  {
    value: 'keratin',
    label: 'کراتینه مو با مواد گیاهی و ماسک تقویت‌کننده برای موهای بسیار بلند',
    group: 'hair',
    description: '۲ ساعت',
  },
  { value: 'nails', label: 'مانیکور', group: 'nails' },
  { value: 'lashes', label: 'اکستنشن مژه', disabled: true },
]
/**
 * The ids have to equal the `group` values in `SERVICES`, which is how an option finds its
 * heading.
 */
const SERVICE_GROUPS = [
  { id: 'hair', label: 'خدمات مو' },
  { id: 'nails', label: 'ناخن' },
]
/**
 * The first entry stands for all branches. It is an ordinary option, and `exclusiveClusterValue`
 * names it to the picker, so the two strings must stay equal.
 */
const BRANCHES = [
  { value: '__all__', label: 'همه شعبه‌ها' },
  { value: 'north', label: 'سعادت‌آباد' },
  { value: 'center', label: 'ونک' },
  { value: 'east', label: 'تهرانپارس' },
]
/**
 * Values count from zero and labels from one, so the value '7' belongs to customer number 8.
 */
const MANY = Array.from({ length: 1000 }, (_, index) => ({ value: `${index}`, label: `مشتری شماره ${index + 1}` }))

/**
 * One picker for each way of use: grouped, multiple, with options that can be created and deleted,
 * with a thousand options, loaded page by page, loading, refused and disabled. All of them take
 * their value and options from here and report changes back.
 */
function Pickers() {
  const [service, setService] = useState('')
  // A list, since this picker allows several choices; the other pickers hold a single string.
  const [branches, setBranches] = useState<string[]>(['north'])
  // The paged picker writes here too but always shows an empty value, so a choice made there
  // appears in the picker with a thousand options.
  const [customer, setCustomer] = useState('7')
  const [tags, setTags] = useState([{ value: 'vip', label: 'VIP' }])
  // Matches the one entry in `tags`, so the picker starts with a choice that exists.
  const [tag, setTag] = useState('vip')
  // Each load adds ten options: page 1 shows 10, page 3 shows 30. `hasMore` stays on throughout,
  // and after page 100 `slice` goes on returning the full thousand.
  const [pages, setPages] = useState(1)
  return (
    <Stack>
      <Field label="خدمت" required>
        <SelectDrawer
          title="انتخاب خدمت"
          options={SERVICES}
          groups={SERVICE_GROUPS}
          value={service}
          onChange={setService}
          onClear={() => setService('')}
        />
      </Field>
      <Field label="شعبه‌ها">
        <SelectDrawer
          multiple
          title="انتخاب شعبه‌ها"
          options={BRANCHES}
          exclusiveClusterValue="__all__"
          value={branches}
          onChange={setBranches}
        />
      </Field>
      <Field label="برچسب">
        <SelectDrawer
          title="انتخاب برچسب"
          options={tags}
          value={tag}
          onChange={setTag}
          creatable
          onCreateOption={(name) => {
            // The typed name serves as both value and label. A new array is built because React
            // compares by reference and would not notice a push into the old one.
            setTags([...tags, { value: name, label: name }])
            // Chosen in the same step. React batches both updates, so the new choice is never
            // rendered without its option in the list.
            setTag(name)
          }}
          onDeleteOption={(value) => setTags(tags.filter((item) => item.value !== value))}
        />
      </Field>
      <Field label="هزار گزینه">
        <SelectDrawer title="انتخاب مشتری" options={MANY} value={customer} onChange={setCustomer} />
      </Field>
      <Field label="صفحه به صفحه">
        <SelectDrawer
          title="انتخاب مشتری"
          options={MANY.slice(0, pages * 10)}
          value=""
          onChange={setCustomer}
          hasMore
          onLoadMore={() => setPages(pages + 1)}
        />
      </Field>
      <Field label="در راه">
        <SelectDrawer isLoading options={[]} value="" onChange={setCustomer} />
      </Field>
      <Field label="با خطا" error caption="یک خدمت انتخاب کنید">
        <SelectDrawer options={[]} value="" onChange={setService} />
      </Field>
      <Field label="غیرفعال">
        <SelectDrawer disabled options={SERVICES} value="cut" onChange={setService} />
      </Field>
    </Stack>
  )
}

/**
 * Puts the live switches and checkboxes next to fixed ones that are loading or disabled.
 */
function Choices() {
  // Shared by two switches and a checkbox. The second switch shows the opposite and turns its
  // answer round before storing it, so one of the two is on at any time.
  const [on, setOn] = useState(true)
  // Has a third state, for when only some of a set is chosen, and starts in it.
  const [all, setAll] = useState<boolean | 'indeterminate'>('indeterminate')
  return (
    <Row>
      <Switch aria-label="روشن" checked={on} onCheckedChange={setOn} />
      <Switch aria-label="خاموش" checked={!on} onCheckedChange={(next) => setOn(!next)} />
      <Switch aria-label="در حال ذخیره" checked loading />
      <Switch aria-label="غیرفعال" checked={false} disabled />
      <Checkbox aria-label="همه" checked={all} onCheckedChange={setAll} className="mx-3" />
      <Checkbox aria-label="انتخاب" checked={on} onCheckedChange={setOn} className="mx-3" />
      <Checkbox aria-label="انتخاب غیرفعال" checked disabled className="mx-3" />
    </Row>
  )
}

/**
 * Three rows: one with a switch at its end, one with text alone and one disabled. The values of
 * `iconColor` are also keys of `ICON_TONES`.
 */
function InfoRows() {
  return (
    <Section className="flex flex-col gap-5">
      <IconInfoRow
        icon={<Wallet />}
        iconColor="primary"
        title="استفاده از کیف پول"
        description="موجودی: ۲٬۵۰۰٬۰۰۰ ریال"
        action={<Switch aria-label="استفاده از کیف پول" defaultChecked />}
      />
      <IconInfoRow icon={<Bell />} iconColor="gold" title="یادآوری نوبت" description="دو ساعت پیش از نوبت" />
      <IconInfoRow icon={<Trash2 />} iconColor="destructive" title="حذف سالن" disabled />
    </Section>
  )
}

/**
 * One pager that works and one for an empty list, which stays at page 1 of zero pages.
 */
function Pagers() {
  // Starts in the middle, so there are pages to go to on both sides. With 45 items at 10 a page
  // there are five pages; the third holds items 21 to 30 and the last only five.
  const [page, setPage] = useState(3)
  return (
    <div className="flex flex-col gap-3">
      <Pagination page={page} perPage={10} totalPages={5} totalItems={45} onPageChange={setPage} />
      <Pagination page={1} perPage={10} totalPages={0} totalItems={0} onPageChange={setPage} />
    </div>
  )
}

/**
 * Shows messages by two routes: the four helpers from the hook, and the `toast` object itself for
 * the loading message and for closing. `dismiss` is called without an id, so no single message is
 * picked out.
 */
function Toasts() {
  const { showSuccess, showError, showWarning, showInfo } = useToast()
  return (
    <Row>
      <Button size="sm" variant="success" onClick={() => showSuccess('وضعیت نوبت با موفقیت بروزرسانی شد.')}>
        موفق
      </Button>
      <Button size="sm" onClick={() => showInfo('نوبت تأیید شد.')}>
        خبر
      </Button>
      <Button
        size="sm"
        variant="warning"
        onClick={() => showWarning('نوبت تایید شد؛ ارسال پیامک برای مشتری ناموفق بود.', 6000)}
      >
        هشدار
      </Button>
      <Button size="sm" variant="destructive" onClick={() => showError('خطایی رخ داد. دوباره تلاش کنید.')}>
        خطا
      </Button>
      <Button size="sm" variant="secondary" onClick={() => toast.loading('در حال آماده‌سازی فایل…', { id: 'file' })}>
        در حال کار
      </Button>
      <Button size="sm" variant="outline" onClick={() => toast.dismiss()}>
        بستن همه
      </Button>
    </Row>
  )
}

/**
 * One value instead of a flag for each overlay, so two unrelated ones can't be open together.
 * 'second' is the exception: it stands for the second sheet with the first still open below it.
 */
type Overlay = 'none' | 'sheet' | 'second' | 'dialog' | 'responsive' | 'fixed' | 'form'

/**
 * Opens each kind of overlay from a button, and the second sheet from within the first. Which one
 * shows follows from `open` alone, so closing means choosing the next value.
 */
function Overlays() {
  const [open, setOpen] = useState<Overlay>('none')
  // Makes a close handler that goes to `next` and ignores a report of opening, since only the
  // buttons here open anything. Closing the second sheet goes back to 'sheet' and leaves the first
  // one standing; closing the first goes to 'none'.
  const closeTo = (next: Overlay) => (isOpen: boolean) => !isOpen && setOpen(next)
  // Shared by the first sheet, the responsive drawer and the dialog. Both buttons only close,
  // whatever their labels say.
  const actions = (
    <div className="flex gap-2 *:flex-1">
      <Button variant="outline" onClick={() => setOpen('none')}>
        انصراف
      </Button>
      <Button onClick={() => setOpen('none')}>تایید</Button>
    </div>
  )
  // Tall content, so that scrolling inside an overlay can be tried while its footer is in view.
  const lines = Array.from({ length: 24 }, (_, index) => `ردیف ${index + 1}`)
  // The first sheet also counts as open during 'second'; with 'sheet' alone it would close just as
  // the other one opens above it. The overlay that isn't dismissible still gets a close handler,
  // but its footer button is the way out offered here.
  return (
    <Row>
      <Button size="sm" onClick={() => setOpen('sheet')}>
        برگه
      </Button>
      <Button size="sm" onClick={() => setOpen('form')}>
        برگه با فیلد
      </Button>
      <Button size="sm" onClick={() => setOpen('responsive')}>
        برگه یا پنجره
      </Button>
      <Button size="sm" onClick={() => setOpen('fixed')}>
        بستن‌ناپذیر
      </Button>
      <Button size="sm" onClick={() => setOpen('dialog')}>
        پنجره
      </Button>

      <BottomSheet open={open === 'sheet' || open === 'second'} onOpenChange={closeTo('none')} footer={actions}>
        <h2 className="pb-3 text-center font-semibold text-title-3">جابجایی نوبت</h2>
        <Button variant="outline" className="w-full" onClick={() => setOpen('second')}>
          برگه دوم
        </Button>
        {lines.map((line) => (
          <p key={line} className="py-2.5">
            {line}
          </p>
        ))}
      </BottomSheet>
      <BottomSheet open={open === 'second'} onOpenChange={closeTo('sheet')}>
        <h2 className="pb-3 text-center font-semibold text-title-3">انتخاب زمان</h2>
        <p>این برگه روی برگه دیگر باز شده است.</p>
      </BottomSheet>

      <ResponsiveDrawer
        open={open === 'form'}
        onOpenChange={closeTo('none')}
        title="مشتری جدید"
        footer={<Button onClick={() => setOpen('none')}>ذخیره</Button>}
      >
        <div className="flex flex-col gap-4">
          {['نام', 'نام خانوادگی', 'شماره موبایل', 'ایمیل', 'یادداشت'].map((label) => (
            <Field key={label} label={label}>
              <Input />
            </Field>
          ))}
        </div>
      </ResponsiveDrawer>
      <ResponsiveDrawer
        open={open === 'responsive'}
        onOpenChange={closeTo('none')}
        title="تاریخچه تغییرات"
        description="نسخه فعلی: ۱٫۳۰"
        footer={actions}
      >
        {lines.map((line) => (
          <p key={line} className="py-2.5">
            {line}
          </p>
        ))}
      </ResponsiveDrawer>
      <ResponsiveDrawer
        open={open === 'fixed'}
        onOpenChange={closeTo('none')}
        dismissible={false}
        title="نسخه جدید نصب شد"
        footer={<Button onClick={() => setOpen('none')}>متوجه شدم</Button>}
      >
        تا پاسخ ندهید این برگه می‌ماند.
      </ResponsiveDrawer>
      <Dialog open={open === 'dialog'} onOpenChange={closeTo('none')}>
        <DialogContent>
          <DialogFooter>{actions}</DialogFooter>
          <DialogHeader>
            <DialogTitle>حذف خدمت</DialogTitle>
            <DialogDescription>نوبت‌های آینده این خدمت می‌مانند.</DialogDescription>
          </DialogHeader>
          <p>این کار برگشت ندارد.</p>
        </DialogContent>
      </Dialog>
    </Row>
  )
}

/** A list open above a sheet, while the page waits for the line for a moment. */
function HeldOverlays() {
  // Opened by the button and closed by the drawer itself, so the plain setter is enough here.
  const [open, setOpen] = useState(false)
  // Goes to the overlays through `PageHeldContext`, and the text beside the button tells when it
  // is on.
  const [isHeld, setHeld] = useState(false)
  // Kept outside the drawer, so the choice is still there after closing and opening again.
  const [service, setService] = useState('')
  // Takes the place of loading more options: nothing is fetched, and the page is held for 600
  // milliseconds and then let go. The button for it sits in the open list, so the hold begins
  // while both layers are up.
  const holdOnce = () => {
    setHeld(true)
    setTimeout(() => setHeld(false), 600)
  }
  // The provider surrounds the drawer as well as the button. Context follows the React tree and
  // not the DOM, so overlays that are drawn elsewhere in the page still read this value.
  return (
    <PageHeldContext value={isHeld}>
      <Row>
        <Button size="sm" onClick={() => setOpen(true)}>
          برگه در صفحه منتظر
        </Button>
        <output className="text-caption text-ink-3">{isHeld && 'صفحه منتظر است'}</output>
      </Row>
      <ResponsiveDrawer open={open} onOpenChange={setOpen} title="نوبت جدید">
        <SelectDrawer
          title="خدمت این نوبت"
          options={SERVICES}
          value={service}
          onChange={setService}
          hasMore
          loadMoreText="قطع کوتاه اتصال"
          onLoadMore={holdOnce}
        />
      </ResponsiveDrawer>
    </PageHeldContext>
  )
}

/**
 * Sets the blocks of a form page together: a labelled group, sections with and without content,
 * and a bar of actions at the end. The inputs here keep their own values, and nothing is
 * submitted.
 */
function FormPage() {
  // The limited height and its own scrolling keep a whole page small enough to stand among the
  // other samples. Anything sticky inside then sticks to this box and not to the window.
  return (
    <PageContent className="max-h-96 gap-0 overflow-y-auto">
      <LabeledGroup label="اطلاعات خدمت" footer="این اطلاعات در صفحه نوبت‌گیری دیده می‌شود.">
        <Section flush>
          <FormSection title="مشخصات" subtitle="نام و مدت خدمت" required>
            <Field label="نام">
              <Input />
            </Field>
          </FormSection>
          <FormSection title="رزرو آنلاین" action={<Switch aria-label="رزرو آنلاین" defaultChecked />} />
          <FormSection title="تنظیمات بیشتر" collapsible defaultOpen={false} summary="بدون بیعانه">
            <Field label="بیعانه">
              <Input currency postfix="تومان" />
            </Field>
          </FormSection>
        </Section>
      </LabeledGroup>
      <StickyActionBar>
        <Button variant="outline" className="flex-1">
          انصراف
        </Button>
        <Button className="flex-1" disabled>
          ثبت خدمت
        </Button>
      </StickyActionBar>
    </PageContent>
  )
}

/**
 * `Kit` finds this list by its export name, so the name has to stay. It also uses the titles as
 * React keys, so they must differ from one another within the list. The order here is the order on
 * the page.
 */
export const samples = [
  { title: 'تصمیم اصلی · ۴۴', node: <Buttons /> },
  { title: 'درون کارت و سطر · ۳۶', node: <SmallButtons /> },
  { title: 'حالت‌های دکمه', node: <ButtonStates /> },
  { title: 'اندازه‌ها: ۵۲، ۴۴، ۳۶، ۳۲', node: <ButtonSizes /> },
  { title: 'فیلدها', node: <Fields /> },
  { title: 'انتخاب از فهرست', node: <Pickers /> },
  { title: 'کد یک‌بار مصرف', node: <Codes /> },
  { title: 'کلید و تیک', node: <Choices /> },
  { title: 'سطر با آیکون', node: <InfoRows /> },
  { title: 'برگه و پنجره', node: <Overlays /> },
  { title: 'برگه و قطع اتصال', node: <HeldOverlays /> },
  { title: 'پیام‌ها', node: <Toasts /> },
  { title: 'صفحه‌بندی', node: <Pagers /> },
  { title: 'فرم با اعتبارسنجی', node: <BoundForm /> },
  { title: 'بلوک‌های فرم', node: <FormPage /> },
  {
    title: 'قاب ورود',
    node: (
      <AuthPageFrame title="ورود یا ثبت‌نام" description="شماره موبایل خود را وارد کنید." showBack>
        <Field label="شماره موبایل">
          <Input type="tel" dir="ltr" prependIcon={<Smartphone aria-hidden />} />
        </Field>
        <Button size="lg">ادامه</Button>
      </AuthPageFrame>
    ),
  },
]
