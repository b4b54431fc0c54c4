import { ClipboardItem, clipboard } from 'electron'
import type { ShareCardJob } from '../../shared/ShareCardJob'
import type { ShareCardCopier } from '../api/ApiContext'

/** Puts share cards on the clipboard. `render` gives a card as a PNG image, or nothing where it can't be drawn. */
export function shareCardCopier(
  render: (job: ShareCardJob) => Promise<Buffer<ArrayBuffer> | undefined>,
  log: (line: string) => void,
): ShareCardCopier {
  return {
    async copy(job) {
      const image = await render(job)
      if (!image) return false
      try {
        await clipboard.write([new ClipboardItem({ 'image/png': new Blob([image]) })])
        return true
      } catch (error) {
        log(`Copying the share card to the clipboard failed: ${error}`)
        return false
      }
    },
  }
}
