import { queryItems, queryValueOf } from '../base/queryItems'
import { prefixCharacters } from '../text/characters'
import type { PackEntry } from './PackEntry'

/** What a share link carries: teams and competitions of football and esports. */
export interface PackLink {
  ids: string[]
  /** By id, as the link's sender names them. */
  names: Record<string, string>
  /** The football data source that the football ids belong to. */
  generation: number
}

export const maxLinkIds = 40
const maxLinkNameCharacters = 40

export function isLinkId(id: string): boolean {
  return /^(fb|es):(tm|lg):[0-9]{1,12}$/.test(id)
}

/** The link that shares these follows, or nothing where none of them can travel in one. */
export function writePackLink(
  entries: readonly PackEntry[],
  generation: number,
  baseURL: string,
): string | undefined {
  const names = new Map<string, string>()
  for (const { id, name } of entries) {
    if (names.size < maxLinkIds && isLinkId(id) && !names.has(id)) names.set(id, name)
  }
  if (names.size === 0) return undefined
  const ids = Array.from(names.keys(), queryValue).join(',')
  // A comma parts the names, so none may hold one.
  const written = Array.from(names.values(), (name) => queryValue(linkName(name.replaceAll(',', ' '))))
  return `${baseURL.replace(/\/+$/, '')}/f?follow=${ids}&names=${written.join(',')}&g=${generation}`
}

/** What the link carries, or nothing where it names no id. Whose link it is, the caller has checked. */
export function readPackLink(link: string): PackLink | undefined {
  const items = queryItems(link)
  const writtenIds = queryValueOf(items, 'follow') ?? queryValueOf(items, 'ids')
  const writtenNames = queryValueOf(items, 'names')?.split(',') ?? []
  const ids: string[] = []
  const names: Record<string, string> = {}
  // A name belongs to the id at its place, whatever is left out before it.
  for (const [place, written] of (writtenIds?.split(',') ?? []).entries()) {
    const id = written.trim()
    if (ids.length === maxLinkIds || !isLinkId(id) || ids.includes(id)) continue
    ids.push(id)
    const name = linkName(writtenNames[place] ?? '')
    if (name !== '') names[id] = name
  }
  return ids.length === 0 ? undefined : { ids, names, generation: readGeneration(queryValueOf(items, 'g')) }
}

/** A name as a link carries it. */
export function linkName(name: string): string {
  return prefixCharacters(name.trim(), maxLinkNameCharacters).trim()
}

/** A text as the value of a link's query item. */
export function queryValue(text: string): string {
  const wellFormed = text.replace(/\p{Surrogate}/gu, '\uFFFD')
  return encodeURIComponent(wellFormed).replace(/%(?:24|2C|2F|3A|3B|3F|40)/g, decodeURIComponent)
}

function readGeneration(written: string | undefined): number {
  const generation = /^[1-9][0-9]*$/.test(written ?? '') ? Number(written) : 1
  return Number.isSafeInteger(generation) ? generation : 1
}
