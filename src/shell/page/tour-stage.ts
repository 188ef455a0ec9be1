import { create } from 'zustand'

/** Whether a tour is pointing at something right now: nothing else opens by itself meanwhile. */
export const useTourStage = create(() => ({ isShown: false }))
