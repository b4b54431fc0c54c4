/*
 * Checks the decisions and sentences behind onboarding as plain function calls, with no screen
 * drawn. Most tests gather several results into one array and compare it with a literal list, so
 * position ties an expectation to its input and both have to be reordered together. The sentences
 * are matched word for word: a change of copy has to be made here too.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../../testing/match'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedMoment } from '../../follows/FollowedMoment'
import { FollowsState } from '../../follows/FollowsState'
import type { AlertLevel } from '../../model/AlertLevel'
import { ReminderLead } from '../../model/ReminderLead'
import { ReminderRule } from '../../model/ReminderRule'
import { OnboardingCopy, OnboardingLinuxWords, onboardingCopyFor } from './OnboardingCopy'
import { OnboardingRules } from './OnboardingRules'
import { TimeZoneLine } from './TimeZoneLine'

it('greets who follows nothing but single matches, until a run is finished', () => {
  // Leaving out `completedAt` means that no run was finished. The fourth case passes `kickOff`
  // merely as some time of completion, and that alone turns the answer to false.
  const shows = (follows: Partial<FollowsState>, completedAt?: number) =>
    OnboardingRules.shouldShowAtLaunch(FollowsState.make(follows), completedAt)
  const events = [FollowedEvent.from(match())]
  const moments = [FollowedMoment.make({ kind: 'topTier', scope: 'football', name: 'Top tier' })]
  expect([shows({}), shows({ events }), shows({ moments }), shows({}, kickOff)]).toEqual([
    true,
    true,
    false,
    false,
  ])
})

it('shows one reminder as chosen', () => {
  const chosen = (minutes: number[], enabled = true) => {
    // `map` also hands over the index, so a second parameter added to `ReminderLead.make` would
    // receive it here.
    const rule = ReminderRule.make(minutes.map(ReminderLead.make), enabled)
    return [OnboardingRules.defaultLead(rule)?.minutes, OnboardingRules.hasSeveralLeads(rule)]
  }
  // The answer is not simply the smallest lead: 60 and 15 give 15, but 5 and 60 give 60, and 30
  // alone gives 15, which the rule does not hold. A lead of 0 is a real one and must not be taken
  // for a missing one. A disabled rule answers like an empty one, even with two leads.
  expect([
    chosen([60, 15]),
    chosen([1440, 30, 0]),
    chosen([30]),
    chosen([5, 60]),
    chosen([15, 60], false),
    chosen([]),
  ]).toEqual([
    [15, true],
    [0, true],
    [15, false],
    [60, true],
    [undefined, false],
    [undefined, false],
  ])
})

it('counts what is followed', () => {
  // Taken off its object, so `followSummary` must work without `this`.
  const { followSummary } = OnboardingRules
  expect([followSummary(0, 0), followSummary(1, 0), followSummary(2, 1), followSummary(0, 3)]).toEqual([
    'Nothing followed yet',
    '1 team followed',
    '2 teams, 1 competition followed',
    '3 competitions followed',
  ])
})

// The four sentences stand in the order of the calls below, and the rest parameter gathers them
// into the array that is compared.
it.each<[AlertLevel, moments: string, animations: string, live: string, remind: string]>([
  [
    'bigMoments',
    'Shows for the start, goals and breaks, then leaves.',
    'Shows only while a goal animation plays.',
    'Reminders and goals come as notifications.',
    'Reminders come as notifications.',
  ],
  [
    'startAndResult',
    'Shows for the start, breaks and the result, then leaves.',
    'Shows only while it plays the start or the result.',
    'Reminders, the start and the result come as notifications.',
    'Reminders come as notifications.',
  ],
  [
    'remindersOnly',
    'Stays hidden with Reminders only.',
    'Stays hidden with Reminders only.',
    'Reminders come as notifications.',
    'Reminders come as notifications.',
  ],
])('promises what comes at the level "%s"', (level, ...promises) => {
  const { barLine, notificationsLine } = OnboardingCopy
  expect([
    barLine('moments', level),
    barLine('animations', level),
    notificationsLine('liveWithMe', level),
    notificationsLine('justRemindMe', level),
  ]).toEqual(promises)
})

it('speaks of the computer it runs on', () => {
  expect(onboardingCopyFor()).toBe(OnboardingCopy)
  const linux = onboardingCopyFor('linux')
  const keys = Object.keys(OnboardingCopy) as (keyof typeof OnboardingCopy)[]
  const differing = keys.filter((key) => linux[key] !== OnboardingCopy[key])
  // This holds both ways: nothing else may differ, and a Linux wording equal to the default one
  // fails too.
  expect(differing.sort()).toEqual(Object.keys(OnboardingLinuxWords).sort())
})

it('names the zone of the times and offers the others', () => {
  const text = (timeZoneId?: string) => TimeZoneLine.text({ timeZoneId }, 'Europe/London')
  // An unknown zone falls back to the computer's own, here London.
  expect([text(), text('America/New_York'), text('Mars/Base')]).toEqual([
    'Times shown in London time',
    'Times shown in New York time',
    'Times shown in London time',
  ])
  const all = [...TimeZoneLine.common, 'UTC', 'UTC']
  const choices = TimeZoneLine.choices('America/Argentina/Salta', all, 'linux')
  // The first choice has no identifier, as it stands for whatever zone the computer is in. The
  // total of 16 includes what `TimeZoneLine.common` contributes, so a zone added there can change
  // it.
  expect([choices.length, choices[0], choices.at(-1)]).toEqual([
    16,
    { title: 'This computer (Salta)' },
    { identifier: 'UTC', title: 'UTC' },
  ])
  expect(TimeZoneLine.choices('UTC', [])[0]).toEqual({ title: 'This PC (UTC)' })
})
