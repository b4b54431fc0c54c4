import type { IslandDisplayChoice } from '../settings/IslandDisplayChoice'

interface Rectangle {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

/** A display as the score bar reads it. */
export interface IslandScreen {
  readonly name: string
  /** Stays the same when the display is connected again. */
  readonly displayId: string
  readonly bounds: Rectangle
  /** What task bars and docks leave. */
  readonly workArea: Rectangle
  readonly isPrimary: boolean
}

/** The display that the bar belongs on. */
export interface IslandPlacement {
  readonly screen: IslandScreen
}

export const IslandPlacement = {
  on: (screen: IslandScreen): IslandPlacement => ({ screen }),
}

export const IslandScreens = {
  /** The chosen display while it is connected. It never follows the pointer. */
  choose(screens: readonly IslandScreen[], choice: IslandDisplayChoice): IslandPlacement | undefined {
    const isChosen = ({ displayId }: IslandScreen) =>
      choice.kind === 'display' && choice.id !== '' && displayId === choice.id
    const screen = screens.find(isChosen) ?? IslandScreens.automatic(screens)
    return screen && IslandPlacement.on(screen)
  },

  automatic: (screens: readonly IslandScreen[]): IslandScreen | undefined =>
    screens.find(({ isPrimary }) => isPrimary) ?? screens[0],
}
