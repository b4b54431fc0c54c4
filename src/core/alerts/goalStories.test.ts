/*
 * Plays football matches snapshot by snapshot and pins down the exact banners that come out for
 * goals, rulings and cards. Each story begins in a known state, takes one snapshot per call in
 * time order, and is then read through its notifications or through its report, which also holds
 * the lines marked ▶. A snapshot names only what changed, and score, rows and phase carry over
 * from the one before. What is told depends on the whole sequence, so moving or merging steps
 * tests something else. A trailing step without changes shows that nothing more is told.
 */
import { describe, expect, it } from 'vitest'
import { incident, MatchStory } from '../../testing/MatchStory'
import { AppSettings } from '../settings/AppSettings'

const live = { phase: 'live' } as const
const finished = { phase: 'finished' } as const
/**
 * Both rows count for Northgate, the home side. Goals for Southport are given side 'away'
 * explicitly. The minute is the one in the row, which may differ from the minute of the snapshot
 * that brings it.
 */
const lind = incident('goal', 12, 'Lind')
const berg = incident('goal', 30, 'Berg')
/**
 * A function, so that each test gets a story of its own. The live snapshot at minute 0 raises the
 * kick-off banner, which is why many tests drop the first notification, or the first two lines of
 * a report.
 */
const begun = () => new MatchStory('football').at(0, live)
const kickOff = "0' ⚽ Kick-off — Northgate vs Southport"

// The two numbers are the minutes at which the goal is taken back and given again. In the last
// case the goal, the ruling and the second goal banner all fall in minute 12, so a banner told
// apart by its minute alone would be taken for one already shown.
it.each([
  ['and its row with it', 13, 15, []],
  ['though its row stayed', 13, 15, [lind]],
  ['all within a minute', 12, 12, [lind]],
])('tells a goal again that was taken back and given after all: %s', (_, off, on, rows) => {
  const story = begun()
    .at(12, { score: [1, 0], incidents: [lind] })
    .backAt(off, { score: [0, 0], incidents: rows })
    .backAt(on, { score: [1, 0], incidents: [lind] })
    .at(30, { score: [2, 0], incidents: [lind, berg] })
  // The goal given again is told for the side and the new minute, not as "Lind 12'", which was
  // announced before. Berg's goal afterwards must still come out in the ordinary way.
  expect(story.notifications).toEqual([
    kickOff,
    "12' ⚽ GOAL — Northgate 1–0 Southport: Lind 12'",
    `${off}' 🚫 Goal disallowed — Northgate 0–0 Southport: Northgate's goal was ruled out.`,
    `${on}' ⚽ GOAL — Northgate 1–0 Southport: Northgate ${on}'`,
    "30' ⚽ GOAL — Northgate 2–0 Southport: Berg 30'",
  ])
})

it('tells a goal that was ruled out before anybody heard of it only if it is given after all', () => {
  const ruling = incident('var', 13, 'Lind', { subtype: 'goalCancelled' })
  // Goal and ruling arrive in one snapshot while the score stays 0–0, so there is nothing to
  // announce yet.
  const ruledOut = () => begun().at(14, { incidents: [lind, ruling] })
  // The ruling still stands when the score rises, so the rise belongs to Berg alone and Lind is
  // never named.
  const isOff = ruledOut().at(30, { score: [1, 0], incidents: [lind, ruling, berg] })
  expect(isOff.notifications).toEqual([kickOff, "30' ⚽ GOAL — Northgate 1–0 Southport: Berg 30'"])
  // Here the ruling is gone and the score rises. Lind's row has been listed since minute 14, yet
  // it must be told now, because no banner ever named it.
  const isGiven = ruledOut().at(16, { score: [1, 0], incidents: [lind] })
  expect(isGiven.notifications).toEqual([kickOff, "16' ⚽ GOAL — Northgate 1–0 Southport: Lind 12'"])
})

it('tells one goal once that comes with a decision on another that nobody ever saw', () => {
  // The ruling carries neither a name nor a player id, so nothing in it says whose goal it
  // cancels. It must not be mistaken for a reason to tell Berg's goal twice or to withhold it.
  const ruling = incident('var', 20, '', { subtype: 'goalCancelled', playerId: undefined })
  const next = incident('goal', 22, 'Berg')
  const story = begun()
    .at(12, { score: [1, 0], incidents: [lind] })
    .at(22, { score: [2, 0], incidents: [lind, ruling, next] })
    .at(30)
  // Dropping two entries removes the kick-off and Lind's goal. What is left must be one banner for
  // the rise from 1 to 2, and none from the idle step at minute 30.
  expect(story.notifications.slice(2)).toEqual(["22' ⚽ GOAL — Northgate 2–0 Southport: Berg 22'"])
  // The same ruling, but now the score did fall first: 1, 0, 1. The last rise comes with a new
  // row, so it is told as Berg's goal and not as Lind's given again.
  const takenBack = begun()
    .at(12, { score: [1, 0], incidents: [lind] })
    .at(20, { score: [0, 0], incidents: [ruling] })
    .at(22, { score: [1, 0], incidents: [ruling, next] })
  expect(takenBack.notifications.at(-1)).toBe("22' ⚽ GOAL — Northgate 1–0 Southport: Berg 22'")
})

it('tells both goals where one is ruled out while another is scored, and the score stays', () => {
  const ruling = incident('var', 20, 'Lind', { subtype: 'goalCancelled' })
  const next = incident('goal', 22, 'Berg')
  // One goal off and one goal on leave the score at 1–0, so Berg's goal can be recognised by its
  // row only. His goal is thereby settled, and the rise to 2–0 at minute 30 is a further goal, not
  // the late score of his.
  const story = begun()
    .at(12, { score: [1, 0], incidents: [lind] })
    .at(22, { incidents: [lind, ruling, next] })
    .at(30, { score: [2, 0] })
  expect(story.notifications.slice(1)).toEqual([
    "12' ⚽ GOAL — Northgate 1–0 Southport: Lind 12'",
    "22' ⚽ GOAL — Northgate 1–0 Southport: Berg 22'",
    "30' ⚽ GOAL — Northgate 2–0 Southport: Northgate 30'",
  ])
})

it('tells a goal once whose score comes long after it', () => {
  // The row is told at once, with the score still 0–0. When the score follows 18 minutes later, it
  // has to be matched with that banner instead of raising another.
  const story = begun()
    .at(12, { incidents: [lind] })
    .at(30, { score: [1, 0] })
  expect(story.notifications.slice(1)).toEqual(["12' ⚽ GOAL — Northgate 0–0 Southport: Lind 12'"])
})

// In both cases a row is listed whose goal the score already includes. Were it kept as a goal
// still waiting for its score, it would swallow the rise to 2–0 at minute 40. The first match is
// already 1–0 when it is first seen; in the second the row says minute 14 while the clock shows
// 13.
it.each([
  [
    'an own goal, listed under the side that it counts for',
    () => new MatchStory('football', { ...live, score: [1, 0], incidents: [incident('ownGoal', 12, 'Moe')] }),
  ],
  [
    'a row whose minute is ahead of its score',
    () =>
      begun()
        .at(12, { score: [1, 0] })
        .at(13, { incidents: [incident('goal', 14, 'Lind')] }),
  ],
])('tells a goal by its score though another seems to wait for one: %s', (_, first) => {
  const { notifications } = first().at(40, { score: [2, 0] })
  expect(notifications.at(-1)).toBe("40' ⚽ GOAL — Northgate 2–0 Southport: Northgate 40'")
})

it('leaves the banner as it is for a scorer whose name nobody knows', () => {
  // A row with "?" adds nothing to a banner that already names the side, so not even a silent
  // update may follow.
  const story = begun()
    .at(12, { score: [1, 0] })
    .at(13, { incidents: [incident('goal', 12, '?')] })
  expect(story.notifications.slice(1)).toEqual(["12' ⚽ GOAL — Northgate 1–0 Southport: Northgate 12'"])
})

it.each([
  ['after its score', false],
  ['with its score', true],
])('adds a scorer whose name comes later than the row, which came %s', (_, isListedAtOnce) => {
  // The row stays the same goal while its name is unknown. Only the name at minute 14 is worth an
  // update, and it must come silently, since the goal has already rung.
  const nameless = [incident('penaltyGoal', 12, '?')]
  const story = begun()
    .at(12, { score: [1, 0], incidents: isListedAtOnce ? nameless : [] })
    .at(13, { incidents: nameless })
    .at(14, { incidents: [incident('penaltyGoal', 12, 'Lind')] })
    .at(15)
  // The first banner is checked only up to the score, because its wording may depend on whether
  // the nameless row was there. The remaining list must hold exactly the one silent update.
  const [, told, ...later] = story.notifications
  expect(told).toMatch(/^12' ⚽ GOAL — Northgate 1–0 Southport: /)
  expect(later).toEqual(["14' (silently) ⚽ GOAL — Northgate 1–0 Southport: Lind (pen) 12'"])
})

it('tells a goal given after all though the other side has scored since', () => {
  const sato = incident('goal', 16, 'Sato', { side: 'away' })
  // The home side goes 1, 0, 0, 1 while the away side scores in between. The return of Lind's row
  // at minute 18 is a new announcement for Northgate, although the latest goal told before it was
  // Southport's.
  const story = begun()
    .at(12, { score: [1, 0], incidents: [lind] })
    .at(14, { score: [0, 0], incidents: [] })
    .at(16, { score: [0, 1], incidents: [sato] })
    .at(18, { score: [1, 1], incidents: [lind, sato] })
  expect(story.notifications.at(-1)).toBe("18' ⚽ GOAL — Northgate 1–1 Southport: Northgate 18'")
})

it('tells two goals of one tick, one of them before its scorer', () => {
  const story = begun()
    .at(31, { score: [2, 0], incidents: [lind] })
    .at(32, { incidents: [lind, berg] })
  // The score rises by two with one row to explain it: Lind takes one goal and the other is told
  // for the side. Both banners show the current 2–0, while the ▶ lines count up through 1–0 and
  // 2–0. Berg's row then fills in the second goal and is reported as a detail, not as a third
  // goal.
  expect(story.report.slice(2)).toEqual([
    "31' ⚽ GOAL — Northgate 2–0 Southport: Lind 12'",
    "31' ⚽ GOAL — Northgate 2–0 Southport: Northgate 31'",
    "31' ▶ goal 1–0 Lind",
    "31' ▶ goal 2–0",
    "32' (silently) ⚽ GOAL — Northgate 2–0 Southport: Berg 30'",
    "32' ▶ details: goal 2–0 Berg",
  ])
})

it('adds both scorers of two goals that the score told together', () => {
  // A jump from 0 to 2 without rows raises a single banner. Both rows must still find a goal to
  // belong to a minute later, so each adds its scorer silently, in the order listed.
  const story = begun()
    .at(31, { score: [2, 0] })
    .at(32, { incidents: [lind, berg] })
  expect(story.notifications.slice(1)).toEqual([
    "31' ⚽ GOAL — Northgate 2–0 Southport: Northgate 31'",
    "32' (silently) ⚽ GOAL — Northgate 2–0 Southport: Lind 12'",
    "32' (silently) ⚽ GOAL — Northgate 2–0 Southport: Berg 30'",
  ])
})

it.each([
  ['before its row', false],
  ['with its row', true],
])('tells a goal of the first seconds with the kick-off, %s', (_, isListedAtOnce) => {
  const early = [incident('goal', 1, 'Lind')]
  // The story starts before play at 0–0, and the first live snapshot is already 1–0. Without a row
  // the goal waits for the next snapshot and then rings with its scorer; with one it comes right
  // behind the kick-off. Neither case shows a banner without a name.
  const story = new MatchStory('football', { score: [0, 0] })
    .at(1, { ...live, score: [1, 0], incidents: isListedAtOnce ? early : [] })
    .at(2, { incidents: early })
    .at(3)
  expect(story.notifications).toEqual([
    "1' ⚽ Kick-off — Northgate vs Southport",
    `${isListedAtOnce ? 1 : 2}' ⚽ GOAL — Northgate 1–0 Southport: Lind 1'`,
  ])
})

it.each([
  ['in play', live],
  ['at half-time', { phase: 'break', periodLabel: 'HT' }],
] as const)('tells each goal and red card that a match lists as it is first seen %s', (_, status) => {
  const rows = [lind, incident('red', 20, 'Ode'), incident('goal', 40, 'Sato', { side: 'away' })]
  // The second goal is listed later, and without its scorer at first.
  const nameless = incident('goal', 42, '?')
  // Nothing is known of the match before minute 45, so kick-off, goals and card all come at once,
  // in the order of the rows. The score says 2–1 but only two goals are listed. The missing one is
  // told when its row appears, though the score does not move then, and its name follows silently.
  const story = new MatchStory('football')
    .at(45, { ...status, score: [2, 1], incidents: rows })
    .at(46, { incidents: [...rows, nameless] })
    .at(47, { incidents: [...rows, incident('goal', 42, 'Berg')] })
    .at(50)
  expect(story.notifications).toEqual([
    "45' ⚽ Kick-off — Northgate vs Southport",
    "45' ⚽ GOAL — Northgate 2–1 Southport: Lind 12'",
    "45' 🟥 Red card — Northgate 2–1 Southport: Ode 20' · Northgate",
    "45' ⚽ GOAL — Northgate 2–1 Southport: Sato 40'",
    expect.stringMatching(/^46' ⚽ GOAL — Northgate 2–1 Southport/),
    "47' (silently) ⚽ GOAL — Northgate 2–1 Southport: Berg 42'",
  ])
})

it('rings once for each goal, however late its score and its scorer come', () => {
  // Four delays of 0 to 2 minutes each give 3 × 3 × 3 × 3 = 81 combinations. They are the base-3
  // digits of the counter: 50 is 1, 2, 1, 2, so both the first score and its row come at minute
  // 11, and both the second score and its row at 15.
  for (let combination = 0; combination < 81; combination++) {
    const [score1, score2, row1, row2] = [27, 9, 3, 1].map((digit) => Math.floor(combination / digit) % 3)
    const story = begun()
    // The clock may lag behind a row.
    const [first, second] = [incident('goal', 11, 'Lind'), incident('goal', 13, 'Berg')]
    // The latest arrival is minute 13 + 2 = 15, so the steps at 16 and 17 are quiet and would
    // expose a belated extra banner. The first score comes by minute 12, so the two goals never
    // arrive in one snapshot.
    for (let minute = 10; minute < 18; minute++) {
      const goals = Number(minute >= 10 + score1!) + Number(minute >= 13 + score2!)
      const rows = [minute >= 10 + row1! ? [first] : [], minute >= 13 + row2! ? [second] : []].flat()
      story.at(minute, { score: [goals, 0], incidents: rows })
    }
    // Silent updates are left out because they may vary with the delays. The message on failure
    // names the four delays, so a broken combination can be replayed alone.
    const rung = story.notifications.filter((line) => line.includes('GOAL') && !line.includes('silently'))
    expect(rung, `${[score1, score2, row1, row2]}`).toHaveLength(2)
  }
})

// An own goal may be listed under either side, while the score here rises for Northgate in both
// runs. The row therefore has to be matched with the side whose score rose, not simply with the
// side it names.
describe.each(['home', 'away'] as const)('an own goal listed under the %s side', (team) => {
  const incidents = [incident('ownGoal', 12, 'Lind', { side: team })]

  it('gets its scorer after its score', () => {
    const story = begun()
      .at(12, { score: [1, 0] })
      .at(13, { incidents })
    expect(story.notifications.slice(1)).toEqual([
      "12' ⚽ GOAL — Northgate 1–0 Southport: Northgate 12'",
      "13' (silently) ⚽ GOAL — Northgate 1–0 Southport: Lind (OG) 12'",
    ])
  })

  // The row is told at 0–0 and the rise at minute 13 belongs to it. That pairing must be used up
  // there, or the rise at minute 30 would be taken for the own goal too.
  it('is told once when its score comes later, and hides no other goal', () => {
    const story = begun()
      .at(12, { incidents })
      .at(13, { score: [1, 0] })
      .at(30, { score: [2, 0] })
    expect(story.report.slice(2)).toEqual([
      "12' ⚽ GOAL — Northgate 0–0 Southport: Lind (OG) 12'",
      "12' ▶ own_goal 0–0 Lind",
      "30' ⚽ GOAL — Northgate 2–0 Southport: Northgate 30'",
      "30' ▶ goal 2–0",
    ])
  })
})

it('tells a second yellow card as the red card it is', () => {
  const first = incident('yellow', 20, 'Ode')
  const second = [incident('yellow', 60, 'Ode'), incident('red', 60, 'Ode')]
  // Runs the same three snapshots for a story with and without a followed player. At minute 61 a
  // yellow and a red row for one player arrive together, and they must merge into one event.
  const play = (story: MatchStory) =>
    story
      .at(0, live)
      .at(20, { incidents: [first] })
      .at(61, { incidents: [first, ...second] }).report

  // Without following anyone, the first yellow shows only as a ▶ line. The second raises the red
  // card banner once, with no booking beside it.
  expect(play(new MatchStory('football')).slice(2)).toEqual([
    "20' ▶ yellow_card Ode",
    "61' 🟥 Red card — Northgate 0–0 Southport: Ode 60' · Northgate",
    "61' ▶ second_yellow Ode",
  ])
  // The player's own banner replaces the general red card banner, so the sending-off is not told
  // twice.
  const ofOde = new MatchStory('football').followPlayer('Ode', 'playerCard')
  expect(play(ofOde).slice(2)).toEqual([
    "20' 🟨 Ode booked — Northgate 0–0 Southport: 20' · First League",
    "20' ▶ yellow_card Ode",
    "61' 🟥 Ode sent off — Northgate 0–0 Southport: 60' · First League",
    "61' ▶ second_yellow Ode",
  ])
})

it('tells a goal by itself that has only just happened, and sums up the ones before', () => {
  const sato = incident('goal', 64, 'Sato', { side: 'away' })
  // Coming back at minute 65, Sato's goal of minute 64 is fresh enough for a banner, while Lind's
  // of minute 12 is left to the summary. The later idle step must not bring it up again.
  const story = begun()
    .backAt(65, { score: [1, 1], incidents: [lind, sato] })
    .at(75)
  expect(story.report.slice(2)).toEqual([
    "65' ⚽ GOAL — Northgate 1–1 Southport: Sato 64'",
    "65' While you were away: NOR 1–1 SOU 65'",
    "65' ▶ 2 missed",
  ])
})

it('adds the scorer of a goal with which the match was broken off', () => {
  // The goal arrives in the very snapshot that ends the match, and its scorer after that. Neither
  // may be lost because the match is no longer live.
  const story = begun()
    .at(12, { phase: 'cancelled', detail: 'Abandoned', score: [1, 0] })
    .at(13, { incidents: [lind] })
  expect(story.notifications).toEqual([
    kickOff,
    "12' ⚽ GOAL — Northgate 1–0 Southport: Northgate 12'",
    "13' (silently) ⚽ GOAL — Northgate 1–0 Southport: Lind 12'",
  ])
})

it('tells no goal a second time of a match that was put off while it was played', () => {
  const sato = incident('goal', 12, 'Sato')
  // Sato replaces Lind as the scorer of the first goal without a banner. The postponement then
  // empties score and rows, so the return to 2–0 looks like two new goals and a new kick-off, none
  // of which may be told. Berg's row must still find the nameless goal of minute 30.
  const story = begun()
    .at(12, { score: [1, 0], incidents: [lind] })
    .at(14, { incidents: [sato] })
    .at(30, { score: [2, 0] })
    .at(31, { phase: 'postponed', score: undefined, incidents: [] })
    .at(40, { phase: 'scheduled' })
    .at(60, { ...live, score: [2, 0], incidents: [sato] })
    .at(61, { incidents: [sato, berg] })
  expect(story.notifications.slice(1)).toEqual([
    "12' ⚽ GOAL — Northgate 1–0 Southport: Lind 12'",
    "30' ⚽ GOAL — Northgate 2–0 Southport: Northgate 30'",
    "61' (silently) ⚽ GOAL — Northgate 2–0 Southport: Berg 30'",
  ])
})

it('goes on after a restart where it stopped', () => {
  // Restarts fall between a goal and its scorer, and after each announcement. What has been told
  // must survive them, or Lind's goal would ring again at minute 13 or 35.
  const story = begun()
    .at(12, { score: [1, 0] })
    .restart()
    .at(13, { incidents: [lind] })
    .restart()
    .at(30, { score: [2, 0], incidents: [lind, berg] })
    .restart()
    .at(35)
  expect(story.notifications).toEqual([
    kickOff,
    "12' ⚽ GOAL — Northgate 1–0 Southport: Northgate 12'",
    "13' (silently) ⚽ GOAL — Northgate 1–0 Southport: Lind 12'",
    "30' ⚽ GOAL — Northgate 2–0 Southport: Berg 30'",
  ])
})

it('says no word of a hidden result, also after an absence', () => {
  // Two separate ways to hide a result: a choice for all scores, and a shield on this one match,
  // whose id is 'fb:m:1'. Either must suffice.
  const hide = [
    (story: MatchStory) => AppSettings.setScoresChoice(story.settings, 'justRemindMe'),
    (story: MatchStory) => story.settings.shield.events.add('fb:m:1'),
  ]
  for (const hideResult of hide) {
    // Following the scorer adds a player alert as a further way to give the result away. The
    // absence and the final whistle add two more, so only the kick-off, which reveals no score,
    // may remain.
    const story = new MatchStory('football').followPlayer('Lind', 'playerGoal')
    hideResult(story)
    story
      .at(0, live)
      .at(12, { score: [1, 0] })
      .at(13, { incidents: [lind] })
      .backAt(80, { score: [2, 0], incidents: [lind, berg] })
      .at(90, finished)
    expect(story.notifications).toEqual([kickOff])
  }
})

it.each([
  ['unlisted', []],
  ['listed without its scorer', [incident('goal', 12, '?')]],
])('keeps quiet hours, and what happened in them, to itself: a goal %s', (_, incidents) => {
  const story = begun()
  // The match kicks off at 15:00 UTC.
  story.settings.timeZoneId = 'UTC'
  // Times are minutes after midnight: 910 to 920, or 15:10 to 15:20. The goal at 15:12 falls
  // inside. Its scorer comes at 15:21, when banners are allowed again, but must not appear as an
  // update to a banner that was never shown.
  story.settings.quietHours = { enabled: true, startMinutes: 15 * 60 + 10, endMinutes: 15 * 60 + 20 }
  story
    .at(12, { score: [1, 0], incidents })
    .at(21, { incidents: [lind] })
    .at(30, { score: [2, 0], incidents: [lind, berg] })
  expect(story.notifications).toEqual([kickOff, "30' ⚽ GOAL — Northgate 2–0 Southport: Berg 30'"])
})
