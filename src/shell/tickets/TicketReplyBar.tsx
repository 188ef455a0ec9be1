/*
 * Lets the user write and send a reply to a ticket, by button or by Enter. Both ways end in the
 * same send function, which checks that there is something to send and no reply under way. The box
 * is locked during the write and takes the focus back afterwards.
 */
import { SendHorizontal } from 'lucide-react'
import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useWrite } from '@/session/writes/use-write'
import { Button } from '@/ui/Button'
import { Textarea } from '@/ui/fields/Textarea'
import { Spinner } from '@/ui/Spinner'
import { StickyActionBar } from '@/ui/screens/StickyActionBar'
import { useRespondTicket } from './tickets.query'

export function TicketReplyBar({ ticketId }: { ticketId: string }) {
  const { t } = useTranslation('tickets')
  const [text, setText] = useState('')
  const reply = useWrite(useRespondTicket())
  const box = useRef<HTMLTextAreaElement>(null)
  // A disabled box loses the focus.
  useEffect(() => {
    if (!reply.isPending) box.current?.focus({ preventScroll: true })
  }, [reply.isPending])

  // Only the trimmed text is sent, so a box of spaces counts as empty.
  const message = text.trim()
  const canSend = message !== '' && !reply.isPending
  // The text is cleared in onDone, not on sending, so a failed reply stays in the box for another
  // try.
  const send = () => {
    if (canSend) void reply.send({ ticketId, message }, { failure: t('sendError'), onDone: () => setText('') })
  }
  const sendOnEnter = (event: KeyboardEvent) => {
    // While a keyboard composes a word, Enter only takes its suggestion.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
    // Stops the line break that Enter would add, even when there is nothing to send; Shift+Enter
    // still adds one.
    event.preventDefault()
    send()
  }

  return (
    <StickyActionBar>
      <Textarea
        ref={box}
        rows={2}
        enterKeyHint="send"
        aria-label={t('form.message')}
        placeholder={t('typeMessage')}
        className="max-h-40"
        value={text}
        disabled={reply.isPending}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={sendOnEnter}
      />
      <Button
        aria-busy={reply.isPending}
        disabled={!canSend}
        onClick={send}
        className="self-end max-md:w-13 max-md:px-0"
      >
        {reply.isPending ? <Spinner /> : <SendHorizontal aria-hidden className="rotate-180" />}
        <span className="max-md:sr-only">{t('sendMessage')}</span>
      </Button>
    </StickyActionBar>
  )
}
