/*
 * Plays a simulated evening of football through the real client and a local service, with faults
 * and restarts, and then compares what was told with the final scores. The service reads the
 * stage's clock, so both move together. The faults end before the results are read.
 */
import { expect, it } from 'vitest'
import type { Fault } from '../../../service/Fault'
import { LocalService } from '../../../service/LocalService'
import { SyncStage } from '../../testing/SyncStage'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FetchAPIClient } from '../networking/FetchAPIClient'
import { MINUTE } from '../time/iso'

const evening = Date.UTC(2026, 9, 14, 17, 45)
const faults: Fault[] = [
  { status: 503 },
  { brokenJSON: true },
  { down: true },
  { on: 'v1/live', status: 429 },
]

it('tells every goal of a matchday once, whatever fails and however often the program starts anew', async () => {
  let stage: SyncStage | undefined
  const service = await LocalService.start({ seed: 'matchday', clock: () => stage?.clock.now() ?? evening })
  const client = new FetchAPIClient(service.url, fetch)
  const matches = (await client.events('2026-10-14', 'UTC', 'football')).data.filter(
    ({ startTime }) => startTime > evening && startTime < evening + 75 * MINUTE,
  )
  const alertKinds = new Set(['kickoff', 'goal', 'fullTime'] as const)
  const teams = matches.map(({ home }) => FollowedTeam.make({ ...home!, sport: 'football', alertKinds }))
  stage = new SyncStage({ teams }, () => ({ client }), evening)
  // Of half an hour, the first six minutes are one long fault.
  for (let tick = 0; tick < 320; tick++) {
    // 320 ticks of 40 seconds are a little over three and a half hours. A restart comes every 37
    // ticks and a fault every 45, so restarts drift against the faults: tick 185 falls inside one,
    // tick 148 after one.
    service.fault(tick % 45 < 9 ? faults[Math.floor(tick / 45) % faults.length]! : {})
    if (tick % 37 === 0) stage.restart()
    await stage.tickAfter(40)
  }
  service.fault({})
  const results = await Promise.all(matches.map(async ({ id }) => (await client.event(id)).data))
  await service.stop()

  const told = stage.notifier.delivered.filter(({ silent }) => !silent)
  expect(new Set(told.map(({ identifier }) => identifier)).size).toBe(told.length)
  const heard = results.map(({ id }) => {
    const titles = told.filter(({ eventId }) => eventId === id).map(({ title }) => title)
    const count = (words: string) => titles.filter((title) => title.includes(words)).length
    // Goals that were taken back are subtracted, so the count has to equal the sum of both final
    // scores.
    return [id, count('Kick-off'), count('GOAL') - count('Goal disallowed'), count('Full time')]
  })
  expect(heard).toHaveLength(8)
  expect(heard).toEqual(results.map(({ id, score }) => [id, 1, score.home! + score.away!, 1]))
})
