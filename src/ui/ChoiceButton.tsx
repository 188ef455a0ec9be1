import { joinClassNames } from '@/shared/class-names'
import { Button, type ButtonProps } from './Button'

/** One of a few small buttons side by side, of which the chosen one is filled. */
export function ChoiceButton({ isChosen, className, ...props }: ButtonProps & { isChosen: boolean }) {
  return (
    <Button
      {...props}
      size="sm"
      variant="outline"
      aria-pressed={isChosen}
      className={joinClassNames(
        'px-3 text-caption',
        isChosen && 'border-accent bg-accent text-white hover:bg-accent-pressed active:bg-accent-pressed',
        className,
      )}
    />
  )
}
