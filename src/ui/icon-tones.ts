/** The tile behind an icon and the icon itself; `hoverBackground` shows while the row around the tile is hovered. */
export const ICON_TONES = {
  primary: { background: 'bg-accent-tint', hoverBackground: 'group-hover/row:bg-accent-edge/60', color: 'text-accent' },
  neutral: { background: 'bg-sunken', hoverBackground: 'group-hover/row:bg-line', color: 'text-ink-2' },
  destructive: {
    background: 'bg-danger-tint',
    hoverBackground: 'group-hover/row:bg-danger-solid/15',
    color: 'text-danger-solid',
  },
  gold: {
    background: 'bg-waiting-tint',
    hoverBackground: 'group-hover/row:bg-waiting-solid/20',
    color: 'text-waiting-solid',
  },
  orange: { background: 'bg-orange-tint', hoverBackground: 'group-hover/row:bg-orange/20', color: 'text-orange' },
  rose: { background: 'bg-rose-tint', hoverBackground: 'group-hover/row:bg-rose/15', color: 'text-rose' },
  fuchsia: { background: 'bg-fuchsia-tint', hoverBackground: 'group-hover/row:bg-fuchsia/15', color: 'text-fuchsia' },
} as const

/**
 * Follows the keys of `ICON_TONES`, so a tone added there is allowed at once and a removed one
 * fails the type check wherever it is still used. Write a new tone's classes out in full: Tailwind
 * finds them by scanning the source and misses names that are joined at run time.
 */
export type IconTone = keyof typeof ICON_TONES
