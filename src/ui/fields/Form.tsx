/*
 * Carries the id, message and invalid flag of one field from react-hook-form's `Controller` to the
 * parts drawn around it. `FormController` makes the id and publishes all three through a context
 * on each render of the field; the label, control and message read them from there, at whatever
 * depth they stand. The shared id is what ties them together: the label points to it, the input
 * takes it, and the message derives its own id from it.
 */
import {
  type ComponentProps,
  cloneElement,
  createContext,
  isValidElement,
  type ReactNode,
  useContext,
  useId,
} from 'react'
import { Controller, type ControllerProps, type FieldValues, FormProvider } from 'react-hook-form'
import { joinClassNames } from '@/shared/class-names'
import { joinDescribedBy } from './Field'
import { Label } from './Label'

/** Receives the state of one form and holds its form element. */
export const Form = FormProvider

interface BoundField {
  id: string
  message: string | undefined
  invalid: boolean
}
/**
 * The null default marks a part with no controller above it, which `useBoundField` turns into an
 * error.
 */
const BoundFieldContext = createContext<BoundField | null>(null)

function useBoundField(part: string): BoundField {
  const field = useContext(BoundFieldContext)
  if (!field) throw new Error(`${part} must stand inside a FormController`)
  return field
}

/** Binds one field by `control` and `name`; the parts below find it by themselves. */
export function FormController<Values extends FieldValues, Output = Values>({
  render,
  ...props
}: ControllerProps<Values, ControllerProps<Values>['name'], Output>) {
  const id = useId()
  return (
    <Controller
      {...props}
      render={(state) => (
        <BoundFieldContext value={{ id, message: state.fieldState.error?.message, invalid: state.fieldState.invalid }}>
          {render(state)}
        </BoundFieldContext>
      )}
    />
  )
}

export function FormItem({ className, ...props }: ComponentProps<'div'>) {
  return <div {...props} className={joinClassNames('flex w-full min-w-0 flex-col gap-1.5', className)} />
}

export function FormLabel(props: ComponentProps<'label'>) {
  return <Label htmlFor={useBoundField('FormLabel').id} {...props} />
}

interface ControlProps {
  id?: string
  'aria-invalid'?: ComponentProps<'input'>['aria-invalid']
  'aria-describedby'?: string
}

/** Wraps the field's single input and ties it to its label and message. */
export function FormControl({ children }: { children: ReactNode }) {
  const { id, message, invalid } = useBoundField('FormControl')
  // Plain text, null or several children cannot take props, so they come back unchanged, with no
  // id and no aria attributes.
  if (!isValidElement<ControlProps>(children)) return children
  // The child's own id wins over the generated one, and its own description is passed on to be
  // joined with the message's. An error without a message still sets `aria-invalid`, but adds no
  // description, since `FormMessage` draws nothing then.
  return cloneElement(children, {
    id: children.props.id ?? id,
    'aria-invalid': invalid || children.props['aria-invalid'],
    'aria-describedby': joinDescribedBy(children.props['aria-describedby'], message ? `${id}-message` : undefined),
  })
}

/** The field's validation message, or nothing. */
export function FormMessage({ className, ...props }: ComponentProps<'p'>) {
  const { id, message } = useBoundField('FormMessage')
  if (!message) return null
  return (
    <p
      id={`${id}-message`}
      role="alert"
      {...props}
      className={joinClassNames('-mt-0.5 text-caption text-danger', className)}
    >
      {message}
    </p>
  )
}
