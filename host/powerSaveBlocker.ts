import { record } from './records'

const held = new Set<number>()
let last = 0

/** Keeps account of the holds; the machine sleeps when it likes. */
export const powerSaveBlocker = {
  start(type: string): number {
    last += 1
    held.add(last)
    record('powerSaveBlocker.start', type)
    return last
  },

  stop: (id: number): boolean => held.delete(id),

  isStarted: (id: number): boolean => held.has(id),
}
