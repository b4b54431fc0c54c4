/*
 * Turns the segments of a series into small marks with a label, the winner's colour and a state,
 * in the order of the segments.
 */
import type { Event } from '../model/Event'
import { EsportsRenderer } from '../renderers/EsportsRenderer'
import type { SportRenderer } from '../renderers/SportRenderer'
import { RenderText } from '../text/RenderText'
import type { MatchColours } from '../theme/MatchColours'
import type { RGB } from '../theme/RGB'
import { LiveStatsText } from './LiveStatsText'

/** One map or game of a series. */
export interface SeriesPip {
  /** The segment's index. */
  id: number
  label: string
  detail?: string
  /** The winner's colour. */
  fill?: RGB
  isLive: boolean
  isScheduled: boolean
}

export const SeriesPips = {
  /** Compact pips carry short labels and no details. */
  model(
    match: Event,
    renderer: SportRenderer,
    { homeFill, awayFill }: MatchColours,
    isCompact: boolean,
    showsKills = false,
  ): SeriesPip[] {
    // Labels are matched to segments by position and not by index, so the renderer's list has to
    // follow the order of match.segments.
    const labels = renderer.segmentLabels(match)
    return match.segments.map((segment, position) => {
      const { index, name, home, away, winnerSide, status } = segment
      const label = labels[position] ?? ''
      // Unknown parts are undefined, false or empty and are filtered out before joining, so a
      // detail never has stray spaces.
      const parts = [
        name,
        home !== undefined && away !== undefined && RenderText.score({ home, away }),
        showsKills && LiveStatsText.kills(segment),
      ]
      const detail = isCompact ? '' : parts.filter(Boolean).join(' ')
      // Without a winner, or without a colour for the winning side, the fill is left out
      // altogether.
      const fill = winnerSide && (winnerSide === 'home' ? homeFill : awayFill)
      return {
        id: index,
        label: isCompact ? EsportsRenderer.abbreviatePeriod(label) : label,
        ...(detail !== '' && { detail }),
        ...(fill && { fill }),
        isLive: status === 'live',
        isScheduled: status === 'scheduled',
      }
    })
  },
}
