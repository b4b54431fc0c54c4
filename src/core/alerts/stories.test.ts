/*
 * Plays whole matches, sport by sport, and compares everything they tell with an expected report.
 * Each step names a minute and the fields that change; the others keep their values, so the order
 * of the steps is part of the story. A report line starts with its minute and holds either a
 * notification, as title and body, or after ▶ a scene with its score. Within a minute the
 * notification comes before the scenes. Since whole lists are compared, a line too many fails as
 * surely as a missing one.
 */
import { expect, it } from 'vitest'
import { incident, MatchStory } from '../../testing/MatchStory'
import { side } from '../../testing/match'
import type { Side } from '../model/Incident'
import type { Segment } from '../model/Segment'

/**
 * The phases are spread into a step where a period label goes with them. A step without a label
 * keeps the one before.
 */
const live = { phase: 'live' } as const
const pause = { phase: 'break' } as const
const finished = { phase: 'finished' } as const

// The second goal brings back the score 1–0 that was already told at 12, and must still be told.
// Its scorer has to find the banner of minute 30, because Lind has claimed the one of minute 12.
it('football: the score first, the scorer later; the goal is taken back, and the next one stands', () => {
  const story = new MatchStory('football')
    .at(0, live)
    .at(12, { score: [1, 0] })
    .at(13, { incidents: [incident('goal', 12, 'Lind')] })
    .at(15, { score: [0, 0], incidents: [] })
    .at(30, { score: [1, 0] })
    .at(31, { incidents: [incident('goal', 30, 'Berg')] })
    .at(45, { ...pause, periodLabel: 'HT' })
    .at(46, { ...live, periodLabel: '2H' })
    .at(90, finished)
  expect(story.report).toEqual([
    "0' ⚽ Kick-off — Northgate vs Southport",
    "0' ▶ kickoff",
    "12' ⚽ GOAL — Northgate 1–0 Southport: Northgate 12'",
    "12' ▶ goal 1–0",
    "13' (silently) ⚽ GOAL — Northgate 1–0 Southport: Lind 12'",
    "13' ▶ details: goal 1–0 Lind",
    "15' 🚫 Goal disallowed — Northgate 0–0 Southport: Northgate's goal was ruled out.",
    "15' ▶ correction 0–0",
    "30' ⚽ GOAL — Northgate 1–0 Southport: Northgate 30'",
    "30' ▶ goal 1–0",
    "31' (silently) ⚽ GOAL — Northgate 1–0 Southport: Berg 30'",
    "31' ▶ details: goal 1–0 Berg",
    "45' ▶ half_time",
    "46' ▶ second_half",
    "90' ⚽ Full time — Northgate 1–0 Southport",
    "90' ▶ full_time",
  ])
  // Each scorer took the place of the banner that told the score.
  expect([...story.notifier.showing.values()].map(({ body }) => body)).toEqual([
    'First League',
    "Lind 12'",
    "Northgate's goal was ruled out.",
    "Berg 30'",
    'First League',
  ])
})

it('esports: a map at a time, the last with the series', () => {
  // Builds the full list up to now, since a step replaces the segments as a whole: maps('home',
  // 'away') is Map 1 won by home and Map 2 won by away.
  const maps = (...winners: Side[]): Segment[] =>
    winners.map((winnerSide, i) => ({ index: i + 1, label: `Map ${i + 1}`, status: 'finished', winnerSide }))
  const story = new MatchStory('esports')
    .at(0, live)
    .at(40, { score: [1, 0], segments: maps('home') })
    .at(80, { score: [1, 1], segments: maps('home', 'away') })
    .at(120, { ...finished, score: [2, 1], segments: maps('home', 'away', 'home'), winnerSide: 'home' })
  // The deciding map has a scene of its own but no notification: the one for the series tells it.
  // The credit closes each notification and none of the scenes.
  expect(story.report).toEqual([
    "0' 🎮 Live — Northgate vs Southport: First League · Bo3 · may not match the stream's timing · Source: PandaScore",
    "0' ▶ match_live",
    "40' 🎮 Map 1 — Northgate won: Northgate 1–0 Southport · Source: PandaScore",
    "40' ▶ map_result 1–0",
    "80' 🎮 Map 2 — Southport won: Northgate 1–1 Southport · Source: PandaScore",
    "80' ▶ map_result 1–1",
    "120' 🎮 Northgate won 2–1 vs Southport: First League · Source: PandaScore",
    "120' ▶ map_result 2–1",
    "120' ▶ series_result 2–1",
  ])
})

it('basketball: the end of the fourth quarter counts only when overtime follows', () => {
  // Neither break names a period, so the label of the step before tells which one ended: Q1 at 25,
  // Q4 at 100. The first lead, 10–8, is not told, but its change to 10–12 is. At 100 the score is
  // level at 98–98, so the quarter can't be the end of the match.
  const story = new MatchStory('basketball')
    .at(0, { ...live, periodLabel: 'Q1' })
    .at(10, { score: [10, 8] })
    .at(12, { score: [10, 12] })
    .at(25, pause)
    .at(28, { ...live, periodLabel: 'Q4', score: [98, 98] })
    .at(100, pause)
    .at(103, { ...live, periodLabel: 'OT' })
    .at(110, { ...finished, detail: 'OT', score: [104, 100] })
  expect(story.report).toEqual([
    "0' 🏀 Tip-off — Northgate v Southport",
    "0' ▶ tip_off",
    "12' 🏀 Lead change — Northgate 10–12 Southport: Southport ahead · Q1 · First League",
    "12' ▶ lead_change 10–12",
    "25' 🏀 End of Q1 — Northgate 10–12 Southport",
    "25' ▶ period_end",
    "100' 🏀 End of Q4 — Northgate 98–98 Southport",
    "100' ▶ period_end",
    "103' ▶ overtime_start",
    "110' 🏀 Final — Northgate 104–100 Southport (OT)",
    "110' ▶ final_overtime",
  ])
})

it('american football: a lead that changes hands', () => {
  const cole = incident('score', 10, 'Cole', { points: 6, period: 1 })
  const diaz = incident('score', 30, 'Diaz', { points: 6, period: 1, side: 'away' })
  // The touchdown of minute 30 and this kick reach the story in one step, with only the final 6–7.
  // The scenes work out the score between them: 7 less the one point of the kick gives 6–6.
  const kick = incident('score', 31, 'Diaz', { points: 1, period: 1, side: 'away' })
  const story = new MatchStory('american-football')
    .at(0, { ...live, periodLabel: 'Q1' })
    .at(10, { score: [6, 0], incidents: [cole] })
    .at(31, { score: [6, 7], incidents: [cole, diaz, kick] })
    .at(180, { ...finished, periodLabel: 'Q4' })
  // The first lead, 6–0, plays a scene without a notification; only the change of hands at 31
  // notifies.
  expect(story.report).toEqual([
    "0' 🏈 Kick-off — Northgate v Southport",
    "0' ▶ kickoff",
    "10' ▶ touchdown 6–0",
    "31' 🏈 Lead change — Northgate 6–7 Southport: Southport ahead · Q1 · First League",
    "31' ▶ touchdown 6–6",
    "31' ▶ extra_point 6–7",
    "31' ▶ lead_change 6–7",
    "180' 🏈 Final — Northgate 6–7 Southport",
    "180' ▶ final",
  ])
})

it('ice hockey: a level third period, then a shoot-out', () => {
  // The third period goes straight from live to finished, so no end of it is told. The goal that
  // decides the shoot-out gets no goal scene either, only the final one.
  const story = new MatchStory('ice-hockey')
    .at(0, { ...live, periodLabel: '1st' })
    .at(10, { score: [1, 0] })
    .at(40, pause)
    .at(120, { ...live, periodLabel: '3rd', score: [1, 1] })
    .at(130, { ...finished, detail: 'SO', score: [2, 1] })
  // Unlike in the basketball and american football stories, the first lead is told here. The
  // equaliser at 120 leaves nobody ahead and stays a scene.
  expect(story.report).toEqual([
    "0' 🏒 Face-off — Northgate v Southport",
    "0' ▶ face_off",
    "10' 🏒 Lead — Northgate 1–0 Southport: Northgate ahead · 1st · First League",
    "10' ▶ goal 1–0",
    "40' 🏒 End of 1st — Northgate 1–0 Southport",
    "40' ▶ intermission",
    "120' ▶ goal 1–1",
    "130' 🏒 Final — Northgate 2–1 Southport (SO)",
    "130' ▶ final_shootout",
  ])
})

it.each([
  ['rugby', '🏉 Kick-off', 'kickoff'],
  ['handball', '🤾 Throw-off', 'throw_off'],
] as const)(
  '%s: half time is told, the end of the second half goes with the result',
  (sport, start, moment) => {
    // The second half has no break after it, and the result is the one line about its end. In the
    // football story half time is only a scene; here it notifies too.
    const story = new MatchStory(sport)
      .at(0, { ...live, periodLabel: '1st half' })
      .at(40, { ...pause, periodLabel: 'HT' })
      .at(55, { ...live, periodLabel: '2nd half' })
      .at(100, finished)
    // The emoji before the first space, '🏉' of '🏉 Kick-off', opens the later titles as well.
    const mark = start.split(' ')[0]
    expect(story.report).toEqual([
      `0' ${start} — Northgate v Southport`,
      `0' ▶ ${moment}`,
      `40' ${mark} Half time — Northgate 0–0 Southport`,
      "40' ▶ half_time",
      "55' ▶ second_half",
      `100' ${mark} Full time — Northgate 0–0 Southport`,
      "100' ▶ full_time",
    ])
  },
)

it('cricket: each stumps once, also when the day ends in a break for tea', () => {
  // Only the home side has a text, so the titles show 205/0 for Northgate and nothing for
  // Southport.
  const innings = (home: string): Segment[] => [
    { index: 1, label: '1st innings', status: 'live', text: { home } },
  ]
  // No phase is given: at 300 the match is still in the break for tea, and only the label and the
  // detail change. At 315 the same day reaches stumps again after a short return to live, which
  // must not be told twice.
  const stumps = { periodLabel: 'Stumps', detail: 'Day 1 - Northgate lead by 205 runs.' }
  const story = new MatchStory('cricket', { format: 'test' })
    .at(0, { ...live, periodLabel: 'Day 1', segments: innings('0/0') })
    .at(120, { ...pause, periodLabel: 'Tea', segments: innings('205/0') })
    .at(300, stumps)
    .at(310, { ...live, periodLabel: 'Day 1' })
    .at(315, { ...pause, ...stumps })
    .at(1440, { ...live, periodLabel: 'Day 2' })
    .at(1700, { ...finished, detail: 'Northgate won by 5 runs.' })
  // Tea and the start of the second day bring no notification. The full stop that ends a detail is
  // dropped before the league follows.
  expect(story.notifications).toEqual([
    "0' 🏏 First ball — Northgate v Southport",
    "300' 🏏 Stumps — Northgate 205/0 v Southport: Day 1 - Northgate lead by 205 runs · First League",
    "1700' 🏏 Result — Northgate 205/0 v Southport: Northgate won by 5 runs · First League",
  ])
})

it('volleyball: every set, and no lead', () => {
  // The set that ended takes its name from the label before the step: S1 turning into S2 gives
  // "End of s1", and S2 turning into S4 gives "End of s2". The last set is told by the result
  // alone.
  const story = new MatchStory('volleyball')
    .at(0, { ...live, periodLabel: 'S1' })
    .at(25, { score: [1, 0], periodLabel: 'S2' })
    .at(75, { score: [1, 2], periodLabel: 'S4' })
    .at(100, { ...finished, score: [1, 3] })
  expect(story.report).toEqual([
    "0' 🏐 First serve — Northgate v Southport",
    "25' 🏐 End of s1 — Northgate 1–0 Southport",
    "75' 🏐 End of s2 — Northgate 1–2 Southport",
    "100' 🏐 Final — Northgate 1–3 Southport",
  ])
})

// The score at 60 must leave no line. The tennis result names the winner without a score, the
// baseball result gives the score.
it.each([
  ['baseball', '⚾ First pitch — Northgate v Southport', '⚾ Final — Northgate 2–0 Southport'],
  ['tennis', '🎾 On court — Northgate v Southport', '🎾 Match — Northgate d. Southport'],
] as const)('%s: the start and the result', (sport, start, result) => {
  const story = new MatchStory(sport)
    .at(0, live)
    .at(60, { score: [1, 0] })
    .at(120, { ...finished, score: [2, 0], winnerSide: 'home' })
  expect(story.report).toEqual([`0' ${start}`, `120' ${result}`])
})

it('formula 1: the result waits for its classification; nothing of a practice session is told', () => {
  const results = [{ position: 1, driver: side('fo:dr:1', 'Ada First') }]
  // Runs the same steps for each round, so that only its name can explain a different report.
  const play = (round: string) =>
    new MatchStory('formula-1', { round, stageName: 'Harbour Grand Prix' })
      .at(0, live)
      .at(95, finished)
      .at(99, { results })
      .at(110, { results: [...results, { position: 2, driver: side('fo:dr:2', 'Bo Second') }] }).report
  // The flag at 95 tells nothing, as no results are there yet. The second driver, added at 110,
  // doesn't bring the result again. The escape is the invisible selector for the emoji form,
  // without which the texts would differ.
  expect(play('Race')).toEqual([
    "0' 🏎\ufe0f Race starts — Harbour Grand Prix",
    "99' 🏎\ufe0f Race result — Harbour Grand Prix: 1 Ada First",
  ])
  expect(play('Practice 1')).toEqual([])
})
