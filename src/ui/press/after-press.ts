/** For work that takes a slow phone a while: the control first shows that it was pressed, one frame later the work begins. */
export function afterPress(work: () => void): void {
  requestAnimationFrame(() => setTimeout(work))
}
