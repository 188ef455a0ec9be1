/*
 * Shows the business on a map and lets the user move, locate or clear its pin. A move on the map
 * is held locally for a moment before it is saved, while a located position and a cleared pin are
 * saved at once; both ways end in place, which edits and saves through the profile autosave.
 * Moving or clearing the pin by hand first calls stop, so that a position found later cannot
 * overwrite it. A skeleton fills the space until the map module is there.
 */
import { LocateFixed, MapPinOff } from 'lucide-react'
import { useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useStay } from '@/session/writes/use-write'
import { useLateModule } from '@/shell/page/late-module'
import { Button } from '@/ui/Button'
import { Label } from '@/ui/fields/Label'
import { Skeleton } from '@/ui/Skeleton'
import { BusyVeil } from '../record/BusyVeil'
import { useProfileAutosave } from './ProfileAutosave'
import { findProfileProblem, type Pin } from './profile-form'

const PIN_SAVE_DELAY_MS = 600
/**
 * After ten seconds without a position the browser calls the error callback, and locateError is
 * shown.
 */
const LOCATE_OPTIONS = { enableHighAccuracy: true, timeout: 10_000 }
const NO_PIN: Pin = { latitude: null, longitude: null }

const loadMap = () => import('./BusinessLocationMap')

function usePin() {
  const { values, savingFields, edit, save } = useProfileAutosave()
  // It goes into the profile only after a moment: a thumb that brushes the map on its way out must not move the salon.
  const [moved, setMoved] = useState<Pin | null>(null)
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Leaving the page drops a move that is still waiting, and it is not saved.
  useEffect(() => () => clearTimeout(pause.current), [])

  const place = (pin: Pin) => {
    // A move still waiting would otherwise fire later and overwrite this pin.
    clearTimeout(pause.current)
    setMoved(null)
    edit({ pin })
    save()
  }
  // The timer thus calls place from the latest render, not the one from when the move began.
  const settle = useEffectEvent(place)
  const move = (pin: Pin) => {
    clearTimeout(pause.current)
    setMoved(pin)
    // Each move starts the wait anew: with moves at 0 and 400 ms, only the second pin is saved, at
    // 1000 ms.
    pause.current = setTimeout(() => settle(pin), PIN_SAVE_DELAY_MS)
  }
  // A waiting move hides the stored pin, so the marker stays where it was put.
  return { pin: moved ?? values.pin, isSaving: savingFields.pin === true, place, move }
}

function useCurrentPosition(onFound: (position: GeolocationCoordinates) => void) {
  const [state, setState] = useState<'idle' | 'locating' | 'failed'>('idle')
  const beginStay = useStay()
  // Holds a token for the search under way. Each new object differs from all earlier ones, so
  // replacing it makes older answers stale.
  const search = useRef({})
  const stop = () => {
    // The browser's request cannot be called off; its answer is merely ignored when it comes.
    search.current = {}
    setState('idle')
  }
  const locate = () => {
    const hasStayed = beginStay()
    const current = {}
    search.current = current
    if (!navigator.geolocation) return setState('failed')
    setState('locating')
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => {
        // It can take ten seconds. By then somebody else may be signed in, or the pin may have been set by hand.
        if (!hasStayed() || search.current !== current) return
        onFound(coords)
        setState('idle')
      },
      () => search.current === current && setState('failed'),
      LOCATE_OPTIONS,
    )
  }
  return { locate, stop, isLocating: state === 'locating', locateFailed: state === 'failed' }
}

export function MapPinBlock({ canEdit }: { canEdit: boolean }) {
  const { t } = useTranslation('business', { keyPrefix: 'profilePage' })
  const labelId = useId()
  const { pin, isSaving, place, move } = usePin()
  const { locate, stop, isLocating, locateFailed } = useCurrentPosition(({ latitude, longitude }) =>
    place({ latitude, longitude }),
  )
  const map = useLateModule(loadMap, { isWanted: true })

  return (
    <section aria-labelledby={labelId} className="flex flex-col gap-1.5">
      <Label id={labelId}>{t('mapLabel')}</Label>
      <div dir="ltr" aria-busy={isSaving} className="relative h-48 overflow-hidden rounded-control">
        {map ? (
          <map.BusinessLocationMap
            {...pin}
            canEdit={canEdit && !isSaving}
            onChange={(moved) => {
              // The hand wins over a search under way, and an earlier locate error goes away too.
              stop()
              move(moved)
            }}
          />
        ) : (
          <Skeleton className="h-full" />
        )}
        {isSaving && <BusyVeil />}
      </div>
      {canEdit && <p className="text-caption text-ink-3">{t('mapHint')}</p>}
      {[findProfileProblem('pin', pin), locateFailed && t('locateError')].filter(Boolean).map((text) => (
        <p key={String(text)} role="alert" className="text-caption text-danger">
          {text}
        </p>
      ))}
      {canEdit && (
        <div className="mt-1.5 flex flex-wrap gap-2">
          <Button
            variant="outline"
            size="sm"
            disabled={isSaving}
            loading={isLocating}
            busyLabel={t('useCurrentLocation')}
            onClick={locate}
          >
            <LocateFixed aria-hidden />
            {t('useCurrentLocation')}
          </Button>
          {pin.latitude !== null && pin.longitude !== null && (
            <Button
              variant="outline"
              size="sm"
              disabled={isSaving}
              onClick={() => {
                // Without this, a position found a moment later would bring the cleared pin back.
                stop()
                place(NO_PIN)
              }}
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
