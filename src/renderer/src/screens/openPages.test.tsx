// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { route } from '../../../../service/answers/routes'
import { Season } from '../../../../service/season/Season'
import { SeasonClock } from '../../../../service/season/SeasonClock'
import { squadOf } from '../../../../service/season/squads'
import { World } from '../../../../service/season/World'
import { CompetitionDetail } from '../../../core/model/CompetitionDetail'
import type { Event } from '../../../core/model/Event'
import { PlayerDetail } from '../../../core/model/Player'
import { TeamDetail } from '../../../core/model/TeamDetail'
import { AppSettings } from '../../../core/settings/AppSettings'
import { DAY, MINUTE } from '../../../core/time/iso'
import { appSnapshot } from '../../../testing/snapshot'
import { snapshotStore } from '../app/snapshot/SnapshotStore'
import { CompetitionScreen } from './competition/CompetitionScreen'
import { PlayerScreen } from './player/PlayerScreen'
import { TeamScreen } from './team/TeamScreen'

/**
 * The arrow looks Date up at each call, so once the test fakes the timers, the season runs on the
 * faked clock together with the pages.
 */
const season = new Season('tallyfin', new World(0), new SeasonClock(() => Date.now(), 1))
const details = { competition: CompetitionDetail, team: TeamDetail, player: PlayerDetail }

afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** The league's first match of that Saturday afternoon, as it stands now. */
function firstMatch(): Event {
  // Months count from zero in Date.UTC, so 9 is October, and the window of one day starts at noon
  // UTC on the 17th.
  const noon = Date.UTC(2026, 9, 17, 12)
  return season.between([season.world.competition('fb:lg:39')!], noon, noon + DAY)[0]!
}

test('pages that stay open through a match tell it as those do that are only opened', async () => {
  const { competitionId, home, startTime } = firstMatch()
  // The three pages hang on one match: its competition, its home team and the first player of that
  // team's squad. A change in the match can therefore show on all of them.
  const [player] = squadOf(season.world.teams.get(home!.id)!)
  vi.useFakeTimers({ now: startTime - 10 * MINUTE })
  // Answers the pages straight from the service's own routes. The second part of the path picks
  // both the route and the decoder, so "browse.team" asks for v1/team and decodes with TeamDetail.
  const call = async (path: string, [id]: string[]) => {
    const kind = path.split('.')[1] as keyof typeof details
    const answer = route(`v1/${kind}/${id}`, { season, query: new URLSearchParams() })
    if (!('data' in answer)) throw new Error(path)
    return { value: details[kind].decodeOrThrow(answer.data), sources: [], isStale: false }
  }
  vi.stubGlobal('tallyfin', { call })
  snapshotStore.receive(appSnapshot({ settings: { ...AppSettings.make(), timeZoneId: 'UTC' } }))
  const open = () =>
    render(
      <>
        <CompetitionScreen route={{ kind: 'competition', id: competitionId }} covered={false} />
        <TeamScreen route={{ kind: 'team', id: home!.id }} covered={false} />
        <PlayerScreen route={{ kind: 'player', id: player!.id }} covered={false} />
      </>,
    )
  // This set stays mounted through the whole loop, while a fresh one is opened and closed in each
  // round.
  const left = open()
  const phases = new Set<string>()
  // Ten rounds, from the start time itself to 117 minutes after it, since 130 is left out.
  for (let time = startTime; time < startTime + 130 * MINUTE; time += 13 * MINUTE) {
    // Setting the time fires no timers. The clock jumps to a minute before the moment, and the
    // timers due in that last minute then run as they would in an open app.
    vi.setSystemTime(time - MINUTE)
    await act(() => vi.advanceTimersByTimeAsync(MINUTE))
    const opened = open()
    // Moves no time, but lets the reads of the pages just opened settle before the texts are
    // compared.
    await act(() => vi.advanceTimersByTimeAsync(0))
    expect(left.container.textContent).toBe(opened.container.textContent)
    expect(opened.queryByText("Couldn't load")).toBeNull()
    opened.unmount()
    // A Set keeps the order of first entry and drops repeats, so the check at the end covers the
    // order of the phases too. It also proves that the loop met all four.
    phases.add(firstMatch().status.phase)
  }
  expect([...phases]).toEqual(['scheduled', 'live', 'break', 'finished'])
})
