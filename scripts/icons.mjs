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
      ...scaled(name, `icons/${name}`, 16),
      ...scaled(name, `icons/linux/${name}`, 24),
    ]),
  ]
}

function scaled(drawing, name, size) {
  return Object.entries(scales).map(([suffix, scale]) => [
    `${name}${suffix}.png`,
    render(drawing, size * scale),
  ])
}

function render(drawing, width) {
  const svg = readFileSync(join(root, `resources/drawings/${drawing}.svg`))
  return new Resvg(svg, { fitTo: { mode: 'width', value: width } }).render().asPng()
}
