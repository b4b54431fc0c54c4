// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Player } from '../../../../core/model/Player'
import { RendererRegistry } from '../../../../core/renderers/RendererRegistry'
import { nav } from '../navigation/nav'
import type { ListReads } from '../remote/usePage'
import { PlayerRow } from './PlayerRow'
import { TeamRow } from './TeamRow'

vi.mock('../../components/identity/flagUrl', () => ({ flagUrl: () => undefined }))

let calls: unknown[][]

beforeEach(() => {
  calls = []
  // Each call to the bridge lands here as its argument list, such as ['follows.unfollowTeam',
  // ['es:pl:1']]. The void makes the promise resolve to undefined instead of the new length that
  // push returns.
  vi.stubGlobal('tallyfin', { call: async (...call: unknown[]) => void calls.push(call) })
  nav.select('browse')
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

const following = (kind: string, id: string): ListReads => {
  // Answers true for one kind and one id only, so an id followed as a player is not found when the
  // row asks for a team.
  const among = (wanted: string) => (asked: string) => kind === wanted && asked === id
  return {
    info: {
      team: among('team'),
      player: among('player'),
      competition: among('competition'),
      moment: among('moment'),
    },
    registry: new RendererRegistry(),
    kinds: new Set(),
    artwork: () => undefined,
  }
}
const serral: Player = {
  id: 'es:pl:1',
  name: 'Serral',
  sport: 'esports',
  title: 'starcraft-2',
  teams: [],
  participant: true,
}
const saka: Player = { id: 'fb:pl:7', name: 'Saka', sport: 'football', teams: [], participant: false }

// Each player comes up twice: followed as the kind that counts for him, which must unfollow, and
// followed as the other kind, which must be ignored and so leads to a follow.
test.each([
  [serral, 'team', ['follows.unfollowTeam', ['es:pl:1']]],
  [serral, 'player', ['follows.followTeam', [{ id: 'es:pl:1', name: 'Serral' }, 'esports', 'starcraft-2']]],
  [saka, 'player', ['follows.unfollowPlayer', ['fb:pl:7']]],
  [saka, 'team', ['follows.followPlayer', [saka]]],
] as const)('a player who is a side himself counts as a team: %o followed as a %s', (player, kind, call) => {
  const { id, name, participant } = player
  render(<PlayerRow page={following(kind, id)} player={player} title={`7  ${name}`} subtitle="Attacker" />)
  fireEvent.click(screen.getByRole('button', { name: `7 ${name}, Attacker` }))
  expect(nav.router.current).toEqual({ kind: participant ? 'team' : 'player', id })
  // The pattern fits a name that starts with "Follow" or "Following", so one query finds the
  // toggle in both states.
  fireEvent.click(screen.getByRole('button', { name: /^Follow/ }))
  // Exactly one call is expected, which also shows that opening the page sent nothing over the
  // bridge.
  expect(calls).toEqual([call])
})

test('a team’s row says its second line, or nothing of it', () => {
  const team = { id: 'fb:tm:1', name: 'Rovers' }
  const { container, rerender } = render(
    <TeamRow page={following('team', team.id)} team={team} sport="football" subtitle="" />,
  )
  // The text is the crest's "R", then the name, then the toggle; an empty subtitle adds neither a
  // caption nor a comma to the label.
  expect(container.textContent).toBe('RRoversFollowing')
  expect(screen.getByRole('button', { name: 'Rovers' })).toBeDefined()
  rerender(<TeamRow page={following('', '')} team={team} sport="football" subtitle="Football, England" />)
  expect(container.textContent).toBe('RRoversFootball, EnglandFollow')
  expect(screen.getByRole('button', { name: 'Rovers, Football, England' })).toBeDefined()
})
