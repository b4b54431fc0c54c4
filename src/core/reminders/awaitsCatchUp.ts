import type { ShieldState } from '../settings/ShieldState'

/** Whether the person means to watch the match later, and so is not to be called to it. */
export function awaitsCatchUp(eventId: string, { catchUp, watched }: ShieldState): boolean {
  return catchUp.has(eventId) && !Object.hasOwn(watched, eventId)
}
