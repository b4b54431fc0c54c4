import { describe, expect, it } from 'vitest'
import { BlockColour } from './BlockColour'
import { BlockTextColour } from './BlockTextColour'
import { CuratedTeams } from './CuratedTeams'
import type { TeamIdentity } from './Identity'
import { IdentityResolver } from './IdentityResolver'
import { MatchColours } from './MatchColours'
import { OKLCH } from './OKLCH'
import { RGB } from './RGB'
import { StripMarkerColour } from './StripMarkerColour'
import { Theme } from './Theme'

const kit = (primary: number, secondary: number): TeamIdentity => ({
  primary: RGB.fromHex(primary),
  secondary: RGB.fromHex(secondary),
  source: 'curated',
})
const hex = (colour: RGB | undefined) => colour && RGB.hexString(colour)

describe('MatchColours', () => {
  it.each([
    ['two reds', kit(0xe30613, 0xffffff), kit(0xc8102e, 0xffffff), '#E30613', '#FFFFFF'],
    ['two blues', kit(0x0057b8, 0xffffff), kit(0x001f5b, 0xffffff), '#0057B8', '#FFFFFF'],
    ['red and blue', kit(0xe30613, 0xffffff), kit(0x0057b8, 0xffffff), '#E30613', '#0057B8'],
    ['two white kits with black', kit(0xffffff, 0), kit(0xffffff, 0), '#000000', '#FFFFFF'],
    ['two white kits with grey', kit(0xffffff, 0xaaaaaa), kit(0xffffff, 0xaaaaaa), '#FFFFFF', '#000000'],
    ['black against white', kit(0, 0), kit(0xffffff, 0xffffff), '#000000', '#FFFFFF'],
    ['white against red', kit(0xffffff, 0), kit(0xe30613, 0xffffff), '#000000', '#E30613'],
    ['a white kit with red', kit(0xffffff, 0xe4002b), kit(0x0057b8, 0), '#E4002B', '#0057B8'],
  ])('gives %s blocks that differ', (_, home, away, homeBlock, awayBlock) => {
    const colours = MatchColours.resolve(home, away)
    expect([hex(colours.homeBlock), hex(colours.awayBlock)]).toEqual([homeBlock, awayBlock])
    expect(colours.homeFill).toBe(home.primary)
    expect(colours.awayFill).toBe(away.primary)
  })

  it('takes the away second colour where that stands apart, raised off the plate', () => {
    const { awayBlock } = MatchColours.resolve(kit(0xe30613, 0xffffff), kit(0xc8102e, 0x001f5b))
    const value = OKLCH.fromRGB(awayBlock!)
    expect(value.l).toBeCloseTo(0.4, 3)
    expect(value.c).toBeCloseTo(0.1138, 3)
    expect(value.h).toBeCloseTo(260.91, 1)
  })

  it('turns the away hue further the way it leans where both its colours clash', () => {
    const home = kit(0xe30613, 0xffffff)
    const away = kit(0xc8102e, 0xff0000)
    const turned = OKLCH.fromRGB(MatchColours.resolve(home, away).awayBlock!)
    const homeHue = OKLCH.fromRGB(home.primary).h
    expect(OKLCH.signedHueDelta(homeHue, turned.h)).toBeCloseTo(-40, 1)
    expect(turned.l).toBeCloseTo(OKLCH.fromRGB(away.primary).l, 3)
    const twin = OKLCH.fromRGB(MatchColours.resolve(away, away).awayBlock!)
    expect(OKLCH.signedHueDelta(OKLCH.fromRGB(away.primary).h, twin.h)).toBeCloseTo(40, 1)
  })

  it('leaves no pair of known clubs with blocks that look alike', () => {
    const teams = CuratedTeams.all.map(({ names, sport }) => IdentityResolver.team('', names[0]!, sport))
    const alike = (home: TeamIdentity, away: TeamIdentity) => {
      const { homeBlock, awayBlock } = MatchColours.resolve(home, away)
      const [one, other] = [OKLCH.fromRGB(homeBlock!), OKLCH.fromRGB(awayBlock!)]
      if (!OKLCH.isChromatic(one) || !OKLCH.isChromatic(other)) return RGB.equals(homeBlock!, awayBlock!)
      return OKLCH.hueDistance(one.h, other.h) < 29.9
    }
    expect(teams.flatMap((home) => teams.filter((away) => alike(home, away)))).toEqual([])
  })

  it('gives an unknown side no colour, and a pip the colour of its block', () => {
    const home = kit(0, 0xffffff)
    expect(MatchColours.resolve(home, undefined)).toEqual({ homeBlock: Theme.paper, homeFill: Theme.ink })
    expect(MatchColours.resolve(undefined, undefined)).toEqual({})
    expect(MatchColours.pipColours(MatchColours.resolve(home, undefined))).toEqual({
      homeBlock: Theme.paper,
      homeFill: Theme.paper,
    })
    expect(MatchColours.pipColours({ awayFill: Theme.paper })).toEqual({})
  })

  it.each([
    ['red and blue', kit(0xe30613, 0xffffff), kit(0x0057b8, 0xffffff), 'awayFill'],
    ['two reds', kit(0xe30613, 0xffffff), kit(0xc8102e, 0x001f5b), 'awayBlock'],
    ['a white kit with red against red', kit(0xffffff, 0xe4002b), kit(0xe30613, 0x0057b8), 'awayBlock'],
    ['two white kits', kit(0xffffff, 0), kit(0xffffff, 0), 'awayFill'],
  ] as const)(
    'draws scenes of %s in the kits, but never the away side as the home one',
    (_, home, away, own) => {
      const colours = MatchColours.resolve(home, away)
      expect(MatchColours.sceneColours(colours)).toEqual({
        homeColour: StripMarkerColour.lifted(home.primary),
        awayColour: StripMarkerColour.lifted(colours[own]!),
      })
    },
  )
})

it('keeps a colour as it is once it stands off the plate', () => {
  const colours = [0xe30613, 0x000000, 0x222222].map(RGB.fromHex)
  expect(colours.map(BlockColour.lifted)).toEqual(colours)
})

it('raises every goal marker to be seen on the dark strip', () => {
  const [black, navy, pale] = [0x000000, 0x001f5b, 0xffe667].map((value) =>
    OKLCH.fromRGB(StripMarkerColour.lifted(RGB.fromHex(value))),
  )
  expect(black!.l).toBeCloseTo(0.7, 3)
  expect(OKLCH.isChromatic(black!)).toBe(false)
  expect(navy!.l).toBeCloseTo(0.7, 3)
  expect(navy!.h).toBeCloseTo(260.91, 1)
  expect(pale!.l).toBeCloseTo(OKLCH.fromRGB(RGB.fromHex(0xffe667)).l, 4)
})

it('writes on a block in the colour that reads', () => {
  const [grey, red] = [RGB.fromHex(0x767676), RGB.fromHex(0xe5383b)]
  expect([grey, red].map(BlockTextColour.on)).toEqual([Theme.paper, Theme.ink])
  expect([grey, red].map((fill) => BlockTextColour.stroke(fill, true))).toEqual([Theme.ink, Theme.paper])
  expect(BlockTextColour.stroke(grey, false)).toBeUndefined()
  expect(BlockTextColour.stroke(Theme.ink, true)).toBeUndefined()
})
