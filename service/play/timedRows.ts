/** A sport of periods against the clock, in which sides take turns at chances. */
export interface TimedSport {
  /** Regular periods by their labels. */
  periods: readonly string[]
  /** Minutes on the game's clock, and how long they take. */
  clock: number
  lasts: number
  /** What stands on the board after each period, and for how many minutes. */
  pauses: readonly (readonly [label: string, minutes: number])[]
  /** Chances of both sides in a period, and what becomes of one. */
  chances: number
  outcomes: readonly Outcome[]
  /** The feed lists the plays of ids with this beginning. */
  playsOf?: string
  extra: ExtraTime
  /** In its place where somebody has to win. */
  knockoutExtra?: ExtraTime
  shootout?: { label: string; detail: string; rounds: number; share: number; addsGoal?: boolean }
}

export interface Outcome {
  share: number
  points: number
  detail?: string
  isTurnover?: boolean
  /** What may follow a minute later. */
  conversion?: Outcome
}

interface ExtraTime {
  label: string
  clock: number
  lasts: number
  detail: string
  /** How often it is played before a shoot-out. */
  most: number
  /** Leagues have draws. */
  onlyIfNeeded?: boolean
  /** After so many chances a lead ends it. */
  endsAtLeadAfter?: number
}

const quarters = ['Q1', 'Q2', 'Q3', 'Q4']
const halves = ['1st half', '2nd half']

export const timedRows = {
  basketball: {
    periods: quarters,
    clock: 12,
    lasts: 27,
    pauses: [
      ['Q1', 2],
      ['Half', 15],
      ['Q3', 2],
      ['Q4', 2],
    ],
    chances: 50,
    outcomes: [
      { share: 0.34, points: 2, detail: 'Layup' },
      { share: 0.04, points: 2, detail: 'Dunk' },
      { share: 0.11, points: 3, detail: 'Three pointer' },
      { share: 0.07, points: 1, detail: 'Free throw' },
    ],
    playsOf: 'nb:',
    extra: { label: 'OT', clock: 5, lasts: 12, detail: 'OT', most: Number.POSITIVE_INFINITY },
  },
  'american-football': {
    periods: quarters,
    clock: 15,
    lasts: 41,
    pauses: [
      ['Q1', 2],
      ['Half', 13],
      ['Q3', 2],
      ['Q4', 3],
    ],
    chances: 6,
    outcomes: [
      {
        share: 0.22,
        points: 6,
        detail: 'Touchdown',
        conversion: { share: 0.94, points: 1, detail: 'Extra point' },
      },
      { share: 0.17, points: 3, detail: 'Field goal' },
      { share: 0.01, points: 2, detail: 'Safety' },
      { share: 0.07, points: 0, detail: 'Interception', isTurnover: true },
      { share: 0.05, points: 0, detail: 'Fumble', isTurnover: true },
    ],
    playsOf: 'af:',
    extra: {
      label: 'OT',
      clock: 10,
      lasts: 25,
      detail: 'OT',
      most: Number.POSITIVE_INFINITY,
      // Both sides have the ball once.
      endsAtLeadAfter: 1,
    },
  },
  'ice-hockey': {
    periods: ['1st', '2nd', '3rd'],
    clock: 20,
    lasts: 38,
    pauses: [
      ['Int.', 17],
      ['Int.', 17],
      ['Int.', 2],
    ],
    chances: 20,
    outcomes: [{ share: 0.1, points: 1 }],
    extra: { label: 'OT', clock: 5, lasts: 8, detail: 'OT', most: 1, endsAtLeadAfter: 0 },
    // Play-offs go on until somebody scores.
    knockoutExtra: {
      label: 'OT',
      clock: 20,
      lasts: 38,
      detail: 'OT',
      most: Number.POSITIVE_INFINITY,
      endsAtLeadAfter: 0,
    },
    shootout: { label: 'SO', detail: 'SO', rounds: 3, share: 0.33, addsGoal: true },
  },
  rugby: {
    periods: halves,
    clock: 40,
    lasts: 47,
    pauses: [
      ['Half time', 13],
      ['Break', 5],
    ],
    chances: 16,
    outcomes: [
      { share: 0.15, points: 5, conversion: { share: 0.72, points: 2 } },
      { share: 0.14, points: 3 },
    ],
    extra: { label: 'ET', clock: 20, lasts: 24, detail: 'AET', most: 1, onlyIfNeeded: true },
    shootout: { label: 'Kicks', detail: 'AET', rounds: 5, share: 0.7 },
  },
  handball: {
    periods: halves,
    clock: 30,
    lasts: 38,
    pauses: [
      ['Half time', 10],
      ['Break', 5],
    ],
    chances: 56,
    outcomes: [{ share: 0.52, points: 1 }],
    extra: { label: 'ET', clock: 10, lasts: 13, detail: 'AET', most: 1, onlyIfNeeded: true },
    shootout: { label: 'Pens', detail: 'Pens', rounds: 5, share: 0.75 },
  },
} as const satisfies Record<string, TimedSport>
