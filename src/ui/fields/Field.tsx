import { type ComponentProps, cloneElement, isValidElement, type ReactNode, useId } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Label } from './Label'
import { RequiredMark } from './RequiredMark'

export interface FieldProps extends ComponentProps<'div'> {
  label?: ReactNode
  /** Stands across from the label, in its line. */
  labelAccessory?: ReactNode
  /** The hint or, with `error`, the message under the control. */
  caption?: ReactNode
  error?: boolean
  required?: boolean
  /** The control's id; one is made up when it is missing. */
  htmlFor?: string
}

/** What the frame reads from its control and hands to it. */
interface ControlProps {
  id?: string
  required?: boolean
  'aria-invalid'?: ComponentProps<'input'>['aria-invalid']
  'aria-required'?: ComponentProps<'input'>['aria-required']
  'aria-describedby'?: string
}

export function joinDescribedBy(own: unknown, captionId: string | undefined): string | undefined {
  const ids = [captionId, typeof own === 'string' && own !== '' ? own : undefined].filter(Boolean)
  return ids.length > 0 ? ids.join(' ') : undefined
}

/** Gives any control a label, a required mark and a caption, and ties them together for assistive technology. */
export function Field({
  label,
  labelAccessory,
  caption,
  error = false,
  required = false,
  htmlFor,
  className,
  children,
  ...props
}: FieldProps) {
  const ownId = useId()
  const fieldId = htmlFor ?? ownId
  const captionId = `${fieldId}-caption`
  const hasCaption = caption !== undefined && caption !== null && caption !== false && caption !== ''
  const hasLabel = label !== undefined && label !== null && label !== false

  const labelElement = hasLabel && (
    <Label htmlFor={fieldId}>
      {label}
      {required && <RequiredMark />}
    </Label>
  )
  const control = isValidElement<ControlProps>(children)
    ? cloneElement(children, {
        id: children.props.id ?? fieldId,
        'aria-invalid': error || children.props['aria-invalid'],
        'aria-required': required || children.props['aria-required'],
        'aria-describedby': joinDescribedBy(children.props['aria-describedby'], hasCaption ? captionId : undefined),
        ...(required && children.props.required === undefined && { required: true }),
      })
    : children

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would need a legend of its own
    <div
      role="group"
      data-slot="field"
      data-invalid={error || undefined}
      {...props}
      className={joinClassNames('flex w-full min-w-0 flex-col gap-1.5', className)}
    >
      {hasLabel && labelAccessory ? (
        <div className="flex items-center justify-between gap-2">
          {labelElement}
          {labelAccessory}
        </div>
      ) : (
        labelElement
      )}
      {control}
      {hasCaption && (
        <p
          id={captionId}
          data-slot="field-caption"
          {...(error && { role: 'alert', 'aria-live': 'polite' })}
          className={joinClassNames('-mt-0.5 text-caption', error ? 'text-danger' : 'text-ink-3')}
        >
          {caption}
        </p>
      )}
    </div>
  )
}
Field.displayName = 'Field'
