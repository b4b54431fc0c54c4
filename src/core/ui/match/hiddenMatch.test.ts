/*
 * Checks that hiding a result hides it in every view tested here. `everywhere` sends one finished
 * match through the list row, hero, sections and share card under given shield settings, and
 * returns their texts side by side. The test compares three states of that match: open, hidden and
 * watched.
 */
import { expect, test } from 'vitest'
import { kickOff, match } from '../../../testing/match'
import { IslandContent } from '../../content/IslandContent'
import { FollowsState } from '../../follows/FollowsState'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { AppSettings } from '../../settings/AppSettings'
import { ShieldState } from '../../settings/ShieldState'
import { ScoresVisibility } from '../../shield/ScoresVisibility'
import { ShieldControls } from '../../shield/ShieldControls'
import { MatchListRowModel } from '../following/MatchListRowModel'
import { WeekRowModel } from '../following/WeekRowModel'
import { HeroStrip } from './HeroStrip'
import { MatchSections } from './MatchSections'
import { showsMinuteStrip } from './MinuteStripLayout'
import { ShareCard } from './ShareCard'
import { TimelineSplit } from './TimelineSplit'

/**
 * The goal at minute 71 falls after the break, so the timeline, newest first, reads "Ines" and
 * then "HT 1–0".
 */
const derby = match('football', 'finished', {
  score: { home: 2, away: 1 },
  winnerSide: 'home',
  segments: [{ index: 1, label: '1H', home: 1, away: 0, status: 'finished' }],
  incidents: [{ id: 'a', type: 'goal', minute: 71, side: 'home', player: 'Ines' }],
})
const { football: renderer } = new RendererRegistry()
const follows = FollowsState.make()
/**
 * Two hours after kick-off, in milliseconds.
 */
const now = kickOff + 7_200_000

/** The match as every page words it. */
function everywhere(shield: Partial<ShieldState>) {
  // The shield is the one setting that differs between calls, so a changed text comes from it.
  const settings = { ...AppSettings.make(), shield: ShieldState.make(shield) }
  const visibility = ScoresVisibility.for(derby, settings, follows)
  const hidesScores = ScoresVisibility.hidesScores(visibility)
  const showsDetail = ScoresVisibility.showsDetail(derby, hidesScores)
  const row = WeekRowModel.make(derby, renderer, {
    now,
    timeZone: 'UTC',
    clock: 'twentyFourHour',
    showsResults: visibility.showsResults,
    shielded: ShieldControls.shielded(derby, settings, follows),
  })
  const clock = IslandContent.clock(derby, renderer, 'UTC', now, hidesScores)
  // Hero and card get the same object. `ShareCard.make` reads neither `now` nor `hidesScores`,
  // which is why the card can be expected to stay equal.
  const source = {
    event: derby,
    renderer,
    colours: {},
    artworkKinds: new Set<never>(),
    timeZone: 'UTC',
    now,
    hidesScores,
  }
  const { content, caption } = HeroStrip.make(source)
  // With the detail hidden, one note replaces the minute strip, periods and timeline together,
  // since each of them would tell part of the score.
  return {
    row: MatchListRowModel.make(derby, renderer, row, clock, visibility.showsResults).spoken,
    hero: `${IslandContent.leftText(content)} · ${caption}`,
    sections: showsDetail
      ? [
          ...(showsMinuteStrip(showsDetail, derby) ? ['minute strip'] : []),
          ...MatchSections.periods(derby).map(({ label, home, away }) => `${label} ${home}–${away}`),
          ...TimelineSplit.items(derby).map((item) => (item.kind === 'row' ? item.row.primary : item.text)),
        ]
      : [ShieldControls.hiddenNote(derby, settings, follows)],
    card: ShareCard.make(source),
  }
}

test('a result shows on every page until "Watch later" hides it, and again once the match was watched', () => {
  const told = everywhere({})
  expect(told).toMatchObject({
    row: 'Northgate 2, Southport 1, FT',
    hero: 'NOR 2–1 SOU · Football, First League',
    sections: ['minute strip', '1H 1–0', 'Ines', 'HT 1–0'],
    card: { phaseWords: 'Played' },
  })
  const events = new Set([derby.id])
  // Exact equality, so an extra section or text would fail. The row still says "FT": that the
  // match is over is no secret, its numbers are.
  expect(everywhere({ events })).toEqual({
    row: 'Northgate, Southport, FT, Hidden',
    hero: 'NOR v SOU · Football, First League',
    sections: ['Results hidden until you mark it watched.'],
    card: told.card,
  })
  // Searching the whole card as text covers each of its fields at once. It is the card of the open
  // state, where a score would be most likely to slip in.
  expect(JSON.stringify(told.card)).not.toContain('2–1')
  // The match is still listed in `events` here, so the watched mark has to outweigh it.
  expect(everywhere({ events, watched: { [derby.id]: now } })).toEqual(told)
})
