import { MINUTE } from '../time/iso'

/** The time left until a start. */
export const Countdown = {
  /** "48m", "2h 14m", "2d 4h"; nothing once the start has come. */
  text(start: number, now: number): string | undefined {
    if (start <= now) return undefined
    const minutes = Math.ceil((start - now) / MINUTE)
    const hours = Math.floor(minutes / 60)
    if (hours === 0) return `${minutes}m`
    return hours < 24 ? `${hours}h ${minutes % 60}m` : `${Math.floor(hours / 24)}d ${hours % 24}h`
  },
}
