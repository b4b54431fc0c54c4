import { inflateSync } from 'node:zlib'
import type { Rectangle } from 'electron'

/**
 * The rectangles that together cover the solid pixels of a picture, as the browser writes its PNGs.
 * Solid is what is at least half as dense as the densest pixel, so that a page which is faint
 * throughout or fades in is there all the same.
 */
export function outlineOf(png: Buffer): Rectangle[] {
  const width = png.readUInt32BE(16)
  const height = png.readUInt32BE(20)
  const colourWithAlpha = 6
  // The browser leaves the fourth byte out where every pixel is solid.
  if (png[25] !== colourWithAlpha) return [{ x: 0, y: 0, width, height }]
  const rows = alphaOf(png, width, height)
  const solid = Math.max(1, rows.reduce((most, alpha) => Math.max(most, alpha), 0) / 2)
  const done: Rectangle[] = []
  let open: Rectangle[] = []
  for (let y = 0; y < height; y += 1) {
    const runs = runsOf(rows.subarray(y * width, (y + 1) * width), solid)
    open = runs.map(([x, end]) => {
      const above = open.find((one) => one.x === x && one.width === end - x && one.y + one.height === y)
      if (above) {
        above.height += 1
        return above
      }
      const begun = { x, y, width: end - x, height: 1 }
      done.push(begun)
      return begun
    })
  }
  return done
}

function runsOf(row: Uint8Array, solid: number): [number, number][] {
  const runs: [number, number][] = []
  let start = -1
  for (let x = 0; x <= row.length; x += 1) {
    const isSolid = x < row.length && row[x]! >= solid
    if (isSolid && start < 0) start = x
    if (!isSolid && start >= 0) {
      runs.push([start, x])
      start = -1
    }
  }
  return runs
}

/** Undoes the row filters of a PNG with four bytes a pixel, and keeps the fourth. */
function alphaOf(png: Buffer, width: number, height: number): Uint8Array {
  const data: Buffer[] = []
  for (let at = 8; at < png.length; at += 12 + png.readUInt32BE(at)) {
    if (png.toString('latin1', at + 4, at + 8) === 'IDAT')
      data.push(png.subarray(at + 8, at + 8 + png.readUInt32BE(at)))
  }
  const filtered = inflateSync(Buffer.concat(data))
  const rows = new Uint8Array(width * height)
  for (let y = 0; y < height; y += 1) {
    const line = y * (width * 4 + 1)
    const filter = filtered[line]
    const to = y * width
    for (let x = 0; x < width; x += 1) {
      const left = x > 0 ? rows[to + x - 1]! : 0
      const up = y > 0 ? rows[to + x - width]! : 0
      const corner = x > 0 && y > 0 ? rows[to + x - width - 1]! : 0
      rows[to + x] = filtered[line + 1 + x * 4 + 3]! + predicted(filter, left, up, corner)
    }
  }
  return rows
}

function predicted(filter: number | undefined, left: number, up: number, corner: number): number {
  if (filter === 1) return left
  if (filter === 2) return up
  if (filter === 3) return (left + up) >> 1
  if (filter !== 4) return 0
  const guess = left + up - corner
  const [toLeft, toUp, toCorner] = [left, up, corner].map((one) => Math.abs(guess - one)) as [
    number,
    number,
    number,
  ]
  if (toLeft <= toUp && toLeft <= toCorner) return left
  return toUp <= toCorner ? up : corner
}
