// The program's icons, drawn as SVG and rendered in the sizes that the desktops ask for.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { Resvg } from '@resvg/resvg-js'
import { root } from './setup.mjs'

/** How the platform names an image for displays that draw larger. */
const scales = { '': 1, '@1.25x': 1.25, '@1.5x': 1.5, '@2x': 2 }

/** Names and contents below the resources folder. */
export function iconFiles() {
  return [
    ['icons/app.png', render('app', 256)],
    ['icons/linux/512x512.png', render('app', 512)],
    ...scaled('badge-live', 'icons/badge-live', 16),
    ...['tray-idle', 'tray-live'].flatMap((name) => [
      [`icons/${name}.ico`, ico(name, [16, 20, 24, 28, 32, 40, 48])],
      ...scaled(name, `icons/${name}`, 16),
      ...scaled(name, `icons/linux/${name}`, 24),
    ]),
  ]
}

/** What only the packages for Windows need: the program's own icon and the Store's tiles, in pixels. */
export function windowsIconFiles() {
  return [
    ['icon.ico', ico('app', [16, 24, 32, 48, 64, 256])],
    ['appx/StoreLogo.png', tile(50, 50, 50)],
    ['appx/Square44x44Logo.png', tile(44, 44, 44)],
    ['appx/Square150x150Logo.png', tile(150, 150, 75)],
    ['appx/Wide310x150Logo.png', tile(310, 150, 75)],
  ]
}

/** A drawing in several sizes in one file: a list of where each begins, then each as PNG. */
function ico(drawing, sizes) {
  const pictures = sizes.map((size) => [size, render(drawing, size)])
  const list = Buffer.alloc(6 + 16 * pictures.length)
  list.writeUInt16LE(1, 2)
  list.writeUInt16LE(pictures.length, 4)
  let start = list.length
  pictures.forEach(([size, png], index) => {
    const at = 6 + 16 * index
    // One byte each for width and height, where 0 means 256.
    list.set([size % 256, size % 256, 0, 0, 1, 0, 32, 0], at)
    list.writeUInt32LE(png.length, at + 8)
    list.writeUInt32LE(start, at + 12)
    start += png.length
  })
  return Buffer.concat([list, ...pictures.map(([, png]) => png)])
}

/** The icon in the middle of an empty plate. */
function tile(width, height, size) {
  const icon = render('app', size).toString('base64')
  const place = `x="${(width - size) / 2}" y="${(height - size) / 2}" width="${size}" height="${size}"`
  return asPng(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <image ${place} href="data:image/png;base64,${icon}"/></svg>`)
}

function scaled(drawing, name, size) {
  return Object.entries(scales).map(([suffix, scale]) => [
    `${name}${suffix}.png`,
    render(drawing, size * scale),
  ])
}

function render(drawing, width) {
  return asPng(readFileSync(join(root, `resources/drawings/${drawing}.svg`)), width)
}

function asPng(svg, width) {
  const fitTo = width ? { mode: 'width', value: width } : { mode: 'original' }
  return new Resvg(svg, { fitTo }).render().asPng()
}
