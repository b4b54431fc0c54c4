/*
 * Shows the maps of a series as tiles that drop into a tray and are then clamped. `tilesOf` picks
 * how many tiles there are and which side they come from, and `layoutOf` fits the tile size to
 * that count. The tray, the tiles' resting places and the clamp's height all follow from this one
 * layout. The last tile has landed by 0.57, just before the clamp starts down at 0.58.
 */
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { CGRect, type CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { stageScene } from '../../stageScene'
import { mapsWon } from '../mapsWon'
import { winnerColour } from '../winnerColour'

const beats = {
  /** The first tile slides in over this; the last one starts `spread` later. */
  firstTile: [0.05, 0.35],
  spread: 0.22,
  drive: [0.58, 0.76],
  bite: [0.76, 0.9],
} as const

const marks = {
  smallestStage: 40,
  tiles: { most: 7, gap: 4, smallest: 4, largest: 16, ofHeight: 0.2, corner: 2.5, lower: 10, aside: 30 },
  tray: { play: 3, wall: 6, base: 6, under: 1.5, walled: 0.55, slots: 2 },
  clamp: { pad: 5, stem: 5, corner: 2, above: 1.5, bite: 1.5, hidden: -7 },
}

/** The winner's maps slide into a tray one by one, and a clamp comes down and holds them. */
export const CS2SeriesResultScene = stageScene({
  name: 'motion',
  draw(context, size, t, presentation) {
    if (Math.min(size.width, size.height) <= marks.smallestStage) return
    const { count, from } = tilesOf(presentation)
    const fill = winnerColour(presentation)
    const { tile, row, top, middle } = layoutOf(size, count)
    const { tiles, clamp } = marks
    // Centres the tiles themselves, not the slots, so a single tile rests in the middle of a tray
    // made for two.
    const first = middle - (count * (tile + tiles.gap) - tiles.gap) / 2

    context.fill(trayUnder(middle, top, tile, row), inks.muted)

    for (let index = 0; index < count; index += 1) {
      // Spreads the starts evenly: three tiles start 0, 0.11 and 0.22 later. The check avoids a
      // division by zero for a single tile.
      const later = count > 1 ? (beats.spread * index) / (count - 1) : 0
      const slide = cubic.out(segment(t, beats.firstTile[0] + later, beats.firstTile[1] + later))
      const x = first + index * (tile + tiles.gap) + from * tiles.aside * (1 - slide)
      // Starts wholly above the stage, with the gap to spare.
      const y = mix(-tile - tiles.gap, top, slide)
      const shape = Path.roundedRect(new CGRect(x, y, tile, tile), tiles.corner)
      if (fill) context.fill(shape, fill)
      context.stroke(shape, inks.fg, fill ? 1.5 : 2)
    }

    // The pad rests 1.5 above the tiles. The bite is also 1.5, so at its full depth the pad's
    // lower edge just meets their top.
    const held = top - clamp.above - clamp.pad
    const drive = cubic.in(segment(t, ...beats.drive))
    const pad = mix(clamp.hidden, held, drive) + clamp.bite * pulse(t, ...beats.bite)
    // The pad starts above the stage at -7, where the stem would otherwise get a negative height.
    const stem = new CGRect(middle - clamp.stem / 2, 0, clamp.stem, Math.max(0, pad))
    context.fill(Path.rect(stem), inks.muted)
    context.fill(Path.roundedRect(new CGRect(middle - row / 2, pad, row, clamp.pad), clamp.corner), inks.fg)
  },
})

/** The winner's maps, from the winner's side. Without a winner all that were played, straight from above. */
function tilesOf({ entry }: ScenePresentation): { count: number; from: -1 | 0 | 1 } {
  const { home, away } = mapsWon(entry)
  const most = (maps: number) => Math.min(marks.tiles.most, maps)
  if (entry.side === 'home') return { count: most(home), from: -1 }
  if (entry.side === 'away') return { count: most(away), from: 1 }
  return { count: most(home + away), from: 0 }
}

/**
 * The width term keeps 40 points free, of which the tray's walls and play take 18. At 150 by 78
 * with three tiles the height decides: the tile is 15.6 and the row 54.8. With no tiles the row
 * still has two slots, so an empty tray and its clamp keep a sensible width.
 */
function layoutOf({ width, height }: CGSize, count: number) {
  const { gap, smallest, largest, ofHeight, lower } = marks.tiles
  const slots = Math.max(count, marks.tray.slots)
  const gaps = (slots - 1) * gap
  const tile = Math.max(smallest, Math.min(largest, ofHeight * height, (width - 40 - gaps) / slots))
  return { tile, row: slots * tile + gaps, top: height / 2 - tile / 2 + lower, middle: width / 2 }
}

function trayUnder(middle: number, top: number, tile: number, row: number): Path {
  const { play, wall, base, under, walled } = marks.tray
  const inner = row / 2 + play
  const floor = top + tile + under
  // The walls rise just over half a tile above the floor, so the tiles stay visible over the rim.
  const rim = floor - walled * tile
  return Path.build((path) => {
    path.addRect(new CGRect(middle - inner - wall, floor, 2 * (inner + wall), base))
    for (const left of [middle - inner - wall, middle + inner]) {
      // Each wall reaches down to the underside of the base, which closes the tray's outer
      // corners.
      path.addRect(new CGRect(left, rim, wall, floor + base - rim))
    }
  })
}
