import {
  arrayCodec,
  type Codec,
  codecApi,
  intCodec,
  lenientDefault,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import type { Event } from './Event'
import { WatchTarget } from './WatchTarget'

export const allRewardPlatform = ['twitch', 'youtube', 'other'] as const
export type RewardPlatform = (typeof allRewardPlatform)[number]

const platformNames: Record<RewardPlatform, string> = {
  twitch: 'Twitch',
  youtube: 'YouTube',
  other: 'the stream page',
}

/** A platform of a later day reads as "other". */
const platformCodec: Codec<RewardPlatform> = {
  decode(raw) {
    const text = stringCodec.decode(raw)
    return allRewardPlatform.find((platform) => platform === text) ?? 'other'
  },
  encode: (value) => value,
}

export const RewardPlatform = {
  codec: platformCodec,
  name: (platform: RewardPlatform): string => platformNames[platform],
}

const campaign = codecApi(
  struct({
    id: required(stringCodec),
    competitionId: required(stringCodec),
    title: required(stringCodec),
    platform: lenientDefault(platformCodec, () => 'other'),
    /** As served: only `RewardCampaign.sourceURL` is ever opened. */
    sourceUrl: required(stringCodec),
    startsAt: required(isoCodec),
    /** The first instant after the window. */
    endsAt: required(isoCodec),
    watchMinutes: optional(intCodec),
    /** How to link one's account, in the service's own words. */
    linking: optional(stringCodec),
    regions: optional(arrayCodec(stringCodec)),
    summary: required(stringCodec),
  }),
)
/** A reward that a streaming platform gives for watching a competition's matches. */
export type RewardCampaign = TypeOf<typeof campaign>

export const RewardCampaign = {
  ...campaign,
  sourceURL: (value: RewardCampaign): string | undefined => WatchTarget.safeURL(value.sourceUrl),
  isOpen: (value: RewardCampaign, now: number): boolean => value.startsAt <= now && now < value.endsAt,
  covers: (value: RewardCampaign, event: Event): boolean =>
    event.competitionId === value.competitionId && RewardCampaign.isOpen(value, event.startTime),
}
