/*
 * Checks where Back leads for a given stack of screens, what it is called there, and which kind of
 * mark a match gets.
 */
import { expect, test } from 'vitest'
import { match, side } from '../../../testing/match'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { Route } from '../../shell/Route'
import { BackTarget } from './BackTarget'

const registry = new RendererRegistry()
const browse = { kind: 'browse' } as const
const team = { kind: 'team', id: 'fb:tm:1' } as const
const player = { kind: 'player', id: 'fb:pl:1' } as const

test('Back lands one screen back, or on the tab, and names it once its name is known', () => {
  // Only the team has told its name. The player hasn't, so a stack that leads back to the player
  // must fall back to the plain word.
  const reported = new Map([[Route.key(team), { title: 'Northgate' }]])
  const words = (stack: Route[]) => {
    const route = BackTarget.route(stack, browse)
    const label = route && BackTarget.label(route, reported)
    return [BackTarget.title(label), BackTarget.spoken(label)]
  }
  expect(words([])).toEqual(['Back', 'Back'])
  expect(words([team])).toEqual(['Browse', 'Back to Browse'])
  expect(words([team, player])).toEqual(['Northgate', 'Back to Northgate'])
  expect(words([player, team])).toEqual(['Back', 'Back'])
})

test.each([
  ['football', { home: side('fb:tm:1', 'Northgate'), away: side('fb:tm:2', 'Southport') }, 'crests'],
  ['football', { home: side('fb:tm:1', 'Northgate'), away: undefined }, 'sport'],
  ['tennis', {}, 'sport'],
  ['formula-1', {}, 'sport'],
] as const)('a match of %s is marked by what it has', (sport, sides, kind) => {
  // Two crests need both sides: football with an open away side gets the sport's mark, as do
  // tennis and Formula 1, which have no sides here.
  expect(BackTarget.match(match(sport, 'scheduled', sides), registry).mark?.kind).toBe(kind)
})
