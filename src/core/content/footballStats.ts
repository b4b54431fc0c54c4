/*
 * Turns the live numbers of a football match into what the match page shows: a short glance of
 * paired numbers and the full rows of text, spoken words and bar share. Both walk a fixed list
 * whose order is the order on screen, and a statistic that lacks a side is dropped instead of
 * shown half empty. A row's texts may be rounded, but its bar is worked out from the raw values.
 */
import { LiveStats } from '../model/LiveStats'
import { oneDecimal, type Pair, pair, whole } from './statNumbers'

/** A statistic of the match page. `homeShare` is the home side's part of the bar, from 0 to 1. */
export interface StatRow {
  label: string
  home: string
  away: string
  spoken: string
  homeShare: number
}

interface GlanceStat {
  key: string
  label: string
  spoken: string
  unit: string
}

const glanceStats: readonly GlanceStat[] = [
  { key: 'possession', label: 'Possession', spoken: 'possession', unit: ' percent' },
  { key: 'shotsOnTarget', label: 'On target', spoken: 'shots on target', unit: '' },
  { key: 'shots', label: 'Shots', spoken: 'shots', unit: '' },
  { key: 'corners', label: 'Corners', spoken: 'corners', unit: '' },
]

/** In the order of a broadcast. */
const rowStats: readonly { key: string; label: string; text?: (value: number) => string | undefined }[] = [
  { key: 'possession', label: 'Possession', text: percent },
  { key: 'shots', label: 'Shots' },
  { key: 'shotsOnTarget', label: 'Shots on target' },
  { key: 'xg', label: 'Expected goals', text: oneDecimal },
  { key: 'corners', label: 'Corners' },
  { key: 'fouls', label: 'Fouls' },
]

/** The two statistics that say most about a match, of those that are known. */
export function footballGlance(stats: LiveStats): (GlanceStat & { numbers: Pair })[] {
  // The cut to two comes after the gaps are dropped, so a later statistic moves up: without
  // possession, the glance is shots on target and shots.
  return glanceStats
    .flatMap((stat) => {
      const numbers = pair(stats, stat.key)
      return numbers ? [{ ...stat, numbers }] : []
    })
    .slice(0, 2)
}

export function footballRows(stats: LiveStats): StatRow[] {
  return rowStats.flatMap(({ key, label, text = plain }) => {
    const line = LiveStats.line(stats, key)
    // Compared with undefined and not by truthiness, since 0 corners is a number worth a row.
    if (line?.home === undefined || line.away === undefined) return []
    const home = text(line.home)
    const away = text(line.away)
    // A formatter can still refuse a number that is there, and then the whole row goes.
    if (home === undefined || away === undefined) return []
    return [
      { label, home, away, spoken: `${label} ${home} to ${away}`, homeShare: share(line.home, line.away) },
    ]
  })
}

/**
 * 12 and 4 give 12 / 16 = 0.75. Two zeros split the bar in the middle, which also avoids 0 / 0.
 * The clamp matters only for a negative number: 3 and -1 would give 1.5.
 */
function share(home: number, away: number): number {
  const total = home + away
  return total > 0 ? Math.min(1, Math.max(0, home / total)) : 0.5
}

function plain(value: number): string | undefined {
  return whole(value)?.toString()
}

function percent(value: number): string | undefined {
  const number = whole(value)
  return number === undefined ? undefined : `${number}%`
}
