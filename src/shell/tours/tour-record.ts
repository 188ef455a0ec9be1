import { useSyncExternalStore } from 'react'
import { isRecord } from '@/shared/record'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import type { TourId } from './tour-catalogue'

const STATUSES = ['unseen', 'in_progress', 'dismissed', 'completed'] as const
export type TourStatus = (typeof STATUSES)[number]

/** How far one tour has come in one business, on this device. */
export interface TourRecord {
  status: TourStatus
  /** The step that shows, or that was closed. */
  stepId: string | null
  updatedAt: string
}

const UNSEEN: TourRecord = { status: 'unseen', stepId: null, updatedAt: '' }

let writes = 0
const listeners = new Set<() => void>()
/** The records as they were handed out last: an unchanged one stays the same object. */
const handedOut = new Map<string, TourRecord>()
/** Where the browser refuses storage, a closed tour must at least stay closed until the page is left. */
const unstored = new Map<string, TourRecord>()

const readState = (): Record<string, unknown> => {
  const state = jsonLocalStorage.get(STORAGE_KEYS.tours)
  return isRecord(state) && !Array.isArray(state) ? state : {}
}

const readTours = (state: Record<string, unknown>, businessId: string): Record<string, unknown> => {
  const tours = state[businessId]
  return isRecord(tours) ? tours : {}
}

function toTourRecord(value: unknown): TourRecord {
  if (!isRecord(value)) return UNSEEN
  const status = STATUSES.find((known) => known === value.status)
  if (!status) return UNSEEN
  return {
    status,
    stepId: typeof value.stepId === 'string' ? value.stepId : null,
    updatedAt: typeof value.updatedAt === 'string' ? value.updatedAt : '',
  }
}

export function getTourRecord(businessId: string, tourId: TourId): TourRecord {
  const key = `${businessId} ${tourId}`
  const record = unstored.get(key) ?? toTourRecord(readTours(readState(), businessId)[tourId])
  const last = handedOut.get(key)
  if (last?.status === record.status && last.stepId === record.stepId && last.updatedAt === record.updatedAt)
    return last
  handedOut.set(key, record)
  return record
}

export function setTourRecord(businessId: string, tourId: TourId, status: TourStatus, stepId: string | null): void {
  const state = readState()
  const record: TourRecord = { status, stepId, updatedAt: new Date().toISOString() }
  jsonLocalStorage.set(STORAGE_KEYS.tours, {
    ...state,
    [businessId]: { ...readTours(state, businessId), [tourId]: record },
  })
  const key = `${businessId} ${tourId}`
  unstored.delete(key)
  if (getTourRecord(businessId, tourId).updatedAt !== record.updatedAt) unstored.set(key, record)
  writes += 1
  for (const listener of listeners) listener()
}

/** Changes with every write. */
export const countTourWrites = () => writes

export function subscribeTourRecords(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

export function useTourRecord(businessId: string, tourId: TourId = 'add-customer'): TourRecord {
  return useSyncExternalStore(subscribeTourRecords, () => getTourRecord(businessId, tourId))
}

/** Who has done the real task needs no more showing. */
export function completeTourIfInProgress(businessId: string, tourId: TourId = 'add-customer'): void {
  if (getTourRecord(businessId, tourId).status === 'in_progress') {
    setTourRecord(businessId, tourId, 'completed', null)
  }
}
