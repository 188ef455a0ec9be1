/** Short facts parted by dots. The line breaks between them; the dot that would begin a line lies outside the frame. */
export function FactLine({ facts }: { facts: readonly (string | null | undefined)[] }) {
  return (
    <span className="block overflow-hidden">
      <span className="-ms-2.5 flex flex-wrap">
        {[...new Set(facts)].filter(Boolean).map((fact) => (
          <span key={fact} className="flex min-w-0">
            <span aria-hidden className="w-2.5 shrink-0 text-center">
              ·
            </span>
            {fact}
          </span>
        ))}
      </span>
    </span>
  )
}
