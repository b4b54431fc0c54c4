/*
 * Leads a path without outer slashes to the function that answers it. Whole paths are tried first,
 * then those that end in an id, then pictures, and last the pages and calendars. The first two
 * kinds return data for an envelope, the others a finished text with its type.
 */
import * as catalogue from './catalogue'
import { image } from './images'
import * as matches from './matches'
import * as pages from './pages'
import { type Ask, notFound, type Served } from './Served'
import * as site from './site'

type Route = (ask: Ask) => Served

const lists: Readonly<Record<string, Route>> = {
  'v1/live': matches.live,
  'v1/events': matches.events,
  'v1/replays': matches.replays,
  'v1/moments': matches.moments,
  'v1/sports': catalogue.sports,
  'v1/competitions': catalogue.competitions,
  'v1/search': catalogue.search,
  'v1/rewards': catalogue.rewards,
  'v1/aliases': catalogue.nicknames,
  'v1/packs': catalogue.packs,
  'v1/health': catalogue.health,
}

/** Paths that an id follows. */
const records: Readonly<Record<string, Route>> = {
  'v1/event': matches.event,
  'v1/competition': pages.competition,
  'v1/team': pages.team,
  'v1/player': pages.player,
}

const html = 'text/html; charset=utf-8'
const icalendar = 'text/calendar; charset=utf-8'

/** What is no JSON: pictures, and the pages that links of the app lead to. */
export interface Document {
  type: string
  text: string
}

export function route(path: string, { season, query }: Pick<Ask, 'season' | 'query'>): Served | Document {
  // Splits at the last slash: v1/team/fb:tm:42 gives v1/team and fb:tm:42, while a path without a
  // slash has no parent.
  const [, parent = '', id = ''] = /^(?:(.+)\/)?([^/]*)$/.exec(path) ?? []
  const ask = { season, query, id }
  // Asking for own keys keeps names that every object inherits, such as constructor, from passing
  // as routes.
  const answer = Object.hasOwn(lists, path)
    ? lists[path]
    : Object.hasOwn(records, parent)
      ? records[parent]
      : undefined
  if (answer) return answer(ask)
  const kind = /^v1\/img\/(\w+)$/.exec(parent)?.[1]
  if (kind !== undefined) return { type: 'image/svg+xml', text: image(season.world, kind, id) }
  if (path === 'embed') return { type: html, text: site.embed(ask) }
  if (path === 'f') return { type: html, text: site.followPage(ask) }
  if (path === 'ics') return { type: icalendar, text: site.calendarFeed(ask) }
  if (parent !== 'm') throw notFound()
  // The ending only chooses the calendar and is cut off before the match is sought.
  return id.endsWith('.ics')
    ? { type: icalendar, text: site.matchCalendar({ ...ask, id: id.slice(0, -'.ics'.length) }) }
    : { type: html, text: site.matchPage(ask) }
}
