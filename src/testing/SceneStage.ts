/*
 * Runs a PresentationCoordinator on a clock turned by hand, over stores that keep nothing on disk.
 * A test alters settings with change, makes matches known with know and hands over moments with
 * tell; the ids of what the coordinator announces gather in announced. The coordinator gets
 * getters and callbacks instead of values, so later changes to knownEvents, colours and
 * reduceMotion reach it whenever it reads them.
 */
import { PresentationCoordinator } from '../core/animations/PresentationCoordinator'
import { Emitter } from '../core/base/Emitter'
import { FollowStore } from '../core/follows/FollowStore'
import type { Event } from '../core/model/Event'
import type { SportsMoment } from '../core/moments/SportsMoment'
import type { AppSettings } from '../core/settings/AppSettings'
import { SettingsStore } from '../core/settings/SettingsStore'
import { SnapshotStore } from '../core/snapshot/SnapshotStore'
import type { MatchColours } from '../core/theme/MatchColours'
import { HandClock } from './HandClock'
import { kickOff } from './match'
import { memoryFile } from './memoryFile'

/** Everything that the scenes of one person depend on, on one clock. */
export class SceneStage {
  readonly clock = new HandClock(kickOff)
  readonly settings = new SettingsStore(memoryFile, kickOff)
  readonly follows = new FollowStore(memoryFile, kickOff)
  readonly snapshot = new SnapshotStore(memoryFile, kickOff)
  readonly coordinator: PresentationCoordinator
  /** What a screen reader was told of. */
  readonly announced: string[] = []
  knownEvents: Readonly<Record<string, Event>> = {}
  colours: MatchColours = {}
  reduceMotion = false
  private readonly changes = new Emitter()

  /**
   * Field initialisers run before this body, so the clock and the stores handed over here already
   * exist.
   */
  constructor() {
    this.coordinator = new PresentationCoordinator({
      settings: this.settings,
      follows: this.follows,
      snapshot: this.snapshot,
      state: this.state(),
      now: this.clock.now,
      schedule: this.clock.schedule,
      announce: ({ id }) => this.announced.push(id),
      readReduceMotion: () => this.reduceMotion,
    })
    // No scene plays in the tray.
    this.coordinator.menuAvailable = false
    this.coordinator.start()
  }

  change(fields: Partial<AppSettings>): void {
    // Assigns a whole new object: a field left out keeps its value, but one given as undefined
    // overwrites it.
    this.settings.settings = { ...this.settings.settings, ...fields }
  }

  /** The app learns of new copies of matches. */
  know(...events: Event[]): void {
    // Of two copies with the same id the later one wins, and matches known before stay.
    this.knownEvents = {
      ...this.knownEvents,
      ...Object.fromEntries(events.map((event) => [event.id, event])),
    }
    // Comes after the replacement, so that a listener reading knownEvents finds the new copies.
    this.changes.emit()
  }

  /** Moments of matches that the person follows. */
  tell(...moments: SportsMoment[]): void {
    const accepted = moments.map((moment) => ({ moment, reasons: new Set(['matchFollow' as const]) }))
    this.coordinator.accept(accepted, this.clock.now())
  }

  private state() {
    // Inside the getter, this would be the returned object, so the stage needs a name of its own.
    const stage = this
    return {
      get knownEvents() {
        return stage.knownEvents
      },
      playerStatus: {},
      artworkKinds: ['teams'],
      playerPhotoPaths: {},
      colours: () => stage.colours,
      onChange: (listener: () => void) => stage.changes.on(listener),
    }
  }
}
