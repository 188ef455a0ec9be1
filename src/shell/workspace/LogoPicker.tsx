/*
 * Lets the user pick, preview, change and remove one image file, while the parent holds the chosen
 * file and learns of each accepted choice or removal through onChange. A hidden file input does
 * the choosing, and the visible buttons only click it through a ref. What stays here is the
 * message about size, so a refused file never reaches the parent. The preview reads the file
 * straight from memory, with no upload.
 */
import { ImagePlus, Trash2 } from 'lucide-react'
import { type ChangeEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'

const WORKSPACE_LOGO_ACCEPT = 'image/jpeg,image/png,image/webp'
/**
 * The limit itself still passes: 2,097,152 bytes are accepted, and one byte more is refused.
 */
const WORKSPACE_LOGO_MAX_BYTES = 2 * 1024 * 1024

/** An address under which the page can show the file before anybody else has it. */
function useLocalAddress(file: File): string | undefined {
  // Undefined on the first render, since the effect runs after it; the image then has no src for a
  // moment.
  const [address, setAddress] = useState<string>()
  useEffect(() => {
    const url = URL.createObjectURL(file)
    setAddress(url)
    // An object URL keeps its file in memory until it is revoked. This runs when another file
    // comes and when the preview goes away.
    return () => URL.revokeObjectURL(url)
  }, [file])
  return address
}

interface ChosenLogoProps {
  file: File
  disabled: boolean
  onChange: () => void
  onRemove: () => void
}

function ChosenLogo({ file, disabled, onChange, onRemove }: ChosenLogoProps) {
  const { t } = useTranslation('workspace')
  return (
    <div className="flex items-center gap-3">
      <img src={useLocalAddress(file)} alt="" className="size-16 shrink-0 rounded-control bg-sunken object-cover" />
      <div className="flex min-w-0 flex-1 flex-col gap-2">
        <div>
          <p className="font-semibold text-body-2 text-ink">{t('create.logoSelectedTitle')}</p>
          <p className="text-caption text-ink-3">{t('create.logoSelectedHint')}</p>
        </div>
        <div className="flex gap-2">
          <Button type="button" variant="outline" size="sm" disabled={disabled} onClick={onChange}>
            {t('create.changeLogoButton')}
          </Button>
          <Button type="button" variant="outline" size="sm" disabled={disabled} onClick={onRemove}>
            <Trash2 aria-hidden />
            {t('create.removeLogoButton')}
          </Button>
        </div>
      </div>
    </div>
  )
}

interface LogoPickerProps {
  logo: File | null
  disabled: boolean
  onChange: (logo: File | null) => void
}

export function LogoPicker({ logo, disabled, onChange }: LogoPickerProps) {
  const { t } = useTranslation('workspace')
  const picker = useRef<HTMLInputElement>(null)
  const [isTooLarge, setIsTooLarge] = useState(false)
  const openPicker = () => picker.current?.click()

  const choose = ({ target }: ChangeEvent<HTMLInputElement>) => {
    const file = target.files?.[0]
    // Else the same file could not be chosen a second time.
    target.value = ''
    // A dialog closed without a choice leaves both the logo and any message as they were.
    if (!file) return
    // Each new choice sets the message afresh. A file that is too large leaves an earlier logo in
    // place, with the message below it.
    setIsTooLarge(file.size > WORKSPACE_LOGO_MAX_BYTES)
    if (file.size <= WORKSPACE_LOGO_MAX_BYTES) onChange(file)
  }

  return (
    <div className="flex flex-col gap-2">
      <input
        ref={picker}
        type="file"
        accept={WORKSPACE_LOGO_ACCEPT}
        hidden
        aria-label={t('create.logoSectionTitle')}
        disabled={disabled}
        onChange={choose}
      />
      {logo ? (
        <ChosenLogo
          file={logo}
          disabled={disabled}
          onChange={openPicker}
          onRemove={() => {
            // The message speaks of a refused file, so it must not outlive the removal.
            setIsTooLarge(false)
            onChange(null)
          }}
        />
      ) : (
        <button
          type="button"
          disabled={disabled}
          onClick={openPicker}
          className="flex w-full flex-col items-center gap-1 rounded-control border border-control border-dashed px-4 py-5 text-center transition-colors duration-120 focus-ring hover:bg-canvas active:bg-sunken disabled:opacity-60"
        >
          <ImagePlus aria-hidden strokeWidth={1.75} className="size-5 text-accent" />
          <span className="font-semibold text-accent-deep text-body-2">{t('create.selectLogoButton')}</span>
          <span className="text-caption text-ink-3">{t('create.logoHint')}</span>
        </button>
      )}
      {isTooLarge && (
        <p role="alert" className="text-caption text-danger">
          {t('create.logoTooLarge')}
        </p>
      )}
    </div>
  )
}
