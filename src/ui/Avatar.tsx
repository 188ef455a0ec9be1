/*
 * Shows a round picture, with a fallback in its place until it has loaded. `Avatar` settles which
 * picture it is: `src`, else a default portrait if there is a seed, else none. `Layers` then keeps
 * the loading state and draws fallback and image. The picture is also the key of `Layers`, so that
 * a new one starts again at `loading` and doesn't inherit the old one's state.
 */
import { cva, type VariantProps } from 'class-variance-authority'
import { type ComponentProps, type ReactNode, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { choosePortrait, type Portrait } from './avatar-choice'
import female1 from './portraits/female-1.svg'
import female2 from './portraits/female-2.svg'
import male1 from './portraits/male-1.svg'
import male2 from './portraits/male-2.svg'

/**
 * A full `Record`, so a portrait added to the type doesn't compile until it has its file here.
 */
const PORTRAIT_FILES: Record<Portrait, string> = {
  'male-1': male1,
  'male-2': male2,
  'female-1': female1,
  'female-2': female2,
}

const avatarVariants = cva(
  'relative flex shrink-0 select-none items-center justify-center overflow-hidden rounded-full',
  {
    variants: {
      size: {
        sm: 'size-8 text-small',
        md: 'size-10 text-caption',
        lg: 'size-16 text-title-2',
      },
    },
    defaultVariants: { size: 'md' },
  },
)

interface AvatarProps extends ComponentProps<'span'>, VariantProps<typeof avatarVariants> {
  src?: string | null
  /** Empty where the name stands beside the picture. */
  alt?: string
  /** Stands in until there is a loaded picture, mostly the initials. */
  fallback?: ReactNode
  /** Chooses one of the default portraits when there is no `src`; give a stable id. */
  seed?: string | null
  /**
   * Counts only when a portrait is chosen, so not beside a `src` or without a `seed`.
   */
  gender?: string | null
}

export function Avatar({ size, src, alt = '', fallback, seed, gender, className, children, ...props }: AvatarProps) {
  // With `||`, an empty `src` counts as none and the seed gets its turn.
  const picture = src || (seed ? PORTRAIT_FILES[choosePortrait(seed, gender)] : undefined)
  // An empty seed yields no portrait but still counts as a layer, so the fallback shows and not
  // `children`. A seed of `null` doesn't count.
  const hasLayers = picture !== undefined || typeof seed === 'string' || (fallback !== undefined && fallback !== null)
  return (
    <span data-slot="avatar" className={joinClassNames(avatarVariants({ size }), className)} {...props}>
      {hasLayers ? (
        <Layers key={picture} picture={picture} alt={alt} fallback={fallback} isMirrored={!src} />
      ) : (
        children
      )}
    </span>
  )
}
Avatar.displayName = 'Avatar'

interface LayersProps {
  picture: string | undefined
  alt: string
  fallback: ReactNode
  /**
   * True for the default portraits, which are flipped left to right; a picture from `src` is never
   * flipped, as writing in it would be reversed.
   */
  isMirrored: boolean
}

/**
 * While loading, the image is in place but transparent, since it must be rendered to load and
 * report back.
 */
function Layers({ picture, alt, fallback, isMirrored }: LayersProps) {
  // Without a picture the state stays at `loading`, which keeps the fallback up. A `src` that
  // fails gives way to the fallback too, not to a portrait.
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading')
  return (
    <>
      {state !== 'loaded' && (
        <span className="flex size-full items-center justify-center rounded-full bg-disabled-fill font-semibold text-ink-2">
          {fallback}
        </span>
      )}
      {picture && state !== 'failed' && (
        <img
          src={picture}
          alt={alt}
          draggable={false}
          onLoad={() => setState('loaded')}
          onError={() => setState('failed')}
          className={joinClassNames(
            'absolute inset-0 size-full object-cover',
            isMirrored && '-scale-x-100',
            state === 'loading' && 'opacity-0',
          )}
        />
      )}
    </>
  )
}
