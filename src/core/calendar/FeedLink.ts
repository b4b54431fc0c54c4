import type { FollowsState } from '../follows/FollowsState'
import { FollowPack } from '../packs/FollowPack'

/** The service's calendar feed of what the person follows, for calendar programs that subscribe to one. */
export const FeedLink = {
  /** Nothing where no follow can travel in a link. */
  https(baseURL: string, follows: FollowsState, timeZone: string): string | undefined {
    const { teams, competitions, footballGeneration } = follows
    const ids = [...teams, ...competitions].map(({ id }) => id).filter(FollowPack.isLinkId)
    const travelling = [...new Set(ids)].slice(0, FollowPack.maxLinkIds)
    if (travelling.length === 0) return undefined
    const value = FollowPack.queryValue
    const follow = travelling.map(value).join(',')
    return `${baseURL.replace(/\/+$/, '')}/ics?follow=${follow}&tz=${value(timeZone)}&g=${footballGeneration}`
  },

  /** The same link for programs that take this scheme. */
  webcal: (link: string): string | undefined =>
    /^https:/i.test(link) ? link.replace(/^https/i, 'webcal') : undefined,
}
