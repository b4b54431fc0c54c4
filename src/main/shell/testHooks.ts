import { app } from 'electron'
import type { AlarmSounding } from '../../core/alarm/AlarmSound'
import { SECOND } from '../../core/time/iso'
import { spellGraceSeconds } from '../bar/presence/BarPresence'
import type { ScoreBarSurface } from '../bar/ScoreBarSurface'
import type { ScoreBarWindow } from '../bar/ScoreBarWindow'
import type { EnvironmentSeams } from '../environment/EnvironmentSeams'
import type { TrayMenuItem } from '../menus/TrayMenuItem'
import type { Rectangle } from '../windows/rectangles'

declare global {
  /** Only in a test run: see `withTestHooks`. */
  var tallyfinTest: TestHooks | undefined
}

/** What can be read of the program and nobody sees. */
interface Readers {
  trayMenu(): TrayMenuItem[]
  barMenu(): TrayMenuItem[]
  sceneFacts: ScoreBarWindow['sceneFacts']
}

interface TestHooks extends Readers {
  /** Takes the place of the sound of alarms. */
  readonly alarmSound: RecordingAlarmSound
  /** What the probe finds now, whatever was set in its place. */
  fullScreenWindow(): Rectangle | undefined
  /** Another application's window as the score bar is told of it. "real" leaves that to the probe again. */
  setFullScreenWindow(window: Rectangle | undefined | 'real'): void
  setSpellGrace(seconds: number): void
  /** Plays a scene that nobody ends. */
  playScene: ScoreBarSurface['playScene']
}

/** In a test run, puts `tallyfinTest` where every function of the process finds it, and lets the seams obey it. */
export function withTestHooks(seams: EnvironmentSeams, readers: Readers): EnvironmentSeams {
  if (app.isPackaged || process.env.TALLYFIN_TEST_HOOKS !== '1') return seams
  const alarmSound = new RecordingAlarmSound()
  const probed = () => seams.fullScreenProbe?.fullScreenWindow()
  let fullScreenWindow: Rectangle | undefined | 'real' = 'real'
  let spellGrace = spellGraceSeconds
  globalThis.tallyfinTest = {
    ...readers,
    alarmSound,
    fullScreenWindow: probed,
    setFullScreenWindow(window) {
      fullScreenWindow = window
    },
    setSpellGrace(seconds) {
      spellGrace = seconds
    },
    playScene: (presentation) => seams.scoreBar.playScene(presentation),
  }
  const { scoreBarQuickAccess } = seams
  return {
    ...seams,
    alarmSound,
    fullScreenProbe: {
      fullScreenWindow: () => (fullScreenWindow === 'real' ? probed() : fullScreenWindow),
    },
    ...(scoreBarQuickAccess && {
      scoreBarQuickAccess: { ...scoreBarQuickAccess, spellGraceSeconds: () => spellGrace },
    }),
  }
}

/** Rings in silence and remembers what it was asked for. */
class RecordingAlarmSound implements AlarmSounding {
  readonly loops: { readonly name: string; readonly capSeconds: number }[] = []
  private end = 0

  get isLooping(): boolean {
    return Date.now() < this.end
  }

  startLoop(name: string, capSeconds: number): void {
    this.loops.push({ name, capSeconds })
    this.end = Date.now() + capSeconds * SECOND
  }

  stop(): void {
    this.end = 0
  }
}
