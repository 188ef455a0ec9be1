import { splitBodySegments, toTokenLabelForm } from './campaign-tokens'

/** The text with its known tokens tinted. The tint takes no room, so the text wraps as it does without it. */
export function HighlightedBody({ text }: { text: string }) {
  return splitBodySegments(text).map((segment, place) => {
    if (segment.type === 'text') return segment.value
    if (!segment.known) return segment.raw
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: a token is nothing but its place in the text
      <mark key={place} className="rounded-[6px] bg-accent-edge/60 box-decoration-clone text-inherit">
        {segment.raw}
      </mark>
    )
  })
}

/** A stored text, as its writer typed it. */
export function CampaignBodyPreview({ body }: { body: string }) {
  return (
    <p
      dir="rtl"
      className="whitespace-pre-wrap text-body-2 wrap-anywhere [unicode-bidi:plaintext] [&_mark]:whitespace-nowrap"
    >
      <HighlightedBody text={toTokenLabelForm(body)} />
    </p>
  )
}
