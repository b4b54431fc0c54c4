import { codecApi, enumCodec, type TypeOf } from '../json/codec'

/** "quiet" holds every scene back. */
export const AnimationMode = codecApi(enumCodec(['allEvents', 'quiet']))
export type AnimationMode = TypeOf<typeof AnimationMode>
