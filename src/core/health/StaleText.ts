import { SECOND } from '../time/iso'

/** Tells that the scores on screen may be old. */
export const StaleText = {
  /** Seconds after which data counts as old though nothing went wrong. */
  ageThreshold: 600,

  /** "Updated 12 min ago", "Offline, updated 2 h ago", or nothing while the data is fresh. */
  make(updatedAt: number | undefined, isStale: boolean, isOffline: boolean, now: number): string | undefined {
    if (updatedAt === undefined) return isOffline ? 'Offline' : undefined
    const age = (now - updatedAt) / SECOND
    if (!isStale && !isOffline && age <= StaleText.ageThreshold) return undefined
    return `${isOffline ? 'Offline, updated' : 'Updated'} ${StaleText.ago(age)}`
  },

  ago(seconds: number): string {
    const minutes = Math.floor(seconds / 60)
    if (minutes < 1) return 'just now'
    if (minutes < 60) return `${minutes} min ago`
    const hours = Math.floor(minutes / 60)
    return hours < 48 ? `${hours} h ago` : `${Math.floor(hours / 24)} days ago`
  },
}
