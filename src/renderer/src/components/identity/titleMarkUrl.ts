import { lookUp } from '../../../../core/base/lookUp'
import { SportMark } from '../../../../core/renderers/SportMark'

const images = import.meta.glob<string>('../../../../../resources/titles/*.svg', {
  eager: true,
  import: 'default',
  query: '?url',
})
const addresses = Object.fromEntries(Object.entries(images).map(([path, address]) => [fileOf(path), address]))

/** The address of a game's drawing, by its name among the sport marks. It is black on nothing. */
export function titleMarkUrl(asset: string): string | undefined {
  return lookUp(addresses, fileOf(SportMark.assetFile(asset)))
}

function fileOf(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1)
}
