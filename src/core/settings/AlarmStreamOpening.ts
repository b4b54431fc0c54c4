/*
 * Defines the two choices for opening a stream, their codec and their titles.
 */
import { codecApi, enumCodec, type TypeOf } from '../json/codec'

export const allAlarmStreamOpening = ['browser', 'window'] as const

const opening = codecApi(enumCodec(allAlarmStreamOpening))

/** Where match night opens the match's stream. */
export type AlarmStreamOpening = TypeOf<typeof opening>

/**
 * The Record type makes the compiler demand a title for a newly added choice.
 */
const titles: Record<AlarmStreamOpening, string> = { browser: 'in the browser', window: 'in a window' }

export const AlarmStreamOpening = {
  ...opening,
  title: (value: AlarmStreamOpening): string => titles[value],
}
