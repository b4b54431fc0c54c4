import { sameValue } from '../base/values'
import type { MomentLedger } from '../moments/MomentLedger'
import type { JSONFileStore } from '../store/JSONFileStore'
import { SECOND } from '../time/iso'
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

  /** Changes the state in place and saves it at once. */
  update(change: (state: SnapshotState) => void): void {
    change(this.current)
    if (!this.file.saveLogged(this.current)) this.lastSave = Number.NEGATIVE_INFINITY
  }

  /** Takes a whole state, as a tick leaves it. The caller may go on changing its own. */
  replace(newState: SnapshotState, now: number): void {
    const mustSave =
      savedAtOnce.some((member) => !sameValue(newState[member], this.current[member])) ||
      !sameValue(withoutTrails(newState.moments), withoutTrails(this.current.moments))
    this.current = SnapshotState.copy(newState)
    if (!mustSave && now - this.lastSave < saveInterval * SECOND) return
    this.lastSave = this.file.saveLogged(this.current) ? now : Number.NEGATIVE_INFINITY
  }
}

/** A score trail changes with every goal, and is worth no more than the copy of the match that it goes with. */
function withoutTrails({ trails, ...ledger }: MomentLedger): Omit<MomentLedger, 'trails'> {
  return ledger
}
