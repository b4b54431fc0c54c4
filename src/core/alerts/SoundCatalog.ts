/**
 * Holds the list of alert sounds and resolves a stored name to what a notification plays.
 */
export interface CatalogSound {
  name: string
  title: string
}

export type NotificationSound = { kind: 'default' } | { kind: 'named'; fileName: string } | { kind: 'none' }

const all: readonly CatalogSound[] = [
  { name: 'bell', title: 'Bell' },
  { name: 'chime', title: 'Chime' },
  { name: 'whistle', title: 'Whistle' },
  { name: 'horn', title: 'Horn' },
  { name: 'drum', title: 'Drum' },
  { name: 'two-note', title: 'Two-note' },
  { name: 'three-note', title: 'Three-note' },
  { name: 'click', title: 'Click' },
  { name: 'pluck', title: 'Pluck' },
  { name: 'rising', title: 'Rising' },
  { name: 'falling', title: 'Falling' },
  { name: 'gong', title: 'Gong' },
]

/** The alert sounds a person can choose, in menu order. `scripts/sounds.mjs` makes a WAV file of each. */
export const SoundCatalog = {
  all,
  // The name must be in the list: `bell` gives `bell.wav`, anything else undefined.
  file(name: string): string | undefined {
    return all.some((sound) => sound.name === name) ? `${name}.wav` : undefined
  },
  // An absent or unknown name falls back to the default sound. It never gives `none`, which
  // `NotificationContentFactory` sets itself for silent alerts.
  notificationSound(name: string | undefined): NotificationSound {
    const fileName = name === undefined ? undefined : SoundCatalog.file(name)
    return fileName === undefined ? { kind: 'default' } : { kind: 'named', fileName }
  },
}
