import { extendTailwindMerge } from 'tailwind-merge'

// The look has its own names for sizes and radii; the merger must know them to tell "text-caption" from "text-ink".
const merge = extendTailwindMerge({
  extend: {
    theme: {
      text: ['figure', 'title-1', 'title-2', 'title-3', 'body-1', 'body-2', 'caption', 'small', 'micro'],
      radius: ['card', 'control', 'small', 'sheet'],
      spacing: ['card'],
      shadow: ['toast', 'tab'],
    },
  },
})

export type ClassName = string | false | null | undefined

/** Joins class names; of two that set the same thing the later one stays. */
export function joinClassNames(...names: ClassName[]): string {
  return merge(names.filter(Boolean).join(' '))
}
