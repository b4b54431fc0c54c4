import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { ChangeTimes } from '../../service/answers/ChangeTimes'
import { reply } from '../../service/answers/reply'
import { Season } from '../../service/season/Season'
import { SeasonClock } from '../../service/season/SeasonClock'
import { World } from '../../service/season/World'
import type { ComposedAlert } from '../core/alerts/ComposedAlert'
import type { CompetitionSummary } from '../core/model/CompetitionSummary'
import type { Participant } from '../core/model/Participant'
import type { Player } from '../core/model/Player'
import { AliasMatch } from '../core/nicknames/AliasMatch'
import { AppSettings } from '../core/settings/AppSettings'
import { RenderText } from '../core/text/RenderText'
import { DAY, MINUTE, SECOND } from '../core/time/iso'
import { SceneText } from '../core/ui/scenes/SceneText'
import type { AppEnvironment } from '../main/environment/AppEnvironment'
import { BarScene } from '../shared/BarScene'
import { seamsOver } from './seamsOver'
import { TestProgram } from './TestProgram'

/** A Wednesday: the weekend lies within the first week, and its summary too. */
const start = Date.UTC(2026, 10, 4, 8)

/** A time of the week: its day from Sunday on, and the minutes of that day. */
type WeekTime = readonly [day: number, minutes: number]

type Found = Participant | CompetitionSummary | Player

interface Life {
  /** Teams, competitions and players, as people type them. */
  names: readonly string[]
  days: number
  /** When the laptop is closed, and when it is opened again. */
  away?: readonly [from: WeekTime, until: WeekTime]
}

/**
 * Writes down everything that reaches a person in the made-up season, with the settings that the first run leaves.
 * Answers whether there is somebody of each name.
 */
export async function keepDiary(
  { names, days, away }: Life,
  write: (line: string) => void,
): Promise<boolean> {
  // The program saves after every tick, and makes sure of it: in memory that is quick.
  const memory = '/dev/shm'
  const folder = mkdtempSync(join(existsSync(memory) ? memory : tmpdir(), 'tallyfin-diary-'))
  const program = programWith(folder, write)
  const { environment, seams } = program
  const { clock, monitors } = seams
  const passTo = (instant: number) => program.pass((instant - clock.now()) / SECOND)
  try {
    await program.start()
    for (const name of names) {
      const followed = await follow(name, environment)
      write(followed ?? `There is no team, competition or player called "${name}".`)
      if (followed === undefined) return false
    }
    // Otherwise this computer's own would write another diary.
    environment.onboarding.setTimeZone('UTC')
    environment.onboarding.finish()
    if (away) {
      const closedAt = next(away[0], start)
      await passTo(closedAt)
      write(`${timeOf(closedAt)}  (the laptop is closed)`)
      monitors.onWillSleep?.()
      clock.jumpTo(next(away[1], closedAt))
      write(`${timeOf(clock.now())}  (the laptop is opened)`)
      // What came due meanwhile is shown or given up before anything is planned anew.
      clock.advance(0)
      monitors.onDidWake?.()
    }
    await passTo(start + days * DAY)
    return true
  } finally {
    environment.stop()
    rmSync(folder, { recursive: true })
  }
}

function next([day, minutes]: WeekTime, after: number): number {
  const week = 7 * DAY
  // The first of 1970 was a Thursday.
  const sunday = Math.floor((after + 4 * DAY) / week) * week - 4 * DAY
  const instant = sunday + day * DAY + minutes * MINUTE
  return instant > after ? instant : instant + week
}

/** Follows whoever goes by that name, as the first run does: "spurs", "england cricket", "g2 rocket league". */
async function follow(name: string, environment: AppEnvironment): Promise<string | undefined> {
  const { client, followStore, onboarding, settingsStore, state } = environment
  const words = name.trim().split(/\s+/)
  for (let length = words.length; length > 0; length--) {
    const typed = words.slice(0, length).join(' ')
    // What stands behind the name is a sport or an esports title.
    const kind = AliasMatch.fold(words.slice(length).join(' '))
    const typeName = ({ sport, title }: Found) => state.registry.renderer(sport).typeName(title)
    const best = <Row extends Found>(rows: readonly Row[]) => {
      const fitting = rows.filter((row) => AliasMatch.fold(typeName(row)).startsWith(kind))
      return fitting.find((row) => AliasMatch.fold(row.name) === AliasMatch.fold(typed)) ?? fitting[0]
    }
    const { teams, competitions } = (await client.search(typed)).data
    const team = best(teams)
    const competition = team ? undefined : best(competitions)
    const player = (team ?? competition) ? undefined : best((await client.searchPlayers(typed)).data.players)
    // Who is named twice is followed once.
    if (team && !followStore.isFollowingTeam(team.id)) onboarding.toggleTeam(team, team.sport, team.title)
    if (competition && !followStore.isFollowingCompetition(competition.id)) {
      onboarding.toggleCompetition(competition)
    }
    if (player) {
      followStore.followPlayer(player, AppSettings.playerAlertDefaults(settingsStore.settings, player.sport))
    }
    const found = team ?? competition ?? player
    if (found) return `Follows ${found.name} (${typeName(found)})`
  }
  return undefined
}

/** A program that asks the made-up season, on a computer that tells what it shows. */
function programWith(folder: string, write: (line: string) => void): TestProgram {
  const seams = seamsOver(folder, { start })
  const { clock, service, notifier, scoreBar } = seams
  const note = (kind: string, words: string) => write(`${timeOf(clock.now())}  ${kind.padEnd(8)}  ${words}`)

  const season = new Season('tallyfin', new World(), new SeasonClock(clock.now, 1))
  const changes = new ChangeTimes()
  const fetch: typeof service.fetch = async (url, { headers }) => {
    service.asked.push(url)
    const answer = reply(season, changes, url, {}, headers['If-None-Match'])
    return new Response(answer.body || null, answer)
  }

  const deliver = notifier.deliver.bind(notifier)
  notifier.deliver = (alert) => {
    note(kindOf(alert), wordsOf(alert))
    deliver(alert)
  }
  const { show, playScene } = scoreBar
  scoreBar.show = () => {
    if (!scoreBar.isShown) note('bar', barWords(program))
    return show.call(scoreBar)
  }
  scoreBar.playScene = (scene) => {
    const presentation = BarScene.presentation(scene)
    const { entry, spoilerSafe } = presentation
    const word = spoilerSafe ? SceneText.spoilerSafeWord : SceneText.word(entry)
    const side = SceneText.team(entry)
    const team = side && !spoilerSafe ? entry.context[`${side}Name`] : undefined
    note('scene', [word, team, SceneText.line(presentation)].filter(Boolean).join(' · '))
    playScene.call(scoreBar, scene)
  }
  const program = new TestProgram({ ...seams, fetch }, () => {})
  return program
}

function kindOf({ identifier, category }: ComposedAlert): string {
  if (category === 'DIGEST' || identifier.startsWith('away:')) return 'summary'
  return /^(REMINDER|BUNDLE)/.test(category) ? 'reminder' : 'alert'
}

/** "Full time | Liverpool 2–1 Everton (whistle)" */
function wordsOf({ title, subtitle, body, sound, silent }: ComposedAlert): string {
  const heard = silent ? 'silent' : sound
  return [title, subtitle, body].filter(Boolean).join(' | ') + (heard === undefined ? '' : ` (${heard})`)
}

/** "LIV 1–0 EVE, 34'" */
function barWords({ environment }: TestProgram): string {
  const { content } = environment.scoreBar
  if (!content) return ''
  const { homeCode, homeScore, awayScore, awayCode, clockText } = content
  // A dash stands for a cricket side that has yet to bat.
  const [home, away] = [homeScore, awayScore].map((score = '') => (score === RenderText.dash ? '' : score))
  return `${homeCode} ${home}–${away} ${awayCode}, ${clockText}`
}

/** "Wed 4 Nov  19:45", so wide that all hours stand below one another. */
function timeOf(instant: number): string {
  return `${RenderText.day(instant, 'UTC').padEnd(10)} ${RenderText.clockTime(instant, instant, 'UTC')}`
}
