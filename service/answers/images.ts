/*
 * Draws teams, competitions and players as SVG pictures on a field of 64 by 64. The exported
 * function looks the id up in the world, takes two colours from the theme of the app and hands
 * them to one of three drawing functions, which share a frame and, for crests and emblems, the
 * lettering. What the colours leave open, such as the pattern of a crest or the hair of a player,
 * is picked by a Random made from a fixed word and the id. An id that leads to nothing ends in
 * notFound.
 */
import { ShortName } from '../../src/core/renderers/ShortName'
import { GeneratedIdentity } from '../../src/core/theme/GeneratedIdentity'
import { IdentityResolver } from '../../src/core/theme/IdentityResolver'
import { RGB } from '../../src/core/theme/RGB'
import { esportsOrgLogoIds } from '../../src/core/ui/browse/popular/popularTables'
import { Random } from '../season/Random'
import { teamIdOf } from '../season/squads'
import type { World } from '../season/World'
import { notFound } from './Served'

interface Colours {
  primary: RGB
  secondary: RGB
}

/** The picture of a team, competition or player in the colours that the app gives it. */
export function image(world: World, kind: string, id: string): string {
  // Looked up for the players too, since a soloist's id is that of a team.
  const team = world.teams.get(id)
  switch (kind) {
    case 'team': {
      // Organisations are also asked for by their other teams.
      const name = team?.name ?? Object.entries(esportsOrgLogoIds).find(([, logo]) => logo === id)?.[0]
      if (name === undefined) throw notFound()
      // A team of the world brings its own short name. An organisation found only by its logo id
      // has none, so its name is abbreviated.
      const code = ShortName.badge(team?.shortName ?? ShortName.abbreviate(name), name)
      return crest(id, code, IdentityResolver.team(id, name, team?.sport ?? 'esports'))
    }
    case 'competition': {
      const competition = world.competition(id)
      if (!competition) throw notFound()
      return emblem(competition.name, IdentityResolver.competitionFromSummary(competition))
    }
    case 'player': {
      // The colours are those of the club that the player's id leads to. If it leads to none but
      // is itself a team's, they are generated from the id.
      const club = world.teams.get(teamIdOf(id))
      if (!team && !club) throw notFound()
      return portrait(
        id,
        club ? IdentityResolver.team(club.id, club.name, club.sport) : GeneratedIdentity.team(id),
      )
    }
    default:
      throw notFound()
  }
}

const shield = 'M32 3 58 9v24c0 14-11 23-26 28C17 56 6 47 6 33V9Z'

/** What lies over the first colour of a crest. */
const patterns: readonly string[] = [
  'M32 0h32v64H32Z',
  'M12 0h8v64h-8Zm16 0h8v64h-8Zm16 0h8v64h-8Z',
  'M0 26h64v14H0Z',
  'M0 50 50 0h14v6L8 64H0Z',
  'M0 0h64v18H0Z',
]

/**
 * Up to three letters get size 13 and longer codes shrink, so four get 39 / 4 = 9.75. The disc is
 * painted after the pattern to give them an even ground.
 */
function crest(id: string, code: string, { primary, secondary }: Colours): string {
  const pattern = new Random('crest', id).pick(patterns)
  return svg(
    `<clipPath id="s"><path d="${shield}"/></clipPath>` +
      `<g clip-path="url(#s)"><path fill="${RGB.hexString(primary)}" d="M0 0h64v64H0Z"/>` +
      `<path fill="${RGB.hexString(secondary)}" d="${pattern}"/></g>` +
      `<circle cx="32" cy="32" r="15" fill="${RGB.hexString(primary)}"/>${letters(code, primary, Math.min(13, 39 / code.length))}` +
      `<path fill="none" stroke="${RGB.hexString(inkOn(primary))}" stroke-opacity=".35" stroke-width="2" d="${shield}"/>`,
  )
}

function emblem(name: string, { primary, secondary }: Colours): string {
  return svg(
    `<rect x="4" y="4" width="56" height="56" rx="14" fill="${RGB.hexString(primary)}"/>` +
      `<path fill="${RGB.hexString(secondary)}" d="M4 46h56c0 8-6 14-14 14H18C10 60 4 54 4 46Z"/>` +
      letters(ShortName.abbreviate(name), primary, 18, 32),
  )
}

function portrait(id: string, { primary, secondary }: Colours): string {
  const random = new Random('portrait', id)
  const skin = random.pick(['#f3d3bd', '#e0ac88', '#c68a5e', '#94603c', '#633f28'])
  const hair = random.pick(['#1d1a18', '#3b2a20', '#6b4a2f', '#b98b4e', '#d9b36a'])
  const cut = random.pick([
    'M19 25a13 14 0 0 1 26 0c-6-5-20-5-26 0Z',
    'M18 30a14 16 0 0 1 28 0c-2-9-26-9-28 0Z',
  ])
  // Later shapes cover earlier ones, so the hair has to come after the head and the head after the
  // shoulders.
  return svg(
    `<path fill="${RGB.hexString(secondary)}" d="M0 0h64v64H0Z"/>` +
      `<path fill="${RGB.hexString(primary)}" d="M6 64c2-15 12-20 26-20s24 5 26 20Z"/>` +
      `<path fill="${skin}" d="M27 38h10v9a5 5 0 0 1-10 0Z"/><ellipse cx="32" cy="28" rx="12" ry="14" fill="${skin}"/>` +
      `<path fill="${hair}" d="${cut}"/>`,
  )
}

const svg = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">${content}</svg>`

/**
 * White is taken while its contrast with the colour is above 3, and near-black on lighter grounds.
 */
const inkOn = (colour: RGB): RGB =>
  RGB.contrastRatio(colour, RGB.white) > 3 ? RGB.white : RGB.fromHex(0x111111)

/**
 * The y of an SVG text is its baseline, so it is put 0.36 of the size below the middle: size 13
 * around 32 gives 36.68.
 */
function letters(code: string, ground: RGB, size: number, middle = 32): string {
  // These two would begin a tag or an entity in the markup.
  const text = code.replace(/[<&]/g, '')
  return (
    `<text x="32" y="${middle + size * 0.36}" font-family="sans-serif" font-weight="700" font-size="${size}" ` +
    `text-anchor="middle" fill="${RGB.hexString(inkOn(ground))}">${text}</text>`
  )
}
