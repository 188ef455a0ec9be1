/** Behind the name of what has to be filled in. Assistive technology is told by the control itself. */
export function RequiredMark() {
  return (
    <span aria-hidden className="text-danger-solid">
      {' *'}
    </span>
  )
}
