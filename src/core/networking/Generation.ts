import { codecApi, intCodec, optional, struct, type TypeOf } from '../json/codec'

/** Which source's numbers the football ids belong to. Without one, the first source's. */
export const Generation = codecApi(struct({ football: optional(intCodec) }))
export type Generation = TypeOf<typeof Generation>
