/** The words of the main window's frame. */
export const ShellCopy = {
  appName: 'Tallyfin',
  back: 'Back',
  search: {
    name: 'Search teams, players and leagues',
    placeholder: 'Search teams, players, leagues',
    shortPlaceholder: 'Search',
    clear: 'Clear search',
  },
  sections: {
    following: 'Following',
    competitions: 'Competitions',
    browse: 'Browse',
    settings: 'Settings',
  },
  moveMatchNight: 'Move',
  unsaved: "Changes can't be saved. The disk may be full or read-only.",
} as const

/**
 * Taken from the keys of `sections`: a section added there widens this type, and the compiler then
 * asks for its glyphs in the navigation pane.
 */
export type Section = keyof typeof ShellCopy.sections
