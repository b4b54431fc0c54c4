import type { RowEnvironment } from './boardRows'

/**
 * Whether two drawings read the same of everything but the matches. Most snapshots bring another score of one match,
 * and a list of hundreds must not be drawn again for it.
 */
export function readsAlike(a: RowEnvironment, b: RowEnvironment): boolean {
  const [one, other] = [a.sources, b.sources]
  return (
    a.now === b.now &&
    a.clock === b.clock &&
    a.base === b.base &&
    one.timeZone === other.timeZone &&
    one.settings === other.settings &&
    one.follows === other.follows &&
    one.state.registry === other.state.registry &&
    one.state.playerStatus === other.state.playerStatus &&
    one.state.rewards === other.state.rewards &&
    one.state.artworkKinds === other.state.artworkKinds
  )
}
