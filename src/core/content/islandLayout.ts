import { EsportsRenderer } from '../renderers/EsportsRenderer'
import { clockFaceAdvances, clockFaceFallbackAdvance, clockFontSize } from './clockFace'
import type { IslandContent } from './IslandContent'
import { IslandMetrics } from './IslandMetrics'

// Nothing here can measure a text, so every width is worked out from the characters.

/** The content with its wings as wide as their codes, digits and crests need. */
export function fitted(content: IslandContent): IslandContent {
  const { homeCode, homeScore, homeCrest, awayCode, awayScore, awayCrest } = content
  const tail = barTailWidth(content)
  const extra = extraRoom(content)
  return {
    ...content,
    leftWingWidth: wingWidth(homeCode, homeScore, homeCrest !== undefined, tail, extra),
    rightWingWidth: wingWidth(awayCode, awayScore, awayCrest !== undefined, tail, extra),
  }
}

export function wingWidth(
  code: string,
  scoreText: string | undefined,
  hasCrest: boolean,
  tail: number,
  extra = 0,
): number {
  const block = 24 + 8 * lengthOf(code) + 11 * lengthOf(scoreText ?? '')
  const width = tail + (hasCrest ? IslandMetrics.crestSlot : 0) + block + extra
  return Math.min(IslandMetrics.wingMax, Math.max(IslandMetrics.wing, width))
}

/** Two digits are counted at least, so that a wing doesn't grow at a team's tenth kill. */
function killsBoxWidth(kills: number): number {
  return 12 + 6 * Math.max(2, `${kills}`.length)
}

function tailWidth(clockText: string): number {
  return lengthOf(clockText) > 3 ? IslandMetrics.tailWide : IslandMetrics.tail
}

/** The tail as the bar draws it: "M2" for "Map 2" beside kills boxes. */
export function barClockText({ clockText, reservesKills }: IslandContent): string {
  return reservesKills ? EsportsRenderer.abbreviatePeriod(clockText) : clockText
}

function barTailWidth({ clockText, reservesKills }: IslandContent): number {
  return reservesKills ? IslandMetrics.tail : tailWidth(clockText)
}

/** Whether the text fits the widest tail at the size of the clock's face. */
export function clockFits(text: string): boolean {
  let width = 0
  for (const character of text) width += clockFaceAdvances.get(character) ?? clockFaceFallbackAdvance
  return width * clockFontSize <= (IslandMetrics.tailWide - 2 * tailPadding) * 1000
}

/** Only a status in words may be drawn smaller to fit; a time keeps its size. */
export function clockMayScale(clockText: string): boolean {
  return !hasNumber(clockText)
}

export function hasNumber(text: string): boolean {
  return /\p{N}/u.test(text)
}

const tailPadding = 4

function extraRoom({ sport, reservesKills, homeKills = 0, awayKills = 0 }: IslandContent): number {
  const killsBox = reservesKills ? killsBoxWidth(Math.max(homeKills, awayKills)) : 0
  return killsBox + (sport === 'tennis' ? IslandMetrics.servingDotRoom : 0)
}

/** In code points. */
function lengthOf(text: string): number {
  return [...text].length
}
