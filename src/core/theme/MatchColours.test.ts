/*
 * Checks that the two sides of a match can be told apart wherever their colours are drawn: as
 * blocks, in scenes and as pips. `MatchColours.resolve` gives each side a fill, its kit's primary
 * as it is, and a block, which may be changed to avoid a clash; the scene and pip colours are then
 * derived from that result. The first cases pin single rules, and a run over all pairs of known
 * teams looks for exceptions.
 */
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
  // A white kit with a chromatic second colour takes that one for its block. Without one, the
  // lightness of the second colour decides: black gives ink, while the light grey 0xAAAAAA gives
  // paper. Where both sides arrive at the same neutral, the home side keeps it and the away side
  // gets the opposite.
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
    // The fill has to be the very object from the kit: avoiding a clash may change the block only.
    expect(colours.homeFill).toBe(home.primary)
    expect(colours.awayFill).toBe(away.primary)
  })

  it('takes the away second colour where that stands apart, raised off the plate', () => {
    // The away primary is a second red, so its navy is used. That is darker than the minimum
    // lightness of 0.4 and is raised to exactly that, with its hue kept.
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
    // The away red leans to the negative side of the home hue, so it is turned on to 40 degrees
    // that way. Two equal kits lean neither way and turn to the positive side.
    expect(OKLCH.signedHueDelta(homeHue, turned.h)).toBeCloseTo(-40, 1)
    expect(turned.l).toBeCloseTo(OKLCH.fromRGB(away.primary).l, 3)
    const twin = OKLCH.fromRGB(MatchColours.resolve(away, away).awayBlock!)
    expect(OKLCH.signedHueDelta(OKLCH.fromRGB(away.primary).h, twin.h)).toBeCloseTo(40, 1)
  })

  describe('of any two known clubs', () => {
    const teams = CuratedTeams.all.map(({ names, sport }) => ({
      name: names[0]!,
      identity: IdentityResolver.team('', names[0]!, sport),
    }))
    // Pairs each team with every team, itself included and across sports. Both orders are tried,
    // because it is the away side that gives way in a clash.
    const pairsWith = (isMistaken: (colours: MatchColours) => boolean) =>
      teams.flatMap((home) =>
        teams
          .filter((away) => isMistaken(MatchColours.resolve(home.identity, away.identity)))
          .map((away) => `${home.name} v ${away.name}`),
      )
    // A grey and a real colour are never alike. Two real colours are compared by hue alone,
    // however much their lightness differs, and two neutrals by lightness: white and black lie
    // about 1 apart, far beyond 0.15.
    const alike = (one: RGB | undefined, other: RGB | undefined) => {
      const [a, b] = [OKLCH.fromRGB(one!), OKLCH.fromRGB(other!)]
      if (OKLCH.isChromatic(a) !== OKLCH.isChromatic(b)) return false
      return OKLCH.isChromatic(a) ? OKLCH.hueDistance(a.h, b.h) < 29.9 : Math.abs(a.l - b.l) < 0.15
    }

    it('has blocks that differ', () => {
      expect(pairsWith(({ homeBlock, awayBlock }) => alike(homeBlock, awayBlock))).toEqual([])
    })

    it('draws neither in a scene as the other one, nor as the other one’s block', () => {
      const mistaken = pairsWith((colours) => {
        const { homeColour, awayColour } = MatchColours.sceneColours(colours)
        // Scene colours are already raised for the dark strip, so the blocks are raised the same
        // way before they are compared. A side may resemble its own block, which is why only the
        // crosswise pairs count.
        const [homeBlock, awayBlock] = [colours.homeBlock!, colours.awayBlock!].map(StripMarkerColour.lifted)
        return alike(homeColour, awayColour) || alike(homeColour, awayBlock) || alike(awayColour, homeBlock)
      })
      expect(mistaken).toEqual([])
    })
  })

  it('gives an unknown side no colour, and a pip the colour of its block', () => {
    const home = kit(0, 0xffffff)
    // Neither colour of this kit is chromatic, so the white second colour decides on a paper block
    // while the fill stays black.
    expect(MatchColours.resolve(home, undefined)).toEqual({ homeBlock: Theme.paper, homeFill: Theme.ink })
    expect(MatchColours.resolve(undefined, undefined)).toEqual({})
    expect(MatchColours.pipColours(MatchColours.resolve(home, undefined))).toEqual({
      homeBlock: Theme.paper,
      homeFill: Theme.paper,
    })
    // A pip takes its colour from the block; a fill without a block gives none.
    expect(MatchColours.pipColours({ awayFill: Theme.paper })).toEqual({})
  })

  // The last two columns name the field that each side's scene colour comes from. Black and grey
  // need their blocks because raising black to lightness 0.7 brings it to about that of 0x9E9E9E.
  // In the third case the kits differ, but the away red would look like the home side's red block.
  it.each([
    ['red and blue', kit(0xe30613, 0xffffff), kit(0x0057b8, 0xffffff), 'homeFill', 'awayFill'],
    ['two reds', kit(0xe30613, 0xffffff), kit(0xc8102e, 0x001f5b), 'homeFill', 'awayBlock'],
    [
      'a white kit with red against red',
      kit(0xffffff, 0xe4002b),
      kit(0xe30613, 0x0057b8),
      'homeFill',
      'awayBlock',
    ],
    ['two white kits', kit(0xffffff, 0), kit(0xffffff, 0), 'homeBlock', 'awayFill'],
    ['black and grey', kit(0, 0xe4002b), kit(0x9e9e9e, 0x0057b8), 'homeBlock', 'awayBlock'],
  ] as const)(
    'draws scenes of %s in the kits, unless they tell of the wrong side',
    (_, home, away, homeOwn, awayOwn) => {
      const colours = MatchColours.resolve(home, away)
      expect(MatchColours.sceneColours(colours)).toEqual({
        homeColour: StripMarkerColour.lifted(colours[homeOwn]!),
        awayColour: StripMarkerColour.lifted(colours[awayOwn]!),
      })
    },
  )
})

it('keeps a colour as it is once it stands off the plate', () => {
  // Red is light enough already; black and dark grey are below the minimum but have no hue, so
  // they stay.
  const colours = [0xe30613, 0x000000, 0x222222].map(RGB.fromHex)
  expect(colours.map(BlockColour.lifted)).toEqual(colours)
})

it('raises every goal marker to be seen on the dark strip', () => {
  const [black, navy, pale] = [0x000000, 0x001f5b, 0xffe667].map((value) =>
    OKLCH.fromRGB(StripMarkerColour.lifted(RGB.fromHex(value))),
  )
  // Unlike a block, a marker is raised even when it is black, and it must come out grey, without a
  // hue.
  expect(black!.l).toBeCloseTo(0.7, 3)
  expect(OKLCH.isChromatic(black!)).toBe(false)
  expect(navy!.l).toBeCloseTo(0.7, 3)
  expect(navy!.h).toBeCloseTo(260.91, 1)
  expect(pale!.l).toBeCloseTo(OKLCH.fromRGB(RGB.fromHex(0xffe667)).l, 4)
})

it('writes on a block in the colour that reads', () => {
  // White and black stand at about 4.54 and 4.62 to 1 against the grey, and at 4.23 and 4.96
  // against the red. The limit of 4.4 gives the grey white text and the red black text; as all
  // four ratios are below 5, both also get an outline in the opposite colour.
  const [grey, red] = [RGB.fromHex(0x767676), RGB.fromHex(0xe5383b)]
  expect([grey, red].map(BlockTextColour.on)).toEqual([Theme.paper, Theme.ink])
  expect([grey, red].map((fill) => BlockTextColour.stroke(fill, true))).toEqual([Theme.ink, Theme.paper])
  expect(BlockTextColour.stroke(grey, false)).toBeUndefined()
  expect(BlockTextColour.stroke(Theme.ink, true)).toBeUndefined()
})
