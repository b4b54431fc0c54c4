/*
 * Puts Electron's displays into the core's shape, read afresh at each call.
 */
import { screen } from 'electron'
import type { IslandScreen } from '../../core/island/IslandScreens'

/** The displays of now, in the system's order. */
export function displays(): IslandScreen[] {
  const primary = screen.getPrimaryDisplay().id
  // An empty label becomes 'Display'. The id is given as a string, but compared as a number.
  return screen.getAllDisplays().map(({ id, label, bounds, workArea }) => ({
    name: label || 'Display',
    displayId: String(id),
    bounds,
    workArea,
    isPrimary: id === primary,
  }))
}
