import { expect, it } from 'vitest'
import { match, side } from '../../testing/match'
import { memoryFile } from '../../testing/memoryFile'
import { catalogueRow } from '../../testing/ScriptedService'
import { SyncStage } from '../../testing/SyncStage'
import { FollowedTeam } from '../follows/FollowedTeam'
import { AliasStore } from '../nicknames/AliasStore'
import { SECOND } from '../time/iso'

const northgate = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(['kickoff', 'goal']),
})
const dragons = FollowedTeam.make({
  id: 'es:tm:1',
  name: 'Dragons',
  sport: 'esports',
  alertKinds: new Set(['matchLive']),
})

const football = match('football', 'live')
const series = match('esports', 'live', { home: side('es:tm:1', 'Dragons') })
/** What the new source has under the old match's number. */
const stranger = match('football', 'live', {
  home: side('fb:tm:1', 'Farport'),
  score: { home: 3, away: 0 },
})

async function stageOfTwoSports() {
  const purged: string[][] = []
  const stage = new SyncStage({ teams: [northgate, dragons] }, ({ follows }) => ({
    purgeArtwork: async () => {
      purged.push(follows.teams.map(({ id }) => id))
      throw new Error('the disk is full')
    },
  }))
  const { service } = stage
  service.generation = 1
  service.teams = { 'fb:tm:1': { last: [football] }, 'es:tm:1': { last: [series] } }
  service.catalogue = { football: [catalogueRow('fb:lg:1')] }
  service.live = [football, series]
  await stage.tickAfter()
  await stage.tickAfter(10)
  stage.settings.settings = { ...stage.settings.settings, pinnedEventIds: ['fb:m:1', 'es:m:1'] }
  stage.service.takeAsked()
  return { stage, service, purged }
}

it('drops everything known by an old football number before the answer that confirms new ones is used', async () => {
  const { stage, service, purged } = await stageOfTwoSports()
  const { state, follows, settings, snapshot } = stage
  service.generation = 2
  service.live = [stranger, series]
  await stage.tickAfter(10)
  await stage.tickAfter(60)
  expect([state.liveEvents, state.lastError]).toEqual([[series], undefined])
  expect(Object.keys(snapshot.state.baseline)).toEqual(['es:m:1'])
  expect(Object.keys(state.knownEvents)).toEqual(['es:m:1'])
  expect([stage.takeTold(), stage.presented]).toEqual([[], []])
  expect(follows.unmatched.map(({ name }) => name)).toEqual(['Northgate'])
  expect(settings.settings.pinnedEventIds).toEqual(['es:m:1'])
  expect([state.catalog.football, state.footballGeneration]).toEqual([undefined, 2])
  // The images went last, and only once.
  expect(purged).toEqual([['es:tm:1']])

  service.takeAsked()
  await stage.tickAfter(10)
  expect(service.takeAsked('live', 'competitions?sport=football')).toEqual([
    'competitions?sport=football',
    'live?events=es:m:1&teams=es:tm:1',
  ])
  expect([state.catalog.football?.length, purged.length]).toEqual([1, 1])
})

const club = (id: string, name: string) =>
  FollowedTeam.make({ id, name, sport: 'football', level: 'silent', sound: 'horn', alertKinds: new Set() })
const nickname = (id: string, name: string, country: string) => ({
  id,
  name,
  country,
  sport: 'football',
  aliases: [name],
})

/** With the nickname table that the program brings along, which here has no rows. */
const stageOfClubs = (teams: FollowedTeam[]) =>
  new SyncStage({ teams }, () => ({ aliasStore: new AliasStore(memoryFile, { version: '', rows: [] }, 0) }))

it('goes on following the well-known clubs that the nickname table names once, with the settings they had', async () => {
  const chosen = [club('fb:tm:42', 'Arsenal'), club('fb:tm:194', 'Ajax'), northgate]
  const stage = stageOfClubs(chosen)
  const { service, follows, settings } = stage
  settings.setShield(true, { kind: 'team', id: 'fb:tm:42' })
  service.aliases = [
    nickname('fb:tm:901', 'Arsenal', 'Lesotho'),
    nickname('fb:tm:902', 'Arsenal', 'England'),
    nickname('fb:tm:903', 'Ajax', 'Netherlands'),
    nickname('fb:tm:904', 'Ajax', 'South-Africa'),
    nickname('fb:tm:905', 'Northgate', 'England'),
  ]
  service.generation = 2
  await stage.tickAfter()
  await stage.tickAfter(60)
  expect(follows.teams).toEqual([{ ...chosen[0], id: 'fb:tm:902' }])
  expect(settings.settings.shield.follows).toEqual([{ kind: 'team', id: 'fb:tm:902' }])
  expect(follows.unmatched.map(({ name }) => name)).toEqual(['Ajax', 'Northgate'])
  expect(follows.state.unmatchedNotice).toBe(2)
})

it('lets well-known clubs wait for a nickname table that cannot be read', async () => {
  const stage = stageOfClubs([club('fb:tm:42', 'Arsenal')])
  const { service, follows } = stage
  const ids = () => follows.teams.map(({ id }) => id)
  service.aliases = [nickname('fb:tm:902', 'Arsenal', 'England')]
  service.generation = 2
  service.failures = { aliases: 503 }
  await stage.tickAfter()
  await stage.tickAfter(600)
  expect(ids()).toEqual(['fb:tm:42'])
  service.failures = {}
  await stage.tickAfter(10)
  expect([ids(), follows.unmatched]).toEqual([['fb:tm:902'], []])
})

it('believes no single answer, and uses nothing that it says of football', async () => {
  const { stage, service, purged } = await stageOfTwoSports()
  const { state, follows, snapshot, engine } = stage
  // One of two servers has it wrong.
  for (let round = 0; round < 3; round++) {
    service.generation = 2
    service.live = [stranger, { ...series, score: { home: round, away: 0 } }]
    service.teams['fb:tm:1'] = { last: [stranger] }
    stage.follows.followEvent(match('football', 'scheduled', { id: `fb:m:${round + 5}` }))
    await stage.tickAfter(50)
    expect(state.liveEvents.map(({ sport, score }) => [sport, score.home])).toEqual([
      ['esports', round],
      ['football', 0],
    ])
    expect([engine.currentInterval(), state.teamDetails['fb:tm:1']?.last, state.lastError]).toEqual([
      10,
      [football],
      undefined,
    ])
    service.generation = 1
    service.live = [football, series]
    await stage.tickAfter(50)
  }
  expect(snapshot.state.baseline['fb:m:1']).toEqual(football)
  expect([stage.takeTold(), follows.unmatched, purged, state.footballGeneration]).toEqual([[], [], [], 1])
})

it('still hears the server that has it right, though the wrong one is a little ahead', async () => {
  const { stage, service } = await stageOfTwoSports()
  for (let home = 1; home <= 2; home++) {
    service.generation = 2
    service.updatedAt += 20 * SECOND
    await stage.tickAfter(10)
    service.generation = 1
    service.updatedAt -= 10 * SECOND
    service.live = [{ ...football, score: { home, away: 0 } }, series]
    await stage.tickAfter(10)
  }
  expect(stage.takeTold()).toEqual(['⚽ GOAL — Northgate 1–0 Southport', '⚽ GOAL — Northgate 2–0 Southport'])
})

it('believes the first answer where nothing is known of football', async () => {
  const stage = new SyncStage({ teams: [dragons] })
  stage.service.generation = 2
  await stage.tickAfter()
  expect([stage.follows.state.footballGeneration, stage.state.footballGeneration]).toEqual([2, 2])
  expect(stage.state.catalogSportErrors).toEqual({})
})

it('leaves out the football rows of lists that were asked for with old numbers', async () => {
  const { stage, service } = await stageOfTwoSports()
  const { state, snapshot } = stage
  service.teams['fb:tm:1'] = { last: [stranger] }
  service.failures = { live: 503 }
  service.beforeAnswer = (asked) => {
    // The second team's answer is the first to tell, and the next match's the first to confirm it.
    if (asked === 'team/es:tm:1') service.generation = 2
    if (asked === 'event/fb:m:5') stage.clock.advance(60)
  }
  service.matches = [match('football', 'scheduled', { id: 'fb:m:5' })]
  stage.follows.followEvent(service.matches[0]!)
  await stage.tickAfter(21_600)
  expect(Object.keys(snapshot.state.baseline)).toEqual(['es:m:1'])
  expect(Object.keys(state.teamDetails)).toEqual(['es:tm:1'])
})
