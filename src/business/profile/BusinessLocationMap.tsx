import 'leaflet/dist/leaflet.css'
import {
  map as createMap,
  divIcon,
  type LatLng,
  type LatLngTuple,
  type Map as MapView,
  marker,
  tileLayer,
} from 'leaflet'
import { Minus, Plus } from 'lucide-react'
import { useEffect, useEffectEvent, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { isSameValue } from '@/shared/same-value'
import { Button } from '@/ui/Button'
import { DOUBLE_TAP_MS } from '@/ui/press/double-tap'
import type { Pin } from './profile-form'

/** The middle of Tehran. */
const DEFAULT_MAP_CENTER: LatLngTuple = [35.6997, 51.4015]
const ZOOM = { pin: 16, city: 12 }

const TILES = 'https://{s}.tile.openstreetmap.org/{z}/{x}/{y}.png'
const ATTRIBUTION =
  '© <a href="https://www.openstreetmap.org/copyright" target="_blank" rel="noopener noreferrer" class="underline!">OpenStreetMap</a>'

const PIN_ICON = divIcon({
  iconSize: [20, 20],
  iconAnchor: [10, 10],
  className: '',
  html: '<div class="press-area size-5 rounded-full border-2 border-white bg-[#6366f1] shadow-[0_1px_4px_rgba(0,0,0,.28)]"></div>',
})

const INTERACTIONS = ['dragging', 'touchZoom', 'doubleClickZoom', 'boxZoom', 'keyboard'] as const

function showPlace(map: MapView, { latitude, longitude }: Pin): void {
  if (latitude === null || longitude === null) map.setView(DEFAULT_MAP_CENTER, ZOOM.city)
  else map.setView([latitude, longitude], ZOOM.pin)
}

interface BusinessLocationMapProps extends Pin {
  canEdit: boolean
  onChange: (pin: Pin) => void
}

export function BusinessLocationMap({ latitude, longitude, canEdit, onChange }: BusinessLocationMapProps) {
  const { t } = useTranslation('business', { keyPrefix: 'profilePage' })
  const box = useRef<HTMLDivElement>(null)
  const view = useRef<MapView>(null)
  const pinName = t('mapPin')

  const lastTap = useRef({ at: 0, before: { latitude, longitude }, isZooming: false })
  const isTapping = () => Date.now() - lastTap.current.at < DOUBLE_TAP_MS

  const report = useEffectEvent((position: LatLng) => {
    // The world repeats sideways, and its copies have longitudes beyond 180.
    const { lat, lng } = position.wrap()
    if (canEdit) onChange({ latitude: lat, longitude: lng })
  })
  const tap = useEffectEvent((position: LatLng) => {
    const first = { before: { latitude, longitude }, isZooming: false }
    lastTap.current = { ...(isTapping() ? lastTap.current : first), at: Date.now() }
    if (!lastTap.current.isZooming) report(position)
  })
  // A double tap is for the zoom, and so is all that follows at once: the pin goes back to where it was before.
  const undoTap = useEffectEvent(() => {
    lastTap.current.isZooming = true
    if (canEdit) onChange(lastTap.current.before)
  })
  const showFirstPlace = useEffectEvent((map: MapView) => showPlace(map, { latitude, longitude }))

  useEffect(() => {
    if (!box.current) return
    // A zoom that is still being animated would outlive the map when the page is left.
    const map = createMap(box.current, { scrollWheelZoom: false, zoomControl: false, zoomAnimation: false, minZoom: 3 })
    map.attributionControl.setPrefix(false)
    showFirstPlace(map)
    tileLayer(TILES, { attribution: ATTRIBUTION, referrerPolicy: 'origin' }).addTo(map)
    map.on('click', ({ latlng }) => tap(latlng))
    map.on('dblclick', () => undoTap())
    view.current = map
    return () => {
      view.current = null
      map.remove()
    }
  }, [])

  useEffect(() => {
    for (const name of INTERACTIONS) view.current?.[name][canEdit ? 'enable' : 'disable']()
    const element = box.current
    if (!canEdit || !element) return
    // A finger that drags the map down must not pull the page to refresh.
    const keepToMap = (event: TouchEvent) => event.stopPropagation()
    element.addEventListener('touchstart', keepToMap, { passive: true })
    return () => element.removeEventListener('touchstart', keepToMap)
  }, [canEdit])

  // The map follows its pin, but never under a finger that may tap again, nor back to where it has been all along.
  const shown = useRef<Pin>(null)
  const follow = useEffectEvent(() => {
    const map = view.current?.invalidateSize()
    if (!map || isSameValue(shown.current, { latitude, longitude })) return
    shown.current = { latitude, longitude }
    showPlace(map, shown.current)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each move of the pin starts the wait anew
  useEffect(() => {
    const wait = setTimeout(() => follow(), isTapping() ? DOUBLE_TAP_MS : 0)
    return () => clearTimeout(wait)
  }, [latitude, longitude])

  useEffect(() => {
    if (!view.current || latitude === null || longitude === null) return
    const pin = marker([latitude, longitude], { icon: PIN_ICON, title: pinName, draggable: canEdit, keyboard: false })
    pin.on('dragend', () => report(pin.getLatLng())).addTo(view.current)
    return () => void pin.remove()
  }, [latitude, longitude, canEdit, pinName])

  return (
    <>
      {/* Isolated: the map's own layers would lie above every sheet. */}
      <div ref={box} data-slot="map" className="isolate h-full bg-sunken! font-latin!" />
      {canEdit && (
        <div className="absolute start-2 top-2 flex flex-col gap-3">
          <Button variant="outline" size="xs" icon aria-label={t('zoomIn')} onClick={() => view.current?.zoomIn()}>
            <Plus aria-hidden />
          </Button>
          <Button variant="outline" size="xs" icon aria-label={t('zoomOut')} onClick={() => view.current?.zoomOut()}>
            <Minus aria-hidden />
          </Button>
        </div>
      )}
    </>
  )
}
