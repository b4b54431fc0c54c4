import type { Event } from '../../../../core/model/Event'
import type { Sport } from '../../../../core/model/Sport'
import { BlockColour } from '../../../../core/theme/BlockColour'
import { BlockTextColour } from '../../../../core/theme/BlockTextColour'
import { IdentityLookup } from '../../../../core/theme/IdentityLookup'
import { IdentityResolver } from '../../../../core/theme/IdentityResolver'
import { RGB } from '../../../../core/theme/RGB'
import type { Side } from '../../components/identity/Side'
import { imageURL } from '../snapshot/rebuild'

/** Stands in for a side that has no colour. */
const neutral: RGB = { r: 0.23, g: 0.23, b: 0.23 }

/** One side as rows and plates draw it. */
export function rowTeam(
  name: string,
  colour: RGB | undefined,
  crestPath: string | undefined,
  base: string,
): Side {
  const fill = colour ?? neutral
  const crest = imageURL(base, crestPath)
  return { name, primary: hex(fill), ink: hex(BlockTextColour.on(fill)), ...(crest && { crest }) }
}

/** A followed team's colours, without a match around it. */
export function teamColours(id: string, name: string, sport: Sport): { fill: string; ink: string } {
  const fill = BlockColour.lifted(BlockColour.base(IdentityResolver.team(id, name, sport)))
  return { fill: hex(fill), ink: hex(BlockTextColour.on(fill)) }
}

/** The colours of a match's two sides, kept apart from each other. */
export function blockColours(event: Event): { home: RGB | undefined; away: RGB | undefined } {
  const { homeBlock, awayBlock } = IdentityLookup.coloursForEvent(undefined, event)
  return { home: homeBlock, away: awayBlock }
}

/** "#RRGGBB", the form in which every page writes colours. */
export function hex({ r, g, b }: RGB): string {
  return RGB.hexString({ r: shown(r), g: shown(g), b: shown(b) })
}

/** Colour arithmetic may end a little outside of what a screen shows. */
function shown(channel: number): number {
  return Math.min(1, Math.max(0, channel))
}
