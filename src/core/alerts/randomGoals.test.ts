import { expect, it } from 'vitest'
import { Random } from '../../../service/season/Random'
import { GoalFeed, TrueGoal } from '../../testing/GoalFeed'
import { MatchStory } from '../../testing/MatchStory'

// What a feed says of goals comes late, out of order and with things taken back. Whatever it does, each goal is told
// once to everybody who follows it. RANDOM_MATCHES=5000 plays so many.

const matches = Number(process.env.RANDOM_MATCHES ?? 150)
/** Minutes in which the feed may leave open which of two goals it shows. */
const patience = 4

it.each<[string, { restarts?: boolean; goal: RegExp; takenBack: RegExp }]>([
  ['the team', { restarts: true, goal: /' ⚽ GOAL/, takenBack: /disallowed/ }],
  [
    'the match, in scenes',
    { goal: /▶ (goal|own_goal|penalty_scored|score_update) /, takenBack: /▶ (correction|goal_disallowed) / },
  ],
])(
  'tells each goal once to who follows %s, and each that the score takes back',
  (_, words) => {
    for (let seed = 0; seed < matches; seed++) {
      const feed = new GoalFeed(seed)
      const report = play(feed, new MatchStory('football'), words.restarts)
      expect(faults(feed, report, words), `match ${seed}\n${report.join('\n')}\n`).toEqual([])
    }
  },
  60_000,
)

it('tells each goal once to who follows its scorer', () => {
  for (let seed = 0; seed < matches; seed++) {
    const feed = new GoalFeed(seed)
    const story = new MatchStory('football')
    story.follows.competitions = []
    for (const { row } of feed.goals) story.followPlayer(row.player!, 'playerGoal')
    const heard = play(feed, story, true).filter((line) => !line.includes('▶'))
    for (const goal of feed.goals) {
      const { player } = goal.row
      const told = heard.filter((line) => line.includes(` ${player} `))
      expect(told, `match ${seed}, ${player}\n${heard.join('\n')}\n`).toHaveLength(
        Number(TrueGoal.isNamed(goal)),
      )
    }
  }
})

function play(feed: GoalFeed, story: MatchStory, restarts = false): string[] {
  const random = new Random('restarts', feed.goals.length)
  story.at(0, { phase: 'live', score: [0, 0] })
  for (let minute = 1; minute < GoalFeed.minutes; minute++) {
    if (restarts && random.chance(0.1)) story.restart()
    story.backAt(minute, feed.at(minute))
  }
  return story.report
}

function faults(
  { goals }: GoalFeed,
  report: readonly string[],
  { goal: told, takenBack }: { goal: RegExp; takenBack: RegExp },
): string[] {
  const found: string[] = []
  const known = new Set<TrueGoal>()
  /** The goals still to be told, by the minute since which the feed shows them. */
  const owed = new Map<TrueGoal, number>()
  /** Goals that one banner may have told together with another of their minute. */
  const spare = new Map<TrueGoal, number>()
  for (let minute = 1; minute < GoalFeed.minutes; minute++) {
    const lines = report.filter((line) => line.startsWith(`${minute}' `) && !line.includes('silently'))
    const ruledOut = lines.filter((line) => takenBack.test(line))
    // A goal and the decision on it in one tick are one scene.
    const isDecided = (line: string) =>
      ruledOut.some((other) => other.endsWith(line.slice(line.lastIndexOf(' '))))
    const heard = lines.filter((line) => told.test(line) && !isDecided(line)).length

    const fallen = goals.filter((goal) => TrueGoal.counts(goal, minute - 1) && !TrueGoal.counts(goal, minute))
    for (const goal of fallen) known.delete(goal)
    for (const goal of goals) {
      if (TrueGoal.isOff(goal, minute)) owed.delete(goal)
      if (known.has(goal) || !TrueGoal.isKnown(goal, minute)) continue
      known.add(goal)
      owed.set(goal, minute)
    }
    if (heard > owed.size + spare.size) found.push(`${minute}' told too much`)
    for (const goal of [...owed.keys()].slice(0, heard)) owed.delete(goal)
    for (const [goal, since] of owed) {
      if (heard > 0 && since === minute) {
        owed.delete(goal)
        spare.set(goal, since)
      } else if (minute - since > patience) found.push(`${minute}' kept ${goal.row.player} back`)
    }
    for (const [goal, since] of spare) if (minute - since > patience) spare.delete(goal)
    if (ruledOut.length < Number(fallen.length > 0))
      found.push(`${minute}' told nothing of a goal taken back`)
    if (ruledOut.length > 0 && !goals.some(({ offAt }) => offAt === minute))
      found.push(`${minute}' took one back`)
  }
  return found
}
