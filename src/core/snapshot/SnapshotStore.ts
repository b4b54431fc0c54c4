import { isPast } from '../base/instants'
import { sameValue } from '../base/values'
import type { MomentLedger } from '../moments/MomentLedger'
import type { JSONFileStore } from '../store/JSONFileStore'
import { SnapshotState } from './SnapshotState'

/** What keeps the person from being told twice, and what was made once: never lost for the sake of a rarer save. */
const savedAtOnce = [
  'delivered',
  'scheduledSoon',
  'scheduledReminders',
  'scheduledRewards',
  'scheduledDigests',
  'changeWatch',
  'shortcutRuns',
  'lastOvernightAt',
  'playerStatus',
  'planningGap',
  'healthDismissals',
  'catchUpCopies',
] as const satisfies (keyof SnapshotState)[]

/** Seconds between two saves of what the next tick would rebuild anyway. */
const saveInterval = 60

/** The one state of synchronisation, and its file. */
export class SnapshotStore {
  private current: SnapshotState
  private lastSave = Number.NEGATIVE_INFINITY
  /** When what the file lacks is to be saved, if it lacks anything. */
  private due: 'atTickEnd' | 'withinAMinute' | undefined

  constructor(
    private readonly file: Pick<JSONFileStore<SnapshotState>, 'load' | 'saveLogged'>,
    now: number,
  ) {
    this.current = file.load(now) ?? SnapshotState.make()
  }

  /** To be read only; `update` and `replace` change it. */
  get state(): SnapshotState {
    return this.current
  }

  /** Changes the state in place and saves it. */
  update(change: (state: SnapshotState) => void): void {
    change(this.current)
    if (!this.save()) this.lastSave = Number.NEGATIVE_INFINITY
  }

  /** Changes it on the way of a tick, whose end saves it: a start anew would come to the same. */
  updateInTick(change: (state: SnapshotState) => void): void {
    change(this.current)
    this.due = 'atTickEnd'
  }

  /** Takes a whole state, as a tick leaves it. The caller may go on changing its own. */
  replace(newState: SnapshotState, now: number): void {
    const mustSave =
      this.due === 'atTickEnd' ||
      savedAtOnce.some((member) => !sameValue(newState[member], this.current[member])) ||
      !sameValue(withoutTrails(newState.moments), withoutTrails(this.current.moments))
    this.current = SnapshotState.copy(newState)
    if (!mustSave && !isPast(this.lastSave, saveInterval, now)) this.due = 'withinAMinute'
    else this.lastSave = this.save() ? now : Number.NEGATIVE_INFINITY
  }

  /** No tick comes any more that would save what waits. */
  saveRest(): void {
    if (this.due) this.save()
  }

  private save(): boolean {
    this.due = undefined
    return this.file.saveLogged(this.current)
  }
}

/** A score trail changes with every goal, and is worth no more than the copy of the match that it goes with. */
function withoutTrails({ trails, ...ledger }: MomentLedger): Omit<MomentLedger, 'trails'> {
  return ledger
}
