/*
 * Describes a match's recorded video, and a row that ties one to its match by `eventId`.
 */
import { codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'

const replay = codecApi(
  struct({ url: required(stringCodec), platform: required(stringCodec), at: required(isoCodec) }),
)
/** The recorded video of a finished match. */
export type Replay = TypeOf<typeof replay>

const twitchVideo = /^https:\/\/www\.twitch\.tv\/videos\/[0-9]+$/

export const Replay = {
  ...replay,
  // Platform and address must agree.
  isTwitchVideo: ({ platform, url }: Replay): boolean => platform === 'twitch' && twitchVideo.test(url),
}

export const ReplayRow = codecApi(struct({ eventId: required(stringCodec), replay: required(Replay.codec) }))
export type ReplayRow = TypeOf<typeof ReplayRow>
