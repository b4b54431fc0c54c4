import { lookUp } from '../base/lookUp'
import type { Event } from '../model/Event'
import type { AlarmPanelActions, AlarmPanelModel, AlarmPanelPresenting } from './AlarmPanelModel'
import { AlarmSound, type AlarmSounding } from './AlarmSound'

interface Deps {
  readonly panel: AlarmPanelPresenting
  readonly sound: AlarmSounding
  /** What the panel says of these matches. */
  readonly modelOf: (matches: readonly Event[]) => AlarmPanelModel
  readonly answers: AlarmPanelActions
  /** The match's own sound. */
  readonly soundName: (match: Event) => string | undefined
  /** Given each match that starts to ring. */
  readonly onRing: (match: Event) => void
  readonly onChange: (isRinging: boolean) => void
}

/** Seconds. */
const loopCap = 120

/** The alarms that ring at the same time: one panel and one sound for all of them. */
export class AlarmRinging {
  /** The panel names the first: the one whose sound began to play. */
  private readonly matches = new Map<string, Event>()
  /** Where the first one can be watched. */
  private url?: string

  constructor(private readonly deps: Deps) {}

  get ids(): string[] {
    return [...this.matches.keys()]
  }

  get all(): Event[] {
    return [...this.matches.values()]
  }

  get first(): Event | undefined {
    return this.matches.values().next().value
  }

  get watchURL(): string | undefined {
    return this.url
  }

  has(eventId: string): boolean {
    return this.matches.has(eventId)
  }

  /** What is over has nothing to ring for. */
  refresh(copies: Readonly<Record<string, Event>>): void {
    for (const [id, match] of [...this.matches]) {
      const copy = lookUp(copies, id) ?? match
      const { phase } = copy.status
      if (phase === 'finished' || phase === 'cancelled') this.end(id)
      else this.matches.set(id, copy)
    }
  }

  /** Those that ring already are left alone. */
  join(due: readonly Event[]): void {
    const { sound, soundName, onRing, onChange } = this.deps
    const joining = due.filter(({ id }) => !this.matches.has(id))
    const [first] = joining
    if (!first) return
    // One that joins leaves a sound alone that still loops, but never rings silent; then the panel is about it.
    const isSilent = !sound.isLooping
    const earlier = [...this.matches.values()]
    this.matches.clear()
    for (const match of isSilent ? [...joining, ...earlier] : [...earlier, ...joining]) {
      this.matches.set(match.id, match)
    }
    this.showPanel()
    if (isSilent) sound.startLoop(soundName(first) ?? AlarmSound.bell, loopCap)
    for (const match of joining) onRing(match)
    onChange(true)
  }

  /** The others go on. */
  end(eventId: string): void {
    if (!this.matches.delete(eventId)) return
    if (this.matches.size > 0) this.showPanel()
    else this.stopRinging()
  }

  stopRinging(): void {
    const { panel, sound, onChange } = this.deps
    this.matches.clear()
    this.url = undefined
    panel.hide()
    sound.stop()
    onChange(false)
  }

  private showPanel(): void {
    const { panel, modelOf, answers } = this.deps
    const model = modelOf([...this.matches.values()])
    this.url = model.watch?.url
    panel.show(model, answers)
  }
}
