import { type Codec, codecApi, intCodec } from '../json/codec'

/** How long before a match's start the person is reminded: a record in memory, a bare whole number in JSON. */
export interface ReminderLead {
  minutes: number
}

const codec: Codec<ReminderLead> = {
  decode: (raw) => ({ minutes: intCodec.decode(raw) }),
  encode: (lead) => lead.minutes,
}

const make = (minutes: number): ReminderLead => ({ minutes })

const atStart = make(0)
const fifteenMinutes = make(15)
const oneHour = make(60)
const oneDay = make(1440)
const presets: readonly ReminderLead[] = [atStart, fifteenMinutes, oneHour, oneDay]

export const ReminderLead = {
  ...codecApi(codec),
  make,
  atStart,
  fifteenMinutes,
  oneHour,
  oneDay,
  /** The leads that every rule offers. */
  presets,
  /** What the menu of custom leads offers. */
  customChoices: [5, 10, 30, 45, 90, 120, 180, 360, 720].map(make) as readonly ReminderLead[],
  /** Up to a week, as far ahead as reminders are planned. */
  validMinutes: { first: 0, last: 10_080, contains: (minutes: number) => minutes >= 0 && minutes <= 10_080 },

  equals: (a: ReminderLead, b: ReminderLead): boolean => a.minutes === b.minutes,
  compare: (a: ReminderLead, b: ReminderLead): number => a.minutes - b.minutes,
  isPreset: (lead: ReminderLead): boolean => presets.some(({ minutes }) => minutes === lead.minutes),
}
