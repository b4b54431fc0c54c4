/*
 * Drives a real FollowStore over a JSON file in a temporary folder and checks three things
 * together: the follows, the file and the counts of changes. Each test starts with a new folder
 * and store, and open() also resets the counter of listener runs. The tests of a new data source
 * first write a file by hand, open it and switch the generation, so they begin with one change
 * already counted.
 */
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { AlertLevel } from '../model/AlertLevel'
import type { AlertLevelBook } from '../model/AlertLevelBook'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import { ReminderRule } from '../model/ReminderRule'
import { JSONFileStore } from '../store/JSONFileStore'
import { FollowedMoment } from './FollowedMoment'
import { FollowMigration } from './FollowMigration'
import { FollowStore } from './FollowStore'
import { FollowsState } from './FollowsState'
import type { UnmatchedFollow } from './UnmatchedFollow'

let directory: string
let store: FollowStore
let heard: number

beforeEach(() => {
  directory = temporaryFolder()
  store = open()
})

/**
 * Reads the file anew, so a second call shows what was really saved. It also sets heard back to
 * zero, so a test must check counts() before it opens another store.
 */
function open(): FollowStore {
  const opened = new FollowStore(
    new JSONFileStore({ directory, fileName: 'follows.json', codec: FollowsState }),
    kickOff,
  )
  heard = 0
  opened.onChange(() => {
    heard += 1
  })
  return opened
}

const path = () => join(directory, 'follows.json')
/** What a change does: the follows' version, their membership's, and how often the listeners ran. */
const counts = () => [store.version, store.membershipVersion, heard]
const kinds = (...levelAndSport: Parameters<typeof AlertLevel.teamAlertKinds>) =>
  AlertLevel.teamAlertKinds(...levelAndSport)

const league: CompetitionSummary = {
  id: 'fb:lg:1',
  sport: 'football',
  name: 'First League',
  type: 'league',
  capabilities: { live: true, events: true, standings: true, bracket: false, lineups: true, clips: false },
}

describe('a change', () => {
  it('is counted, saved and told once, and one that changes nothing is none', () => {
    const follow = () => store.followTeam(side('fb:tm:1', 'Northgate'), 'football', undefined, ['goal'])
    expect([follow(), follow()]).toEqual(['followed', 'alreadyFollowing'])
    // Three calls that leave the follows equal: unfollowing what isn't followed, clearing a
    // reminder that isn't set, and naming a team that isn't there. Each reaches commit, which
    // returns before it counts anything.
    store.unfollowCompetition(league.id)
    store.setReminder(undefined, { kind: 'team', id: 'fb:tm:1' })
    store.setReminder(ReminderRule.off, { kind: 'team', id: 'fb:tm:2' })
    expect(counts()).toEqual([1, 1, 1])
    // An edit of a follow raises the version and tells the listeners, but the set of follows is
    // the same, so membership stays at 1.
    store.setReminder(ReminderRule.off, { kind: 'team', id: 'fb:tm:1' })
    expect(counts()).toEqual([2, 1, 2])
    expect(open().state).toStrictEqual(store.state)
  })

  it('takes away what is unfollowed, and that alone', () => {
    for (const n of [1, 2]) {
      store.followTeam(side(`fb:tm:${n}`, `Team ${n}`), 'football', undefined, [])
      store.followCompetition({ ...league, id: `fb:lg:${n}` })
      store.followPlayer({ id: `fb:pl:${n}`, name: `Player ${n}`, sport: 'football', teams: [] }, [])
      store.followEvent(match('football', 'scheduled', { id: `fb:m:${n}` }))
      store.followMoment(FollowedMoment.make({ kind: 'nationalTeams', scope: `F${n}`, name: '' }))
    }
    store.unfollowTeam('fb:tm:1')
    store.unfollowCompetition('fb:lg:1')
    store.unfollowPlayer('fb:pl:1')
    store.unfollowEvent('fb:m:1')
    // A moment row has no id member; the store derives one, here the kind and the scope joined by
    // a colon.
    store.unfollowMoment('nationalTeams:F1')
    const { teams, competitions, players, events, moments } = store
    expect([teams, competitions, players, events].map((rows) => rows.map(({ id }) => id))).toEqual([
      ['fb:tm:2'],
      ['fb:lg:2'],
      ['fb:pl:2'],
      ['fb:m:2'],
    ])
    expect(moments.map(({ scope }) => scope)).toEqual(['F2'])
    // Two rounds of five follows make 10 changes and the five unfollows make 15, each of them a
    // loud change of membership.
    expect(counts()).toEqual([15, 15, 15])
  })

  it('made inside a sync tick tells nobody', () => {
    store.followToRemind(match('football', 'scheduled', { id: 'fb:m:1' }))
    const copy = (name: string) =>
      match('football', 'scheduled', { id: 'fb:m:1', home: side('fb:tm:1', name) })
    // No followed event has this id, so the rows stay equal and nothing is counted.
    store.updateFollowedEvents([match('football', 'scheduled', { id: 'fb:m:2' })])
    expect(counts()).toEqual([1, 1, 1])
    // Two copies share one id, and the map built from them keeps the last, so "Second" wins. The
    // store takes onlyReminds from its own row; otherwise an update would turn a reminder into a
    // full follow.
    store.updateFollowedEvents([copy('First'), copy('Second')])
    expect(store.events[0]).toMatchObject({ homeName: 'Second', onlyReminds: true })
    expect(counts()).toEqual([2, 1, 1])

    store.followPlayer({ id: 'fb:pl:1', name: 'Ada', sport: 'football', teams: [] }, [])
    store.followMoment(FollowedMoment.make({ kind: 'topTier', scope: 'football', name: '' }))
    store.updateTeams('fb:pl:1', [side('fb:tm:1', 'Northgate')])
    store.updateMomentEvents('topTier:football', ['fb:m:1'])
    expect(store.players[0]).toMatchObject({ teamIds: ['fb:tm:1'], teamNames: ['Northgate'] })
    expect(store.moments[0]?.eventIds).toEqual(['fb:m:1'])
    // From [2, 1, 1], the two follows add one to each count, and the two quiet updates raise the
    // version alone.
    expect(counts()).toEqual([6, 3, 3])
  })
})

describe('levels', () => {
  // Football has no entry here and so falls back to the default level, while tennis has the same
  // level in both books.
  const book = (defaultLevel: AlertLevel): AlertLevelBook => ({
    defaultLevel,
    sportLevels: { tennis: 'everyMoment' },
  })

  it('that are inherited change with the app, unless the follow has kinds or a level of its own', () => {
    const before = book('bigMoments')
    const after = book('startAndResult')
    // Without a third argument the team gets exactly the preset of the level it inherits, so it
    // doesn't count as customised.
    const follow = (id: string, sport: 'football' | 'tennis', kept = kinds('bigMoments', sport)) =>
      store.followTeam(side(id, id), sport, undefined, kept)
    follow('fb:tm:1', 'football')
    follow('fb:tm:2', 'football', new Set(['goal']))
    follow('fb:tm:3', 'football')
    // Its alert kinds are now the same as those of fb:tm:1, so the level stored on the follow is
    // all that tells the two apart.
    store.setLevel('bigMoments', { kind: 'team', id: 'fb:tm:3' }, before)
    // The tennis preset is the same before and after, so the follow is left alone and keeps its
    // extra startingSoon.
    const older = new Set([...kinds('everyMoment', 'tennis'), 'startingSoon'] as const)
    follow('at:tm:4', 'tennis', older)
    // Here the preset does change. The extra startingSoon doesn't make the set a custom one, so
    // the new preset replaces it whole.
    store.followPlayer({ id: 'fb:pl:1', name: 'Ada', sport: 'football', teams: [] }, [
      ...AlertLevel.playerAlertKinds('bigMoments', 'football'),
      'startingSoon',
    ])

    store.applyLevelChange(before, after)
    expect(store.teams.map((team) => team.alertKinds)).toEqual([
      kinds('startAndResult', 'football'),
      new Set(['goal']),
      kinds('bigMoments', 'football'),
      older,
    ])
    expect(store.players[0]?.alertKinds).toEqual(AlertLevel.playerAlertKinds('startAndResult', 'football'))

    // Clearing the level works out the kinds as if the team had none, under the book passed in:
    // startAndResult for football. The member itself must vanish, not stay as undefined.
    store.setLevel(undefined, { kind: 'team', id: 'fb:tm:3' }, after)
    expect(store.teams[2]).not.toHaveProperty('level')
    expect(store.teams[2]?.alertKinds).toEqual(kinds('startAndResult', 'football'))

    store.setLevel('everyMoment', { kind: 'player', id: 'fb:pl:1' }, after)
    expect(store.players[0]).toMatchObject({
      level: 'everyMoment',
      alertKinds: AlertLevel.playerAlertKinds('everyMoment', 'football'),
    })
  })

  it('and all else that was chosen for a follow go with it', () => {
    const key = { kind: 'team', id: 'fb:tm:1' } as const
    const follow = () => store.followTeam(side(key.id, 'Northgate'), 'football', undefined, ['goal'])
    follow()
    // A commit puts a new object in place of the stored one, so this reference keeps the follows
    // as they were.
    const before = store.state
    store.setLevel('silent', key, book('bigMoments'))
    store.editFollow(key, { reminder: ReminderRule.off, sound: 'bell', calendar: false })
    store.unfollowTeam(key.id)
    follow()
    // Following again builds the row from scratch. The strict comparison would also fail on a
    // level, reminder, sound or calendar left behind as undefined.
    expect(store.state).toStrictEqual(before)
  })

  it('of a Formula 1 competition follow its sport until it gets one of its own', () => {
    const follow = (id: string, level?: AlertLevel) =>
      store.followCompetition({ ...league, id, sport: 'formula-1' }, level)
    // The first has the sport's old level and so counts as inheriting it; it moves to
    // remindersOnly, which is too low for animations. The second differs from the old level and
    // the third has none, so both stay.
    follow('fo:lg:1', 'bigMoments')
    follow('fo:lg:2', 'silent')
    follow('fo:lg:3')
    // Has the old level too, but a football competition doesn't stand for clubs, so it keeps
    // bigMoments.
    store.followCompetition(league, 'bigMoments')
    store.applyLevelChange(book('bigMoments'), book('remindersOnly'))
    expect(store.competitions.map(({ level, ...each }) => [level, each.animationsForAllMatches])).toEqual([
      ['remindersOnly', false],
      ['silent', false],
      [undefined, false],
      ['bigMoments', true],
    ])
  })

  // Each switch has its own floor: alerts need remindersOnly or more, animations startAndResult or
  // more. So remindersOnly passes the first and fails the second, and no level passes neither.
  it.each([
    ['startAndResult', true, true],
    ['remindersOnly', true, false],
    ['silent', false, false],
    [undefined, false, false],
  ] as const)('%s of a competition sets its switches', (level, alerts, animations) => {
    store.followCompetition(league)
    // Without this step the undefined row would test nothing, since a competition followed without
    // a level starts with both switches off.
    store.setLevel('everyMoment', { kind: 'competition', id: league.id }, book('bigMoments'))
    store.setLevel(level, { kind: 'competition', id: league.id }, book('bigMoments'))
    expect(store.competitions[0]).toStrictEqual({
      id: league.id,
      name: league.name,
      sport: 'football',
      alertsForAllMatches: alerts,
      animationsForAllMatches: animations,
      ...(level && { level }),
    })
  })
})

describe('a new football data source', () => {
  /** As the first versions wrote it: no generation, no reminder rules. */
  const oldFile = {
    teams: [
      { id: 'fb:tm:1', name: 'Arsenal', sport: 'football', alertKinds: ['kickoff', 'startingSoon'] },
      { id: 'es:tm:2', name: 'Sharks', sport: 'esports', title: 'counter-strike', alertKinds: ['matchLive'] },
    ],
    competitions: [{ id: 'fb:lg:1', name: 'First League', sport: 'football' }],
    players: [{ id: 'fb:pl:1', name: 'Ada', sport: 'football', teamIds: ['fb:tm:1'] }],
    events: [
      {
        id: 'fb:m:3',
        sport: 'football',
        homeName: 'Arsenal',
        awayName: 'TBA',
        startTime: '2026-10-17T15:00:00Z',
      },
    ],
    moments: [
      { kind: 'derbies', scope: 'fb:tm:1', name: 'Derbies · Arsenal' },
      { kind: 'topTier', scope: 'football', name: 'Top tier · Football', eventIds: ['fb:m:4', 'es:m:5'] },
    ],
  }
  const waiting = (kind: UnmatchedFollow['kind'], oldId: string, name: string): UnmatchedFollow => ({
    kind,
    oldId,
    name,
    sport: 'football',
  })

  // Runs after the outer beforeEach, which made the folder. The store loads its file only when
  // constructed, so the file must be written before open(). It names no generation, so switching
  // to 2 starts the migration.
  beforeEach(() => {
    writeFileSync(path(), JSON.stringify(oldFile))
    store = open()
    store.switchFootballGeneration(2)
  })

  it('leaves football follows waiting by name, in the file too', () => {
    // The whole switch is one change of membership. It is quiet because no renumbered clubs were
    // passed.
    expect(counts()).toEqual([1, 1, 0])
    // The football event and the derbies of fb:tm:1 leave no entry, so three follows wait and the
    // notice says 3. The other moment is scoped to a sport, not to a football id: it stays and
    // loses only fb:m:4.
    expect(JSON.parse(readFileSync(path(), 'utf8'))).toEqual({
      // An esports team whose row lacked the old reminder kind had its reminder off.
      teams: [{ ...oldFile.teams[1], reminder: { leads: [], enabled: false } }],
      competitions: [],
      players: [],
      events: [],
      moments: [{ ...oldFile.moments[1], eventIds: ['es:m:5'], reminder: null }],
      footballGeneration: 2,
      unmatched: [
        waiting('team', 'fb:tm:1', 'Arsenal'),
        waiting('player', 'fb:pl:1', 'Ada'),
        waiting('competition', 'fb:lg:1', 'First League'),
      ],
      unmatchedNotice: 3,
    })
    store.switchFootballGeneration(2)
    expect(counts()).toEqual([1, 1, 0])
  })

  it('settles a waiting follow when its name is followed again in the same sport', () => {
    // The right name in another sport, then another name in the right sport: neither settles an
    // entry, so all three wait on and the notice stays.
    store.followTeam(side('ru:tm:9', 'Arsenal'), 'rugby', undefined, [])
    store.followTeam(side('fb:tm:901', 'Eastham'), 'football', undefined, [])
    expect(store.unmatched).toHaveLength(3)
    expect(store.state.unmatchedNotice).toBe(3)
    // "Arsenal FC" settles the entry "Arsenal", so names needn't be equal to match. The player
    // then goes by its entry id, made of kind and old id.
    store.followTeam(side('fb:tm:900', 'Arsenal FC'), 'football', undefined, [])
    store.dismissUnmatched('player:fb:pl:1')
    expect(store.unmatched).toEqual([waiting('competition', 'fb:lg:1', 'First League')])
    expect(store.state).not.toHaveProperty('unmatchedNotice')
  })

  it('can go back, and lists what waits already only once', () => {
    const team = { id: 'fb:tm:1', name: 'Arsenal', sport: 'football', alertKinds: new Set<never>() } as const
    const follows = FollowsState.make({
      teams: [team],
      unmatched: [waiting('team', team.id, team.name)],
      footballGeneration: 2,
    })
    expect(FollowMigration.run(follows, undefined)).toBe(follows)
    // Any other generation starts the migration, a lower one too. The team waits already, so
    // unmatched stays as it was, yet the notice counts it.
    expect(FollowMigration.run(follows, 1)).toStrictEqual({
      ...follows,
      teams: [],
      footballGeneration: 1,
      unmatchedNotice: 1,
    })
    expect(FollowMigration.notice(0)).toBeUndefined()
    expect(FollowMigration.notice(3)).toBe(
      'Your football follows were updated for the new data source. 3 could not be matched: see Following.',
    )
  })

  it('files entries of a pack once, and none that is followed by name', () => {
    // Settles the waiting "First League", which leaves Arsenal and Ada before the pack is added.
    store.followCompetition({ ...league, id: 'fb:lg:900' })
    // Only the first entry is new. The second repeats its kind and old id under another name, the
    // third waits already, and the fourth matches the followed league despite its small letters.
    const added = store.addUnmatched([
      waiting('team', 'fb:tm:7', 'Eastham'),
      waiting('team', 'fb:tm:7', 'Eastham Town'),
      waiting('team', 'fb:tm:1', 'Arsenal'),
      waiting('competition', 'fb:lg:8', 'first league'),
    ])
    expect(added).toBe(1)
    expect(store.unmatched.map((entry) => entry.name)).toEqual(['Arsenal', 'Ada', 'Eastham'])
  })

  it('is told until the person has seen it', () => {
    store.clearUnmatchedNotice()
    expect(store.state).not.toHaveProperty('unmatchedNotice')
    expect(store.unmatched).toHaveLength(3)
    // Clearing the notice is saved and raises the version, but it is quiet and leaves membership
    // alone.
    expect(counts()).toEqual([2, 1, 0])
  })
})
