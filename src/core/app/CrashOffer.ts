import { codecApi, required, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import type { JSONFileStore } from '../store/JSONFileStore'
import { SECOND } from '../time/iso'
import { CrashReportParser } from './CrashReportParser'
import { CrashReportFinder, type CrashReportFolder } from './CrashReports'

/** Crashes reported until then are never offered. Always a whole second. */
export const CrashPromptState = codecApi(struct({ lastSeen: required(isoCodec) }))
export type CrashPromptState = TypeOf<typeof CrashPromptState>

/** A crash that the person may tell the makers about. */
export interface PendingCrash {
  reportDate: number
  crashedAt: number
  /** The kind of crash, where the report names it. */
  type?: string
}

type Store = Pick<JSONFileStore<CrashPromptState>, 'load' | 'saveLogged'>

/** Finds the crash that nobody was asked about yet. */
export class CrashReportCheck {
  constructor(
    private readonly folder: CrashReportFolder,
    private readonly executable: string,
    private readonly store: Store,
    private readonly now: () => number,
  ) {}

  /** The first launch only begins to count. */
  pending(): PendingCrash | undefined {
    const now = this.now()
    const state = this.store.load(now)
    if (!state) {
      this.store.saveLogged({ lastSeen: CrashReportCheck.wholeSecond(now) })
      return undefined
    }
    const report = CrashReportFinder.newest(this.folder, this.executable, state.lastSeen)
    if (!report) return undefined
    const { time, type } = CrashReportParser.parse(this.folder.read(report.name) ?? '')
    return {
      reportDate: report.date,
      crashedAt: time ?? report.date,
      // The feedback form takes no longer one.
      ...(type !== undefined && { type: type.slice(0, 100) }),
    }
  }

  /** Covers every older crash too. */
  markSeen({ reportDate }: PendingCrash): void {
    this.store.saveLogged({ lastSeen: CrashReportCheck.wholeSecond(Math.max(this.now(), reportDate)) })
  }

  /** Up, since the file keeps no fraction of a millisecond: a report's own date could come back before it. */
  static wholeSecond(instant: number): number {
    return Math.ceil(instant / SECOND) * SECOND
  }
}

/** Offers the last crash once, a moment after the start. */
export class CrashOffer {
  static readonly delayMs = 3000

  private readonly startedAt: number
  private pending: PendingCrash | undefined

  /** Without a check, nothing is ever offered. */
  constructor(
    private readonly check: CrashReportCheck | undefined,
    private readonly now: () => number,
  ) {
    this.startedAt = now()
    this.pending = check?.pending()
  }

  /** The crash, or how long until it is worth asking again; 0 without a crash means never in this run. */
  offer(): { crash?: PendingCrash; waitMs: number } {
    if (!this.pending) return { waitMs: 0 }
    const waitMs = this.startedAt + CrashOffer.delayMs - this.now()
    return waitMs > 0 ? { waitMs } : { crash: this.pending, waitMs: 0 }
  }

  /** The person has answered, whatever the answer. */
  settle(): void {
    const crash = this.pending
    this.pending = undefined
    if (crash) this.check?.markSeen(crash)
  }
}
