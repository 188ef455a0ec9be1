import { create } from 'zustand'
import { appConfig } from '@/shared/app-config'

interface WorkspaceStore {
  currentBusinessId: string | null
  selectBusinessId: (id: string) => void
  clearBusinessSelection: () => void
}

const KEY = appConfig.storage.businessKey

/** Each tab keeps its own choice; a new one starts with that of the tab that was used last. */
function readSelection(): string | null {
  let id: string | null = null
  try {
    id = sessionStorage.getItem(KEY) || localStorage.getItem(KEY)
    // By the next reload another tab may have made another choice.
    if (id) sessionStorage.setItem(KEY, id)
  } catch {
    // What could be read still counts.
  }
  return id
}

function storeSelection(id: string | null): void {
  try {
    for (const storage of [sessionStorage, localStorage]) {
      if (id === null) storage.removeItem(KEY)
      // Every press comes by here, and reading costs a tenth of writing.
      else if (storage.getItem(KEY) !== id) storage.setItem(KEY, id)
    }
  } catch {
    // Without storage the choice lasts until the page is left.
  }
}

/** The business that the user works in. */
export const useWorkspaceStore = create<WorkspaceStore>((set) => {
  const choose = (currentBusinessId: string | null) => {
    storeSelection(currentBusinessId)
    set({ currentBusinessId })
  }
  return {
    currentBusinessId: readSelection(),
    selectBusinessId: choose,
    clearBusinessSelection: () => choose(null),
  }
})

/** A link that is opened in a new tab leads into the business of the tab where it was pressed. */
function handOnSelection(): void {
  const { currentBusinessId } = useWorkspaceStore.getState()
  if (currentBusinessId) storeSelection(currentBusinessId)
}

for (const press of ['pointerdown', 'keydown']) globalThis.window?.addEventListener(press, handOnSelection, true)
