/*
 * Writes the HTML pages behind the app's links and the calendars that other programs read. The
 * pages share one frame and the calendars one writer, which takes a single match as a list of one.
 * A match, or a stream's name, that can't be found ends in notFound.
 */
import type { Event } from '../../src/core/model/Event'
import { MatchLength } from '../../src/core/renderers/MatchLength'
import { RendererRegistry } from '../../src/core/renderers/RendererRegistry'
import { DAY, formatIso, MINUTE, SECOND } from '../../src/core/time/iso'
import { type Ask, idsOf, notFound } from './Served'

const registry = new RendererRegistry()

/** The player of the stream window. The streams of the season don't exist, so it shows a test picture. */
export function embed({ query }: Ask): string {
  // The channel wins if both are given.
  const name = query.get('channel') ?? query.get('video')
  if (name === null) throw notFound()
  const sound = query.get('muted') === '1' ? 'Sound off' : 'Sound on'
  return page(
    name,
    `<style>
      body { display: grid; place-content: center; height: 100vh; margin: 0; color: #fff; text-align: center;
        background: linear-gradient(120deg, #12355b, #420039, #d72638, #12355b) 0 0 / 400% 400%; animation: drift 18s linear infinite }
      h1 { margin: 0; font-size: 8vw }
      button { justify-self: center; font: inherit }
      @keyframes drift { to { background-position: 400% 0 } }
    </style><h1>${escaped(name)}</h1><p>${sound}</p>
    <button onclick="document.fullscreenElement ? document.exitFullscreen() : document.documentElement.requestFullscreen()">Full screen</button>`,
  )
}

/** What somebody sees with whom a match is shared. */
export function matchPage(ask: Ask): string {
  const match = find(ask)
  const renderer = registry.renderer(match.sport)
  const { now } = ask.season.clock
  // The page doesn't know the reader's time zone, so the status is worded for UTC.
  const status = renderer.statusText(match, ask.season.clock.ofClock(now), 'UTC')
  return page(
    renderer.fixtureText(match),
    `<h1>${escaped(renderer.fixtureText(match))}</h1><p>${escaped(renderer.rowScoreText(match))}, ${escaped(status)}</p>
    <p>${escaped(match.competitionName)}</p>
    <p><a href="tallyfin://match/${encodeURIComponent(match.id)}">Open in Tallyfin</a></p>`,
  )
}

export function followPage({ query }: Ask): string {
  const names = (query.get('names') ?? '').split(',').map((name) => `<li>${escaped(name)}</li>`)
  // The whole query is handed on to the app. Escaping turns each & between its parameters into
  // &#38;, which the browser reads back as &.
  const link = escaped(`tallyfin://follow?${query}`)
  return page(
    'Follow pack',
    `<h1>Follow pack</h1><ul>${names.join('')}</ul><a href="${link}">Open in Tallyfin</a>`,
  )
}

export const matchCalendar = (ask: Ask): string => calendar([find(ask)])

/** The matches of the next month of the teams and competitions in the link. */
export function calendarFeed({ season, query }: Ask): string {
  const { now } = season.clock
  const ids = new Set(idsOf(query, 'follow'))
  // A side can be missing, and its undefined id must not count as followed.
  const isFollowed = ({ competitionId, home, away }: Event) =>
    [competitionId, home?.id, away?.id].some((id) => id !== undefined && ids.has(id))
  // A competition is searched if it is followed or has a followed team. In the second case it also
  // brings matches between other teams, which isFollowed then takes out.
  const competitions = season.world.competitions.filter(
    ({ id, teams }) => ids.has(id) || teams.some((team) => ids.has(team.id)),
  )
  const isPlanned = ({ status }: Event) => status.phase !== 'postponed' && status.phase !== 'cancelled'
  const matches = season.between(competitions, now, now + 30 * DAY)
  return calendar(matches.filter((match) => isFollowed(match) && isPlanned(match)))
}

function find({ season, id }: Ask): Event {
  const match = season.match(id)
  if (!match) throw notFound()
  return match
}

/**
 * An entry ends after the expected length of the match, which is counted in seconds, hence the
 * factor. Where there is none, 120 minutes are taken.
 */
function calendar(matches: readonly Event[]): string {
  // Calendars want the compact form: 2026-10-17T18:30:00.000Z becomes 20261017T183000Z.
  const time = (instant: number) => formatIso(instant).replace(/[-:]|\.\d+/g, '')
  // These characters have a meaning of their own in calendar text, so each gets a backslash before
  // it.
  const text = (words: string) => words.replace(/[\\;,]/g, '\\$&')
  // A match without a time stands at midnight UTC of its day.
  const entries = matches.flatMap((match) => [
    'BEGIN:VEVENT',
    `UID:${match.id}@tallyfin`,
    `DTSTAMP:${time(match.startTime)}`,
    `DTSTART:${time(match.startTime)}`,
    `DTEND:${time(match.startTime + (MatchLength.expected(match) ?? (120 * MINUTE) / SECOND) * SECOND)}`,
    `SUMMARY:${text(registry.renderer(match.sport).fixtureText(match))}`,
    `DESCRIPTION:${text(match.competitionName)}`,
    'END:VEVENT',
  ])
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Tallyfin//Local service//EN',
    ...entries,
    'END:VCALENDAR',
  ]
  // The format ends every line with CR LF, and join puts none after the last.
  return `${lines.join('\r\n')}\r\n`
}

/**
 * Numeric references serve for all four, so < becomes &#60;. The double quote is among them
 * because the result also stands inside attributes.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`)

/**
 * Only the title is escaped here. The body goes in as it is, so callers have to escape the words
 * they put into it.
 */
const page = (title: string, body: string) =>
  `<!doctype html><html lang="en"><meta charset="utf-8"><title>${escaped(title)}</title>
  <style>body { font: 1rem/1.5 system-ui, sans-serif; margin: 2rem }</style>${body}</html>`
