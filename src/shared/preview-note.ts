const NOTE_PREVIEW_LENGTH = 48

/** As much of a note as a row shows. */
export function previewNote(note: string): string {
  // By characters, so that no emoji is cut in half.
  const characters = [...note.trim()]
  return characters.slice(0, NOTE_PREVIEW_LENGTH).join('') + (characters.length > NOTE_PREVIEW_LENGTH ? '…' : '')
}
