import type { Event } from '../model/Event'
import { IdentityResolver } from './IdentityResolver'
import { MatchColours } from './MatchColours'

/** Where views ask for colours. They hand in the application state they hold; the answer is the same for any. */
export const IdentityLookup = {
  coloursForEvent: (_state: unknown, { home, away, sport }: Event): MatchColours =>
    MatchColours.resolve(
      IdentityResolver.teamFromRef(home, sport),
      IdentityResolver.teamFromRef(away, sport),
    ),
}
