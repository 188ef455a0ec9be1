/*
 * Keeps two values apart: the applied one, which the parent owns and passes in, and a draft that
 * lives here. Opening copies the applied value into the draft, the radios change only the draft,
 * and applying hands it to the parent and closes the sheet. The button's tooltip and dot read the
 * applied value, so they stay still while the user is choosing.
 */
import { SlidersHorizontal } from 'lucide-react'
import { type ReactNode, useId, useState } from 'react'
import { Button } from '../Button'
import { ResponsiveDrawer } from '../sheets/ResponsiveDrawer'
import { FilterGroup, FilterOption } from './FilterOptions'

interface FilterMenuProps<Value extends string> {
  /** Names the button. */
  label: string
  /** Its tooltip, before the applied choice. */
  hint: string
  title: string
  description: string
  question: string
  cancelLabel: string
  applyLabel: string
  /** The first one filters nothing. */
  options: readonly { value: Value; label: string }[]
  /**
   * Has to match one of `options`, since the tooltip looks its label up there.
   */
  value: Value
  onApply: (value: Value) => void
  disabled?: boolean
  /** Stands in the sheet, under the question. */
  children?: ReactNode
}

/** The button beside a list's search field, and its sheet with one question. A choice counts once it is applied. */
export function FilterMenu<Value extends string>(props: FilterMenuProps<Value>) {
  const { options, value } = props
  // Ties the radios into a group of their own, so that two menus on a page don't uncheck each
  // other.
  const radioName = useId()
  const [isOpen, setIsOpen] = useState(false)
  // `value` counts here only on the first render; `open` brings in later changes.
  const [choice, setChoice] = useState(value)

  function open() {
    // Cancelling leaves the old draft behind. Without this copy the next opening would show a
    // choice that was never applied.
    setChoice(value)
    setIsOpen(true)
  }

  function apply() {
    props.onApply(choice)
    setIsOpen(false)
  }

  return (
    <>
      <Button
        icon
        variant="outline"
        className="size-12"
        disabled={props.disabled}
        aria-label={props.label}
        title={`${props.hint} (${options.find((option) => option.value === value)?.label})`}
        onClick={open}
      >
        <SlidersHorizontal aria-hidden />
        {value !== options[0]?.value && <span className="absolute end-2 top-2 size-2 rounded-full bg-accent" />}
      </Button>
      <ResponsiveDrawer
        open={isOpen}
        onOpenChange={setIsOpen}
        title={props.title}
        description={props.description}
        footer={
          <div className="grid w-full grid-cols-2 gap-2">
            <Button variant="outline" onClick={() => setIsOpen(false)}>
              {props.cancelLabel}
            </Button>
            <Button onClick={apply}>{props.applyLabel}</Button>
          </div>
        }
      >
        <div className="flex flex-col gap-5">
          <FilterGroup title={props.question}>
            {options.map((option) => (
              <FilterOption
                key={option.value}
                type="radio"
                name={radioName}
                label={option.label}
                isChosen={option.value === choice}
                onChange={() => setChoice(option.value)}
              />
            ))}
          </FilterGroup>
          {props.children}
        </div>
      </ResponsiveDrawer>
    </>
  )
}
