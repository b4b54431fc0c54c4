// Saves a picture of every window of the app that was started last, and one of the whole screen, to out/pictures.
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { latestAddress } from './display.mjs'
import { Screen } from './Screen.mjs'
import { root } from './setup.mjs'

const address = process.env.DISPLAY ?? latestAddress()
if (!address) {
  console.error('Tallyfin is not running here: start it with `npm start`.')
  process.exit(1)
}
const folder = join(root, 'out/pictures')
mkdirSync(folder, { recursive: true })
const screen = await Screen.connect(address)
save('screen', await screen.picture())
for (const [index, window] of (await screen.windows()).entries()) {
  save(`window-${index + 1}`, await screen.picture(window), window.title)
}
screen.close()

function save(name, png, title = '') {
  const path = join(folder, `${name}.png`)
  writeFileSync(path, png)
  console.log(title ? `${path}  ${title}` : path)
}
