import { isObject } from '../core/json/codec'
import type { ArtworkImage } from '../core/networking/ArtworkMemory'
import type { ShareCard } from '../core/ui/match/ShareCard'

/** What the hidden page draws for "Copy as image". It knows nothing else. */
export interface ShareCardJob {
  card: ShareCard
  /** The crests as data addresses. */
  homeCrest?: string
  awayCrest?: string
}

/** In the card's own pixels; the picture is twice as large. */
export const shareCardSize = { width: 1200, height: 630 } as const
export const shareCardPixels = { width: 2400, height: 1260 } as const

const imageType = /^image\/[a-z\d.+-]+$/i
const imageAddress = /^data:image\/[a-z\d.+-]+;base64,[a-z\d+/=]+$/i

export function encodeShareCardJob({ card, homeCrest, awayCrest }: ShareCardJob): string {
  return JSON.stringify({ card, homeCrest, awayCrest })
}

/** A crest that is no picture is left out. */
export function decodeShareCardJob(text: string | undefined): ShareCardJob | undefined {
  const job = parsed(text)
  if (!isObject(job) || !isObject(job.card) || typeof job.card.homeName !== 'string') return undefined
  const { card, homeCrest, awayCrest } = job
  return {
    card: card as unknown as ShareCard,
    ...(isImageAddress(homeCrest) && { homeCrest }),
    ...(isImageAddress(awayCrest) && { awayCrest }),
  }
}

/** The image as a data address, which a page may draw without loading anything. */
export function crestDataUrl(image: ArtworkImage | undefined): string | undefined {
  if (!image || image.data.length === 0 || !imageType.test(image.contentType)) return undefined
  return `data:${image.contentType};base64,${base64(image.data)}`
}

/** In pieces: a function takes only so many arguments. */
function base64(bytes: Uint8Array): string {
  let binary = ''
  for (let start = 0; start < bytes.length; start += 8192) {
    binary += String.fromCharCode(...bytes.subarray(start, start + 8192))
  }
  return btoa(binary)
}

function parsed(text: string | undefined): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

function isImageAddress(value: unknown): value is string {
  return typeof value === 'string' && imageAddress.test(value)
}
