import { LocateFixed, MapPinOff } from 'lucide-react'
import { useEffect, useId, useRef, useState } from 'react'
import { useFormState, useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useLateModule } from '@/shell/page/late-module'
import { Button } from '@/ui/Button'
import { Label } from '@/ui/fields/Label'
import { Skeleton } from '@/ui/Skeleton'
import { Spinner } from '@/ui/Spinner'
import { BusyVeil } from '../record/BusyVeil'
import { useProfileAutosave, useProfileForm } from './ProfileAutosave'

const PIN_SAVE_DELAY_MS = 600
const LOCATE_OPTIONS = { enableHighAccuracy: true, timeout: 10_000 }

const loadMap = () => import('./BusinessLocationMap')

function useSetPinPosition() {
  const { setValue, trigger } = useProfileForm()
  const { commit } = useProfileAutosave()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  return function setPinPosition(latitude: number | null, longitude: number | null, mode: 'immediate' | 'debounced') {
    // Judged after the first of the two, the pin would be half of one.
    setValue('latitude', latitude)
    setValue('longitude', longitude)
    void trigger('latitude')
    clearTimeout(timer.current)
    if (mode === 'immediate') commit('pin')
    else timer.current = setTimeout(() => commit('pin'), PIN_SAVE_DELAY_MS)
  }
}

function useCurrentPosition(onFound: (position: GeolocationCoordinates) => void) {
  const [state, setState] = useState<'idle' | 'locating' | 'failed'>('idle')
  const locate = () => {
    if (!navigator.geolocation) return setState('failed')
    setState('locating')
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => {
        onFound(coords)
        setState('idle')
      },
      () => setState('failed'),
      LOCATE_OPTIONS,
    )
  }
  return { locate, isLocating: state === 'locating', locateFailed: state === 'failed' }
}

export function MapPinBlock({ canEdit }: { canEdit: boolean }) {
  const { t } = useTranslation('business', { keyPrefix: 'profilePage' })
  const labelId = useId()
  const { control } = useProfileForm()
  const [latitude, longitude] = useWatch({ control, name: ['latitude', 'longitude'] })
  const message = useFormState({ control, name: 'latitude' }).errors.latitude?.message
  const isSaving = useProfileAutosave().savingFields.pin === true
  const setPinPosition = useSetPinPosition()
  const { locate, isLocating, locateFailed } = useCurrentPosition((here) =>
    setPinPosition(here.latitude, here.longitude, 'immediate'),
  )
  const map = useLateModule(loadMap, { isWanted: true })

  return (
    <section aria-labelledby={labelId} className="flex flex-col gap-1.5">
      <Label id={labelId}>{t('mapLabel')}</Label>
      <div dir="ltr" aria-busy={isSaving} className="relative h-48 overflow-hidden rounded-control">
        {map ? (
          <map.BusinessLocationMap
            latitude={latitude}
            longitude={longitude}
            canEdit={canEdit && !isSaving}
            onChange={(...position) => setPinPosition(...position, 'debounced')}
          />
        ) : (
          <Skeleton className="h-full" />
        )}
        {isSaving && <BusyVeil />}
      </div>
      {canEdit && <p className="text-caption text-ink-3">{t('mapHint')}</p>}
      {[message, locateFailed && t('locateError')].filter(Boolean).map((text) => (
        <p key={String(text)} role="alert" className="text-caption text-danger">
          {text}
        </p>
      ))}
      {canEdit && (
        <div className="mt-1.5 flex flex-wrap gap-2">
          <Button variant="outline" size="sm" aria-busy={isLocating} disabled={isSaving || isLocating} onClick={locate}>
            {isLocating ? <Spinner /> : <LocateFixed aria-hidden />}
            {t('useCurrentLocation')}
          </Button>
          {latitude !== null && longitude !== null && (
            <Button
              variant="outline"
              size="sm"
              disabled={isSaving}
              onClick={() => setPinPosition(null, null, 'immediate')}
            >
              <MapPinOff aria-hidden />
              {t('clearPin')}
            </Button>
          )}
        </div>
      )}
    </section>
  )
}
