/*
 * Renders a page whose controls shift under the finger: a confirm button vanishes once pressed,
 * the toggle swaps its label, and the pager puts other rows in the list. Most handlers first hand
 * a word to `press` and then change the state, and the status line on top joins those words, so
 * the order of presses can be read from the page itself. All state lives in the one component and
 * starts anew when it mounts.
 */
import { useState } from 'react'
import { Button } from '../Button'
import { Switch } from '../fields/Switch'
import { ActionList, ActionListItem } from '../lists/ActionList'
import { Pagination } from '../lists/Pagination'
import { StickyActionBar } from '../screens/StickyActionBar'
import { BottomSheet } from '../sheets/BottomSheet'

/**
 * Serves the row numbers, the page size and the total alike, so the rows drawn and the range that
 * the pager states agree.
 */
const ROWS = 20

/** Everything here moves, closes or changes at a press, and says what was pressed. */
function PressedPage() {
  // It only grows. The save button waits until the fifth row's name is in it, which only page 1
  // offers, and stays enabled from then on.
  const [pressed, setPressed] = useState<string[]>([])
  const [requests, setRequests] = useState(['رها', 'مینا', 'سارا'])
  const [isActive, setIsActive] = useState(false)
  const [isReminding, setIsReminding] = useState(false)
  const [isAsking, setIsAsking] = useState(false)
  const [page, setPage] = useState(1)
  // Builds on the list of the current render, so call it once per event; of two calls in one event
  // the last would win.
  const press = (name: string) => setPressed([...pressed, name])
  // Page 2 gives (2 - 1) * 20 + 0 + 1 = 21 for its first row and 40 for its last. The texts differ
  // between pages, so they can serve as keys.
  const rows = Array.from({ length: ROWS }, (_, index) => `ردیف ${(page - 1) * ROWS + index + 1}`)
  return (
    <div className="flex flex-col gap-3">
      <p role="status" className="min-h-6">
        {pressed.join('، ')}
      </p>
      {requests.map((name) => (
        <Button
          key={name}
          onClick={() => {
            press(name)
            // The name is also the key, so the names must differ, or one press would remove
            // several buttons.
            setRequests(requests.filter((other) => other !== name))
          }}
        >
          تأیید {name}
        </Button>
      ))}
      <Button
        variant="outline"
        onClick={() => {
          // Reads the state before the flip: the first press finds false, notes the word for
          // active, and then sets true.
          press(isActive ? 'غیرفعال' : 'فعال')
          setIsActive(!isActive)
        }}
      >
        {isActive ? 'غیرفعال کردن' : 'فعال‌سازی مجدد'}
      </Button>
      <Switch
        aria-label="یادآوری"
        checked={isReminding}
        onCheckedChange={(isOn) => {
          press(isOn ? 'روشن' : 'خاموش')
          setIsReminding(isOn)
        }}
      />
      <ActionList
        items={rows}
        getKey={(row) => row}
        renderItem={(row) => <ActionListItem title={row} onClick={() => press(row)} />}
      />
      <Pagination
        page={page}
        perPage={ROWS}
        totalPages={9}
        totalItems={9 * ROWS}
        startsAtTop
        onPageChange={(next) => {
          press(`صفحه ${next}`)
          setPage(next)
        }}
      />
      <StickyActionBar>
        <Button className="flex-1" disabled={!pressed.includes('ردیف 5')} onClick={() => press('ذخیره')}>
          ذخیره
        </Button>
        <Button variant="outline" className="flex-1" onClick={() => setIsAsking(true)}>
          پرسش
        </Button>
      </StickyActionBar>
      <BottomSheet
        label="پرسش"
        open={isAsking}
        onOpenChange={setIsAsking}
        footer={
          <Button
            data-final
            className="w-full"
            onClick={() => {
              // The rows inside the sheet note a press too, with this word before their name, but
              // leave the sheet open.
              press('پاسخ')
              setIsAsking(false)
            }}
          >
            پاسخ
          </Button>
        }
      >
        {rows.map((row) => (
          <ActionListItem key={row} title={`پاسخ ${row}`} onClick={() => press(`پاسخ ${row}`)} />
        ))}
      </BottomSheet>
    </div>
  )
}

export const samples = [{ title: 'صفحه‌ای که زیر انگشت عوض می‌شود', node: <PressedPage /> }]
