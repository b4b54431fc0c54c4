import { codecApi, intCodec, required, struct, type TypeOf } from '../json/codec'

const window = codecApi(struct({ fromHour: required(intCodec), toHour: required(intCodec) }))

/** A range of local hours, both ends included. It may run past midnight. */
export type HourWindow = TypeOf<typeof window>

export const HourWindow = {
  ...window,
  contains({ fromHour, toHour }: HourWindow, hour: number): boolean {
    if (fromHour <= toHour) return hour >= fromHour && hour <= toHour
    return hour >= fromHour || hour <= toHour
  },
}
