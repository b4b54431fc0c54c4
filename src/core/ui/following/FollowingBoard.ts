/*
 * Flattens what a person follows into the items of the Following tab. The week first loses the
 * matches shown as live and is then grouped by competition; recent matches lose those listed
 * elsewhere. The sections are then joined in a fixed order, where an empty one adds nothing but
 * the week's header and the footer always appear. The ids are worked out afterwards from the
 * finished items, so they depend on the items alone. Nothing is kept here between calls.
 */
import type { NeedsRefollow } from '../../calendar/FollowingSections'
import { WeekAgenda, type WeekDay } from '../../calendar/WeekAgenda'
import type { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedMoment } from '../../follows/FollowedMoment'
import type { FollowedPlayer } from '../../follows/FollowedPlayer'
import { UnmatchedFollow } from '../../follows/UnmatchedFollow'
import type { Event } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import type { CatchUpEntry } from '../../shield/CatchUp'
import type { ForYouGroup } from './ForYouBoard'
import { WeekLeague, type WeekRowPlace } from './WeekLeague'

/** Everything that the Following tab draws, in one flat list: a list can build just the items in view. */
export type FollowingItem =
  | { kind: 'refollowLabel'; count: number }
  | { kind: 'refollowNotice'; notice: string }
  | { kind: 'refollow'; entry: UnmatchedFollow; first: boolean }
  | { kind: 'forYou'; groups: readonly ForYouGroup[] }
  | { kind: 'liveLabel'; count: number }
  | { kind: 'live'; event: Event }
  | { kind: 'weekHeader'; sports: ReadonlySet<Sport>; hasRows: boolean }
  | { kind: 'weekUnread' }
  | { kind: 'weekEmpty' }
  | { kind: 'weekAllLive' }
  | { kind: 'weekFilteredOut'; sport: Sport }
  | { kind: 'day'; start: number; id: string }
  | { kind: 'league'; league: WeekLeague }
  | { kind: 'week'; dayId: string; event: Event; place: WeekRowPlace }
  | { kind: 'catchUpLabel'; count: number }
  | { kind: 'catchUp'; entry: CatchUpEntry; first: boolean }
  | { kind: 'recentLabel' }
  | { kind: 'recent'; event: Event; first: boolean }
  | { kind: 'playersLabel' }
  | { kind: 'players'; players: readonly FollowedPlayer[] }
  | { kind: 'momentsLabel' }
  | { kind: 'moments'; moments: readonly FollowedMoment[] }
  | { kind: 'matchesLabel' }
  | { kind: 'matches'; matches: readonly FollowedEvent[] }
  | { kind: 'footer'; sources: readonly string[] }

/**
 * Every field may be missing and then counts as empty, so a board can be made from whatever is
 * there so far.
 */
interface FollowingBoardInput {
  /** The service has yet to tell of what is followed, or of some of it: an empty week says nothing. */
  isUnread?: boolean
  refollow?: NeedsRefollow
  forYou?: readonly ForYouGroup[]
  /**
   * A match given here is also taken out of the week's rows, matched by id.
   */
  live?: readonly Event[]
  /** The whole week, unfiltered. */
  week?: WeekAgenda
  /**
   * Narrows the rows of the week alone. The header's sports and its flag, and all the other
   * sections, are the same with or without it.
   */
  filter?: Sport
  catchUp?: readonly CatchUpEntry[]
  /**
   * May overlap the week and the catch-up list, as repeats are removed while the board is made.
   */
  recent?: readonly Event[]
  players?: readonly FollowedPlayer[]
  moments?: readonly FollowedMoment[]
  /** Followed one by one. */
  matches?: readonly FollowedEvent[]
  /** Of the data credit. */
  sources?: readonly string[]
}

export interface FollowingBoard {
  items: FollowingItem[]
  /** As drawn, but for the filter. The "Today" button searches it. */
  week: WeekAgenda
}

/**
 * Serves as the id of the week's header item too, so whoever looks for the anchor among the item
 * ids finds that header.
 */
const weekAnchor = 'section:week'
const recentAnchor = 'section:recent'

export const FollowingBoard = {
  weekAnchor,
  recentAnchor,

  make(input: FollowingBoardInput): FollowingBoard {
    const { live = [], week = { days: [] }, catchUp = [], players = [], moments = [], matches = [] } = input
    // Live matches leave before the grouping, so the headings and their shared words are based on
    // the rows that are really drawn.
    const drawn = WeekAgenda.groupedByLeague(WeekAgenda.leavingOut(week, new Set(live.map(({ id }) => id))))
    // The ids come from the whole week, not from the drawn one, so a match shown as live or hidden
    // by the filter doesn't come back under recent. With a in the week, b to catch up on and a, b
    // and c as recent, only c is left.
    const listed = new Set([
      ...week.days.flatMap(({ events }) => events.map(({ id }) => id)),
      ...catchUp.map(({ event }) => event.id),
    ])
    const recent = (input.recent ?? []).filter(({ id }) => !listed.has(id))
    const items: FollowingItem[] = [
      ...refollowItems(input.refollow),
      ...section(input.forYou, (groups) => [{ kind: 'forYou', groups }]),
      ...section(live, () => [
        { kind: 'liveLabel', count: live.length },
        ...live.map((event) => ({ kind: 'live' as const, event })),
      ]),
      { kind: 'weekHeader', sports: WeekAgenda.sports(week), hasRows: !WeekAgenda.isEmpty(drawn) },
      ...weekItems(week, drawn, input),
      ...section(catchUp, () => [
        { kind: 'catchUpLabel', count: catchUp.length },
        ...catchUp.map((entry, index) => ({ kind: 'catchUp' as const, entry, first: index === 0 })),
      ]),
      ...section(recent, () => [
        { kind: 'recentLabel' },
        ...recent.map((event, index) => ({ kind: 'recent' as const, event, first: index === 0 })),
      ]),
      ...section(players, () => [{ kind: 'playersLabel' }, { kind: 'players', players }]),
      ...section(moments, () => [{ kind: 'momentsLabel' }, { kind: 'moments', moments }]),
      ...section(matches, () => [{ kind: 'matchesLabel' }, { kind: 'matches', matches }]),
      { kind: 'footer', sources: input.sources ?? [] },
    ]
    return { items, week: drawn }
  },

  /** Stays the same from one board to the next while the item stays in its section. */
  itemId(item: FollowingItem): string {
    // The prefix keeps the sections apart: the match a is "live:a" while it is on and "recent:a"
    // later, two different items.
    switch (item.kind) {
      case 'refollow':
        return `refollow:${UnmatchedFollow.id(item.entry)}`
      case 'live':
      case 'recent':
        return `${item.kind}:${item.event.id}`
      case 'catchUp':
        return `catchup:${item.entry.event.id}`
      case 'day':
        return item.id
      case 'league':
        return WeekLeague.id(item.league)
      case 'week':
        return WeekAgenda.rowAnchor(item.dayId, item.event.id)
      default:
        // Just the kinds that occur at most once on a board get here, so a fixed text is unique
        // among the ids.
        return fixedIds[item.kind]
    }
  },

  /** The items and the chips inside them, in order. */
  animationIds: ({ items }: Pick<FollowingBoard, 'items'>): string[] =>
    items.flatMap((item) => [FollowingBoard.itemId(item), ...chipIds(item)]),
}

/**
 * Kinds that can occur several times, whose ids need something from the item. The list has to
 * agree with the cases in itemId: a kind named here without a case there has no fixed id to fall
 * back on, and the lookup stops compiling.
 */
type ItemWithOwnId = 'refollow' | 'live' | 'recent' | 'catchUp' | 'day' | 'league' | 'week'

/**
 * The type asks for every other kind, so a newly added kind of item fails to compile until it has
 * an id here or one of its own.
 */
const fixedIds: Record<Exclude<FollowingItem['kind'], ItemWithOwnId>, string> = {
  refollowLabel: 'refollow:label',
  refollowNotice: 'refollow:notice',
  forYou: 'foryou',
  liveLabel: 'label:live',
  weekHeader: weekAnchor,
  weekUnread: 'week:unread',
  weekEmpty: 'week:empty',
  weekAllLive: 'week:all-live',
  weekFilteredOut: 'week:filtered',
  catchUpLabel: 'label:catchup',
  recentLabel: recentAnchor,
  playersLabel: 'label:players',
  players: 'chips:players',
  momentsLabel: 'label:moments',
  moments: 'chips:moments',
  matchesLabel: 'label:matches',
  matches: 'chips:matches',
  footer: 'footer',
}

/** A section without rows has no items at all. */
function section<Row>(
  rows: readonly Row[] = [],
  items: (rows: readonly Row[]) => FollowingItem[],
): FollowingItem[] {
  // A missing list becomes an empty one through the default, so optional input can be passed
  // straight in.
  return rows.length === 0 ? [] : items(rows)
}

function refollowItems(refollow?: NeedsRefollow): FollowingItem[] {
  // Here it is the object that counts, not its entries: with no entries but a notice, the label
  // with a count of 0 and the notice still appear.
  if (!refollow) return []
  const { entries, notice } = refollow
  return [
    { kind: 'refollowLabel', count: entries.length },
    ...(notice === undefined ? [] : [{ kind: 'refollowNotice' as const, notice }]),
    ...entries.map((entry, index) => ({ kind: 'refollow' as const, entry, first: index === 0 })),
  ]
}

function weekItems(
  week: WeekAgenda,
  drawn: WeekAgenda,
  { filter, isUnread = false }: FollowingBoardInput,
): FollowingItem[] {
  // The order of these checks matters. An empty week also leaves nothing to draw, so testing the
  // drawn week first would claim that everything is on now.
  if (WeekAgenda.isEmpty(week)) return [{ kind: isUnread ? 'weekUnread' : 'weekEmpty' }]
  // The week has matches, and only live ones were taken out of it, so having none left means that
  // all of them are live.
  if (WeekAgenda.isEmpty(drawn)) return [{ kind: 'weekAllLive' }]
  const shown = WeekAgenda.filtered(drawn, filter)
  // Comparing with undefined also narrows the type, so that the item can carry the sport.
  if (filter !== undefined && WeekAgenda.isEmpty(shown)) return [{ kind: 'weekFilteredOut', sport: filter }]
  return shown.days.flatMap(dayItems)
}

function dayItems(day: WeekDay): FollowingItem[] {
  // The index starts again in each competition, so the first row under every heading is marked,
  // not just the first of the day.
  const leagues = WeekLeague.of(day).flatMap((league): FollowingItem[] => [
    { kind: 'league', league },
    ...league.events.map((event, index) => ({
      kind: 'week' as const,
      dayId: day.id,
      event,
      place: placeIn(league, event, index),
    })),
  ])
  return [{ kind: 'day', start: day.start, id: day.id }, ...leagues]
}

/**
 * Gives the row what it needs to know of its surroundings, so it can be drawn without its
 * neighbours. The detail key is absent when there is nothing to add to the heading.
 */
function placeIn(league: WeekLeague, event: Event, index: number): WeekRowPlace {
  const detail = WeekLeague.rowDetail(league, event)
  return {
    first: index === 0,
    heading: WeekLeague.heading(league),
    ...(detail !== undefined && { detail }),
  }
}

/**
 * Covers what sits inside an item and has no item of its own. The prefix names the type of chip,
 * so a team and a match can't share an id.
 */
function chipIds(item: FollowingItem): string[] {
  switch (item.kind) {
    case 'forYou':
      // The group's own id comes before its teams and is there even without any: basketball with
      // no team gives just "foryou:basketball".
      return item.groups.flatMap(({ sport, teams }) => [
        `foryou:${sport}`,
        ...teams.map(({ id }) => `chip:team:${id}`),
      ])
    case 'players':
      return item.players.map(({ id }) => `chip:player:${id}`)
    case 'moments':
      // A moment's id is made of several parts, so derbies followed for "fb:tm:1" give
      // "chip:moment:derbies:fb:tm:1".
      return item.moments.map((moment) => `chip:moment:${FollowedMoment.id(moment)}`)
    case 'matches':
      return item.matches.map(({ id }) => `chip:match:${id}`)
    default:
      return []
  }
}
