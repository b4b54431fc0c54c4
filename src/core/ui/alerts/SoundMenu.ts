import { SoundCatalog } from '../../alerts/SoundCatalog'
import { withoutUndefined } from '../../base/values'

export interface SoundMenuItem {
  /** Absent for the system's own sound. */
  name?: string
  title: string
  ticked: boolean
}

const defaultTitle = 'Default'

/** Every choice of an alert sound. A stored name that the catalogue lacks plays, and so reads, as "Default". */
export const SoundMenu = {
  title: 'Sound',

  items(current?: string): SoundMenuItem[] {
    const chosen = SoundMenu.chosen(current)
    return [{ name: undefined, title: defaultTitle }, ...SoundCatalog.all].map(({ name, title }) =>
      withoutUndefined({ name, title, ticked: name === chosen }),
    )
  },

  chosen: (name?: string): string | undefined =>
    name !== undefined && SoundCatalog.file(name) !== undefined ? name : undefined,

  /** What a select sends for the item. */
  id: ({ name }: SoundMenuItem): string => name ?? '',

  /** For menus of plain text, where the titles line up only so. */
  label: ({ title, ticked }: Pick<SoundMenuItem, 'title' | 'ticked'>): string =>
    `${ticked ? '✓ ' : '    '}${title}`,

  summary: (current?: string): string => SoundMenu.items(current).find(({ ticked }) => ticked)!.title,
}
