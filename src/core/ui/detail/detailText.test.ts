/*
 * Checks the lines of text about a player, the type text in a team's header, and how a
 * competition's coming matches are split into sections. Two players, one with bare details and one
 * with more, show that unknown parts leave no gaps.
 */
import { expect, it } from 'vitest'
import { match } from '../../../testing/match'
import type { Player } from '../../model/Player'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { CompetitionDetailRows, PlayerText, TeamView } from './detailText'

const registry = new RendererRegistry()
const unknown: Player = { id: 'fb:pl:1', sport: 'football', name: 'Sam Reed', teams: [], participant: false }
/**
 * The number 0 must be shown, which a plain truth test would lose, and the empty country must add
 * no stray comma.
 */
const known: Player = {
  ...unknown,
  number: 0,
  position: 'Keeper',
  country: '',
  teams: [{ id: 'fb:tm:1', name: 'Northgate' }],
}

it('says of a player what is known', () => {
  const lines = (player: Player) => [
    PlayerText.squadTitle(player),
    PlayerText.searchSubtitle(player, registry),
    PlayerText.headerLine(player, registry),
  ]
  expect(lines(unknown)).toEqual(['Sam Reed', 'Football', 'Football'])
  expect(lines(known)).toEqual(['0  Sam Reed', 'Football, Keeper, Northgate', 'Football, #0, Keeper'])
  // The hyphen gives way to a space in one name and stays in the other, so replacing every hyphen
  // would fail here.
  const from = (country: string) => PlayerText.headerLine({ ...unknown, country }, registry)
  expect([from('South-Korea'), from('Guinea-Bissau')]).toEqual([
    'Football, South Korea',
    'Football, Guinea-Bissau',
  ])
  expect(PlayerText.esportsNote()).toContain("Alerts follow their team's matches.")
  expect([TeamView.headerTypeText('Football', 'Spain'), TeamView.headerTypeText('Football', '')]).toEqual([
    'Football,',
    'Football',
  ])
})

it('keeps the matches in play apart from those to come', () => {
  // A break counts as in play, and a postponed match as still to come. The break stands second in
  // the input, yet its section comes first.
  const matches = (['scheduled', 'break', 'postponed'] as const).map((phase) => match('rugby', phase))
  const sections = CompetitionDetailRows.sections(matches)
  expect(sections.map(({ label, matches }) => [label, matches.map(({ status }) => status.phase)])).toEqual([
    ['Live', ['break']],
    ['Upcoming', ['scheduled', 'postponed']],
  ])
  // Sections without matches are dropped, so no matches means no headings either.
  expect(CompetitionDetailRows.sections([])).toEqual([])
})
