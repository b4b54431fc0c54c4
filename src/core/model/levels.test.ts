/*
 * Pins what alert kinds, alert levels and competition alerting answer across sports. The first
 * group covers which kinds are offered and how they are named, the second which kinds and scenes a
 * level lets through, the third which level counts when a follow, its sport and the app may all
 * set one. The scene lists are checked against MomentKind.supported, so a moment kind added there
 * must also be given a level. The last group shares one constant book, which no case changes.
 */
import { describe, expect, it } from 'vitest'
import { MomentKind } from '../moments/MomentKind'
import { AlertKind, allAlertKind } from './AlertKind'
import { AlertLevel, allAlertLevel } from './AlertLevel'
import { AlertLevelResolution } from './AlertLevelResolution'
import { CompetitionAlerting, isCustom } from './CompetitionAlerting'
import { allSport } from './Sport'

describe('alert kinds', () => {
  it('are never offered where reminders or the away summary took their place', () => {
    const offered = allSport.flatMap((sport) => [
      ...AlertKind.offered(sport),
      ...AlertKind.playerOffered(sport),
    ])
    // A kind drops out as soon as one sport offers it to a team or a player, so these two must be
    // offered by none.
    expect(allAlertKind.filter((kind) => !offered.includes(kind))).toEqual(['startingSoon', 'awaySummary'])
    // A stored set may still hold a kind that is no longer offered, so decoding has to accept it.
    expect(AlertKind.decode('startingSoon')).toBe('startingSoon')
  })

  it('hand out sets that the caller owns', () => {
    // The sets are emptied and then asked for again: if a shared set were handed out, the second
    // call would return it empty.
    AlertKind.defaults('basketball').clear()
    AlertKind.playerDefaults('football').clear()
    expect(AlertKind.defaults('basketball')).toEqual(new Set(['start', 'final']))
    expect(AlertKind.playerDefaults('football').size).toBe(6)
  })

  it('bear the words of their sport', () => {
    const titles = (sport: (typeof allSport)[number]) =>
      AlertKind.offered(sport).map((kind) => AlertKind.title(kind, sport))
    expect(titles('football')).toEqual(['Kick-off', 'Goals', 'Red cards', 'Full time'])
    expect(titles('basketball')).toEqual(['Tip-off', 'Period ends', 'Lead changes', 'Final'])
    expect(titles('cricket')).toEqual(['First ball', 'Innings break or stumps', 'Result'])
    expect(titles('tennis')).toEqual(['On court', 'Match'])
    expect(AlertKind.title('start')).toBe('Start')
  })
})

describe('alert levels', () => {
  it('sort from the quietest', () => {
    // The list runs from loudest to quietest. It is copied first because sort works in place and
    // would reorder the shared list.
    expect([...allAlertLevel].sort(AlertLevel.compare)).toEqual([...allAlertLevel].reverse())
    expect(allAlertLevel.filter(AlertLevel.playsScenes)).toEqual([
      'everyMoment',
      'bigMoments',
      'startAndResult',
    ])
  })

  it('preset what a follow gets', () => {
    expect(AlertLevel.teamAlertKinds('startAndResult', 'football')).toEqual(new Set(['kickoff', 'fullTime']))
    expect(AlertLevel.playerAlertKinds('startAndResult', 'football')).toEqual(
      new Set(['playerLineup', 'kickoff', 'fullTime']),
    )
    expect(AlertLevel.playerAlertKinds('bigMoments', 'esports')).toEqual(
      new Set(['matchLive', 'seriesResult']),
    )
    // Even the loudest level presets no kinds for a basketball player, unlike one in football or
    // esports.
    expect(AlertLevel.playerAlertKinds('everyMoment', 'basketball')).toEqual(new Set())
    expect(AlertLevel.teamAlertKinds('remindersOnly', 'tennis')).toEqual(new Set())
  })

  // A correction plays even at startAndResult, and everyMoment lets through a kind that no list
  // knows.
  it.each([
    ['bigMoments', 'second_yellow', 'football', true],
    ['bigMoments', 'yellow_card', 'football', false],
    ['bigMoments', 'lead_change', 'basketball', false],
    ['startAndResult', 'correction', 'football', true],
    ['startAndResult', 'goal', 'football', false],
    ['everyMoment', 'anything', 'tennis', true],
    ['remindersOnly', 'kickoff', 'football', false],
  ] as const)('at %s a %s in %s plays: %s', (level, kind, sport, plays) => {
    expect(AlertLevel.allowsScene(level, kind, sport)).toBe(plays)
  })

  it.each(allSport)('say of every kind of moment in %s from which level on it plays', (sport) => {
    const lists = [AlertLevel.endScenes, AlertLevel.bigScenes(sport), AlertLevel.smallScenes(sport)]
    // A kind must be in exactly one list: in none it would have no level from which it plays, in
    // two it would have two. Tennis supports no kinds and passes with an empty list.
    const unclear = MomentKind.supported(sport).filter(
      (kind) => lists.filter((list) => list.has(kind)).length !== 1,
    )
    expect(unclear).toEqual([])
  })
})

describe('the level that applies', () => {
  // Football differs from the default, so the answer shows which of the two was used.
  const book = { defaultLevel: 'startAndResult', sportLevels: { football: 'everyMoment' } } as const

  it("is the follow's own, else its sport's, else the app's", () => {
    const level = (sport: 'football' | 'tennis', own?: AlertLevel) =>
      AlertLevelResolution.teamEffectiveLevel({ sport, ...(own && { level: own }) }, book)
    expect([level('football', 'silent'), level('football'), level('tennis')]).toEqual([
      'silent',
      'everyMoment',
      'startAndResult',
    ])
  })

  it('comes from two switches for a competition followed without a level', () => {
    const bare = { alertsForAllMatches: false, animationsForAllMatches: false }
    const notchOnly = AlertLevelResolution.alerting(bare)
    expect(CompetitionAlerting.isNotchOnly(notchOnly)).toBe(true)
    // The book says everyMoment for football, yet with both switches off a goal plays and a yellow
    // card does not.
    expect(CompetitionAlerting.allowsScene(notchOnly, 'goal', 'football', book)).toBe(true)
    expect(CompetitionAlerting.allowsScene(notchOnly, 'yellow_card', 'football', book)).toBe(false)
    expect(CompetitionAlerting.bannerKinds(notchOnly, 'football', new Set(['goal']))).toEqual(new Set())

    const scenes = AlertLevelResolution.alerting({ ...bare, animationsForAllMatches: true })
    expect(CompetitionAlerting.allowsScene(scenes, 'yellow_card', 'football', book)).toBe(true)
    expect(CompetitionAlerting.equals(scenes, notchOnly)).toBe(false)

    // A level of its own outweighs the switches, which are both still off here.
    const levelled = AlertLevelResolution.alerting({ ...bare, level: 'remindersOnly' })
    expect(CompetitionAlerting.remindsAllMatches(levelled)).toBe(true)
    expect(CompetitionAlerting.remindsAllMatches({ kind: 'level', level: 'silent' })).toBe(false)
    expect(CompetitionAlerting.menuLevel(levelled)).toBe('remindersOnly')
  })

  it('reads "Custom" once the stored kinds differ, the old reminder kind aside', () => {
    const preset = AlertLevel.teamAlertKinds('bigMoments', 'football')
    expect(isCustom(new Set(['startingSoon', ...preset]), preset)).toBe(false)
    expect(isCustom(new Set(['startingSoon']), new Set())).toBe(false)
    expect(isCustom(new Set(['kickoff']), AlertLevel.teamAlertKinds('startAndResult', 'football'))).toBe(true)
    // Both sets hold two kinds, so comparing sizes would not be enough.
    expect(isCustom(new Set(['kickoff', 'goal']), new Set(['kickoff', 'fullTime']))).toBe(true)
  })
})
