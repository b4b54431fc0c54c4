import { allFollowKind, type FollowKey, type FollowKind } from '../follows/FollowKey'

/** What a switch of the results shield is about: one match, or every match of a follow. */
export type ShieldScope = { kind: 'event'; id: string } | { kind: 'follow'; key: FollowKey }

const words = {
  watchLater: 'Watch later',
  watchLaterLine: 'Hides the score everywhere until you mark it watched.',
  markAsWatched: 'Mark as watched',
  catchUp: 'Catch up',
  replayOnTwitch: 'Replay on Twitch',
  replayNote: 'The Twitch page shows the length and the title.',
  clash: 'Clash',
  watchThis: 'Watch this',
  hidden: 'Hidden',
  resultsHidden: 'Results hidden until you mark it watched.',
  standingsHidden: "Standings are hidden while you hide the result of one of this competition's matches.",
}

const hideTitle = (kind: FollowKind): string => `Hide results for this ${kind}`

/** Every word of the results shield, the catch-up list and the clashes of the week. */
export const ShieldCopy = {
  ...words,

  /** Names the switch. */
  title: (scope: ShieldScope): string =>
    scope.kind === 'event' ? words.watchLater : hideTitle(scope.key.kind),

  /** Says under the switch what it does, where the title alone doesn't. */
  line: (scope: ShieldScope): string | undefined =>
    scope.kind === 'event' ? words.watchLaterLine : undefined,

  watchThisTitle: (isPicked: boolean): string => `${isPicked ? '✓ ' : ''}${words.watchThis}`,

  all: (): string[] => [
    ...Object.values(words),
    ShieldCopy.watchThisTitle(true),
    ...allFollowKind.map(hideTitle),
  ],
}
