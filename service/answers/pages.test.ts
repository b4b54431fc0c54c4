/*
 * Compares two ways to the same matches, the season's own search and the page of the competition,
 * for every competition of the world at six moments.
 */
import { expect, it } from 'vitest'
import type { CompetitionDetail } from '../../src/core/model/CompetitionDetail'
import { DAY, MINUTE } from '../../src/core/time/iso'
import { Season } from '../season/Season'
import { SeasonClock } from '../season/SeasonClock'
import { World } from '../season/World'
import { competition } from './pages'

it('names every match that a competition plays within a day, however many have been played', () => {
  const world = new World()
  // The clock reads this through a function, so raising it in the loop moves the same season on.
  // The sixth look comes 30 days, 20 hours and 50 minutes after the first.
  const time = { now: Date.UTC(2026, 9, 12) }
  const season = new Season('seed', world, new SeasonClock(() => time.now, 1))
  // At other hours each time, and past the turn of many a season.
  for (let step = 0; step < 6; step++, time.now += 6 * DAY + 250 * MINUTE) {
    for (const each of world.competitions) {
      const next = season
        .between([each], time.now, time.now + DAY)
        .filter(({ status }) => status.phase === 'scheduled')
        .map(({ id }) => id)
      const page = competition({ season, id: each.id, query: new URLSearchParams() }).data
      const ids = (page as CompetitionDetail).upcoming.map(({ id }) => id)
      // The page may list later matches as well, so only those it lacks count.
      const missing = next.filter((id) => !ids.includes(id))
      expect(missing, `${each.name} on ${new Date(time.now).toISOString()}`).toEqual([])
    }
  }
})
