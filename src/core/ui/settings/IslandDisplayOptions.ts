import type { IslandDisplayChoice } from '../../settings/IslandDisplayChoice'

export interface DisplayOption {
  choice: IslandDisplayChoice
  label: string
}

interface Display {
  id: string
  name: string
}

/** The choice of the display that the score bar stands on. */
export const IslandDisplayOptions = {
  caption: 'Automatic: your main display.',

  /** The stored display stays on offer while it is away. */
  options(displays: readonly Display[], stored: IslandDisplayChoice): DisplayOption[] {
    const connected = displays.filter(({ id }) => id !== '')
    const options: DisplayOption[] = [
      { choice: { kind: 'automatic' }, label: 'Automatic' },
      ...connected.map(({ id, name }, place) => ({
        // A display may have been renamed since it was chosen.
        choice:
          stored.kind === 'display' && stored.id === id ? stored : { kind: 'display' as const, id, name },
        label: numbered(name, connected.slice(0, place)),
      })),
    ]
    if (stored.kind === 'automatic' || options.some(({ choice }) => sameChoice(choice, stored)))
      return options
    return [...options, { choice: stored, label: `${stored.name} (not available)` }]
  },

  key: (choice: IslandDisplayChoice): string =>
    choice.kind === 'automatic' ? 'automatic' : `display:${choice.id}`,

  sameChoice,
}

function sameChoice(a: IslandDisplayChoice, b: IslandDisplayChoice): boolean {
  if (a.kind === 'automatic' || b.kind === 'automatic') return a.kind === b.kind
  return a.id === b.id && a.name === b.name
}

/** "Display", and "Display (2)" for the next one of that name */
function numbered(name: string, before: readonly Display[]): string {
  const namesakes = before.filter((display) => display.name === name).length
  return namesakes === 0 ? name : `${name} (${namesakes + 1})`
}
