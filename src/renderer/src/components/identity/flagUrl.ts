import { lookUp } from '../../../../core/base/lookUp'

const images = import.meta.glob<string>('../../../../../resources/flags/*.svg', {
  eager: true,
  import: 'default',
  // Hundreds of pictures, of which a page shows a handful.
  query: '?url&no-inline',
})
const addresses = Object.fromEntries(
  Object.entries(images).map(([path, address]) => [path.slice(path.lastIndexOf('/') + 1), address]),
)

/** The address of an installed flag image, by its file's name. */
export function flagUrl(file: string): string | undefined {
  return lookUp(addresses, file)
}
