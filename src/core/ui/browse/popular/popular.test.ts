/*
 * Checks the popular clubs and esports organisations against the real curated tables, so an edit
 * of those tables can fail here too. Clubs are tried under both numberings, with a small nickname
 * table standing in for the full one. The last test is about the wording of follow packs and
 * shares nothing with the others.
 */
import { describe, expect, it } from 'vitest'
import type { AliasRow } from '../../../nicknames/AliasRow'
import { PackCopy } from '../../../packs/PackCopy'
import { PopularList } from './PopularList'

describe('the popular clubs', () => {
  it('are followed by their ids while those hold', () => {
    const [first] = PopularList.footballTeams()
    expect([first?.header, first?.teams[0]]).toEqual(['Premier League', { id: 'fb:tm:42', name: 'Arsenal' }])
    // A missing generation counts as the curated one, so the empty table doesn't matter.
    expect(PopularList.footballTeamChips(undefined, { version: '', rows: [] })).toBeUndefined()
  })

  it('are otherwise followed where the nickname table names one team, and searched where it doesn’t', () => {
    const row = (id: string, name: string, country: string, aliases: string[] = []): AliasRow => ({
      id,
      name,
      sport: 'football',
      country,
      aliases,
    })
    // Both names occur twice. Arsenal still comes down to the English row, though its full name is
    // longer, while Celtic stays undecided and becomes a search.
    const rows = [
      row('fb:tm:1', 'Arsenal FC London', 'England', ['ARSENAL']),
      row('fb:tm:2', 'Arsenal', 'Lesotho'),
      row('fb:tm:3', 'Celtic', 'Scotland'),
      row('fb:tm:4', 'Celtic', 'South-Africa'),
    ]
    // The generation has to differ from the curated one, or there would be no groups at all.
    const groups = PopularList.footballTeamChips(2, { version: '', rows })!
    const chipOf = (label: string) =>
      groups
        .flatMap(({ chips }) => chips)
        .find((chip) => (chip.kind === 'follow' ? chip.label : chip.chip.label) === label)
    expect(chipOf('Arsenal')).toEqual({
      kind: 'follow',
      label: 'Arsenal',
      team: { id: 'fb:tm:1', name: 'Arsenal FC London', artwork: { badge: '/v1/img/team/fb:tm:1' } },
    })
    expect(chipOf('Celtic')).toEqual({ kind: 'search', chip: { label: 'Celtic', query: 'Celtic' } })
  })
})

it('offers every curated esports organisation, with a crest where one is known', () => {
  const orgs = PopularList.esportsOrgs()
  expect(orgs).toContainEqual({ label: 'T1', query: 'T1' })
  expect(orgs.filter(({ label }) => !(label in PopularList.esportsOrgLogoIds))).toEqual([
    { label: 'DRX', query: 'DRX' },
  ])
  const labels = new Set(orgs.map(({ label }) => label))
  // The other direction: a crest filed under a name that is no organisation's label would never be
  // found.
  expect(Object.keys(PopularList.esportsOrgLogoIds).filter((name) => !labels.has(name))).toEqual([])
})

it('words a follow pack by what is in it', () => {
  const rows = (kind: 'team' | 'player' | 'competition', count: number) =>
    Array.from({ length: count }, (_, i) => ({ kind, id: `${i}`, name: `${i}`, sport: 'football' as const }))
  const line = (...entries: ReturnType<typeof rows>) => PackCopy.countLine({ entries, refollow: [] })
  // The entries go in back to front, which shows that the line has an order of its own.
  expect(line(...rows('competition', 1), ...rows('player', 2), ...rows('team', 1))).toBe(
    '1 team, 2 players and 1 competition',
  )
  expect([line(), line(...rows('player', 1))]).toEqual(['', '1 player'])
  expect(PackCopy.packLabel('Derby pack', 3)).toBe('Derby pack, 3 follows')
  expect([PackCopy.refollowLine(0), PackCopy.refollowLine(1)]).toEqual([
    undefined,
    '1 football follow is from another data source. It will wait under "Needs re-follow".',
  ])
})
