/**
 * Shows strings as bullets; each text is its own key, so items must differ.
 */
export function BulletList({ items }: { items: readonly string[] }) {
  return (
    <ul className="flex list-disc flex-col gap-1.5 ps-4 marker:text-icon-faint">
      {items.map((item) => (
        <li key={item}>{item}</li>
      ))}
    </ul>
  )
}
