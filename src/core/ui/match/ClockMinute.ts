import { wholeNumber } from '../../base/numbers'
import { trimSpaces } from '../../text/trims'

export interface ClockMinute {
  minute: number
  /** Minutes of added time. */
  extra: number
}

export const ClockMinute = {
  /** Reads a football clock such as "90+3'"; nothing for words such as "HT". */
  parse(clock: string | undefined): ClockMinute | undefined {
    const [first = '', second = ''] = trimSpaces((clock ?? '').replaceAll("'", '')).split('+')
    const minute = wholeNumber(first)
    return minute === undefined
      ? undefined
      : { minute: Number(minute), extra: Number(wholeNumber(second) ?? 0) }
  },
}
