import { lookUp } from '../base/lookUp'
import { EffectiveStart } from '../model/EffectiveStart'
import type { CricketFormat, Event } from '../model/Event'
import { SportStyle } from '../model/SportStyle'
import { SECOND } from '../time/iso'
import { Formula1Renderer } from './Formula1Renderer'

const hour = 3600
/** A Test's five days and two in reserve. A longer list is wrong data. */
const mostPlayDays = 7
const cricketDays: Record<CricketFormat, number> = {
  t20: 3.5 * hour,
  hundred: 3 * hour,
  odi: 8 * hour,
  test: 7.5 * hour,
}

/** Minutes that one game of a series takes, with the pause after it. */
const gameMinutes: Readonly<Record<string, number>> = {
  rl: 10,
  fifa: 20,
  'starcraft-2': 20,
  ow: 25,
  'cod-mw': 25,
  mlbb: 25,
  kog: 25,
}

/** How long a match is expected to take, in seconds. Esports series have a length of their own. */
export const MatchLength = {
  cricketDay: (format: CricketFormat = 'test'): number => cricketDays[format],

  /** On how many days it is played, as far as the service says. */
  playDays: ({ playDates }: Event): number => Math.min(playDates?.length || 1, mostPlayDays),

  /** The whole match, to the end of its last day of play. */
  expected(event: Event): number | undefined {
    const firstDay = MatchLength.firstDay(event)
    if (event.sport !== 'cricket' || firstDay === undefined) return firstDay
    return firstDay + (MatchLength.playDays(event) - 1) * 24 * hour
  },

  /** Of an esports series, where its title's games are quicker than most. */
  series({ title = '', bestOf, firstTo }: Event): number | undefined {
    const games = bestOf ?? (firstTo === undefined ? undefined : 2 * firstTo - 1)
    const minutes = lookUp(gameMinutes, title)
    return games === undefined || minutes === undefined ? undefined : games * minutes * 60
  },

  /** The instant at which it should be over: its start where no length is known. */
  end: (event: Event): number => EffectiveStart.of(event) + (MatchLength.expected(event) ?? 0) * SECOND,

  firstDay(event: Event): number | undefined {
    if (event.sport === 'formula-1') return Formula1Renderer.sessionLength(event.round)
    if (event.sport === 'cricket') return MatchLength.cricketDay(event.format)
    return SportStyle.of(event.sport).typicalLength
  },
}
