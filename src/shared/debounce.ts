/** Runs `action` once, `delay` ms after the last of a burst of calls, with that call's arguments. */
export function debounce<Args extends unknown[]>(action: (...args: Args) => void, delay: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...args: Args): void => {
    clearTimeout(timer)
    timer = setTimeout(() => action(...args), delay)
  }
}
