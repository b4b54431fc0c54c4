import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { MINUTE } from '../../../core/time/iso'
import type { WatchedPowerSource } from './PowerSource'

/** Reads the power supplies that the kernel lists. It has no events, so they are read again while someone listens. */
export class LinuxPowerSource implements WatchedPowerSource {
  static readonly pollMs = MINUTE

  private readonly listeners = new Set<(onMains: boolean) => void>()
  private poll: NodeJS.Timeout | undefined
  private last = true

  constructor(private readonly folder = '/sys/class/power_supply') {}

  get onMains(): boolean {
    return linuxOnBattery(this.folder) !== true
  }

  onChange(listener: (onMains: boolean) => void): () => void {
    // The same function may listen twice.
    const own = (onMains: boolean) => listener(onMains)
    this.listeners.add(own)
    if (!this.poll) {
      this.last = this.onMains
      this.poll = setInterval(() => this.check(), LinuxPowerSource.pollMs)
      this.poll.unref()
    }
    return () => {
      this.listeners.delete(own)
      if (this.listeners.size > 0) return
      clearInterval(this.poll)
      this.poll = undefined
    }
  }

  private check(): void {
    const { onMains } = this
    if (onMains === this.last) return
    this.last = onMains
    for (const listener of [...this.listeners]) listener(onMains)
  }
}

/** Whether the computer runs on a battery; nothing where its power supplies can't be listed. */
export function linuxOnBattery(folder: string): boolean | undefined {
  let names: string[]
  try {
    names = readdirSync(folder)
  } catch {
    return undefined
  }
  const supplies = names.map((name) => {
    const fact = (file: string) => readFact(join(folder, name, file))
    return { type: fact('type'), online: fact('online'), scope: fact('scope'), status: fact('status') }
  })
  if (supplies.some(({ type, online }) => type === 'Mains' && online === '1')) return false
  return supplies.some(
    // The battery of a mouse or a headset says nothing about the computer.
    ({ type, scope, status }) =>
      type === 'Battery' && scope?.toLowerCase() !== 'device' && status === 'Discharging',
  )
}

function readFact(path: string): string | undefined {
  try {
    return readFileSync(path, 'utf8').trim()
  } catch {
    return undefined
  }
}
