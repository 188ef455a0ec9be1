import { type ComponentProps, useRef } from 'react'
import { Textarea } from '@/ui/fields/Textarea'
import { HighlightedBody } from './CampaignBodyPreview'

/**
 * A text area can't tint words, so a layer behind it repeats its text unseen and shows only the tints. Both have the
 * same box and type; a scroll bar would narrow one of them.
 */
export function HighlightedTextarea(props: ComponentProps<'textarea'> & { value: string }) {
  const layer = useRef<HTMLDivElement>(null)
  return (
    <div dir="rtl" className="relative">
      <div
        ref={layer}
        aria-hidden
        data-slot="highlight-layer"
        className="absolute inset-0 select-none overflow-hidden whitespace-pre-wrap border border-transparent px-(--kavendo-field-padding-inline) py-2.75 text-body-1 text-transparent leading-6 wrap-break-word"
      >
        <HighlightedBody text={props.value} />
        {'\n'}
      </div>
      <Textarea
        {...props}
        className="max-h-none resize-y bg-transparent [scrollbar-width:none]"
        onScroll={({ currentTarget }) => layer.current?.scrollTo(0, currentTarget.scrollTop)}
      />
    </div>
  )
}
