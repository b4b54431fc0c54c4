/*
 * Plays whole matches through `MatchStory` and compares the scenes in its report. Each `at` gives
 * a minute and what is new then, while `incidents` is the full list as it stands at that minute.
 * Steps build on each other, so a late name, a withdrawn goal or a restart is judged by what was
 * told before.
 */
import { expect, it } from 'vitest'
import { incident, MatchStory } from '../../testing/MatchStory'

/** The scenes of a story; its notifications are told beside the alerts. */
const scenes = ({ report }: MatchStory) =>
  report.filter((line) => line.includes('▶')).map((line) => line.replace('▶ ', ''))
/**
 * Going live at minute 0 is why the football stories below open with a kickoff.
 */
const football = () => new MatchStory('football').at(0, { phase: 'live', periodLabel: '1H' })

it('a goal gets its scorer, then another one, and is ruled out in the end', () => {
  const goal = (player: string) => incident('goal', 12, player)
  const decision = incident('var', 15, 'Berg', { subtype: 'goalCancelled' })
  const story = football()
    .at(12, { score: [1, 0] })
    // Nobody is named yet, so there is nothing to add.
    .at(12, { incidents: [incident('goal', 12, '?')] })
    .at(13, { incidents: [goal('Lund')] })
    .at(14, { incidents: [goal('Berg')] })
    .at(16, { score: [0, 0], incidents: [decision] })
    .at(21, { score: [1, 0], incidents: [decision, incident('goal', 20, 'Dahl')] })
  // A name that arrives or changes adds details to the goal already told. The second 1–0 has the
  // same score as the cancelled goal and must still count as a new one.
  expect(scenes(story)).toEqual([
    "0' kickoff",
    "12' goal 1–0",
    "13' details: goal 1–0 Lund",
    "14' details: goal 1–0 Berg",
    "16' goal_disallowed 0–0 Berg",
    "21' goal 1–0 Dahl",
  ])
})

it('a second booking is one scene, and a card that comes in long after it happened is none', () => {
  const cards = [incident('yellow', 60, 'Berg'), incident('red', 60, 'Berg')]
  // At 70' the booking from 64' is six minutes old and is dropped for good; at 71' the one from
  // 66' is five minutes old and still told.
  const story = football()
    .at(61, { incidents: cards })
    .at(70, { incidents: [...cards, incident('yellow', 64, 'Moe')] })
    .at(71, { incidents: [...cards, incident('yellow', 64, 'Moe'), incident('yellow', 66, 'Dahl')] })
  expect(scenes(story)).toEqual(["0' kickoff", "61' second_yellow Berg", "71' yellow_card Dahl"])
})

it('a shoot-out goes kick by kick, whoever the provider says took them', () => {
  const kick = (type: 'penaltyGoal' | 'missedPenalty', player: string, side: 'home' | 'away') =>
    incident(type, 120, player, { side })
  // At 123' the same kick, by side, type and minute, is credited to Dahl instead of Lund. It must
  // not become a second kick, so the next scene is Berg's miss.
  const first = kick('penaltyGoal', 'Lund', 'home')
  const story = football()
    .at(120, { score: [1, 1] })
    .at(122, { periodLabel: 'PEN', incidents: [incident('yellow', 119, 'Moe'), first] })
    .at(123, { incidents: [kick('penaltyGoal', 'Dahl', 'home')] })
    .at(124, { incidents: [kick('penaltyGoal', 'Dahl', 'home'), kick('missedPenalty', 'Berg', 'away')] })
    .at(125, { phase: 'finished', detail: 'Penalties', winnerSide: 'home' })
  expect(scenes(story)).toEqual([
    "0' kickoff",
    "120' score_update 1–1",
    "122' yellow_card Moe",
    "122' shootout_start",
    "122' shootout_scored Lund",
    "124' shootout_missed Berg",
    "125' shootout_final",
  ])
})

it('a run of handball goals outlives a restart, and the lead is remembered over a tie', () => {
  const story = new MatchStory('handball')
    .at(0, { phase: 'live', periodLabel: '1st half', score: [0, 0] })
    .at(5, { score: [1, 0] })
    .at(6, { score: [2, 0] })
    .restart()
    .at(7)
    .at(8, { score: [3, 0] })
    .at(30, { phase: 'break', periodLabel: 'Half time' })
    .at(40, { phase: 'live', periodLabel: '2nd half' })
    .at(42, { score: [3, 2] })
    .at(45, { score: [3, 3] })
    .at(48, { score: [3, 4] })
    .at(70, { phase: 'finished' })
  // Home's third goal in a row falls after the restart, so the run of two had to be kept. Away's
  // run counts goals, not ticks: two at 42' and one at 45' make three. Its fourth goal starts no
  // new run but takes the lead that home last held before the tie.
  expect(scenes(story)).toEqual([
    "0' throw_off",
    "8' scoring_run 3–0",
    "30' half_time",
    "40' second_half",
    "45' scoring_run 3–3",
    "48' lead_change 3–4",
    "70' full_time",
  ])
})
