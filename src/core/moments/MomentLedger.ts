import { lookUp } from '../base/lookUp'
import { compareStrings, suffix } from '../happenings/momentValues'
import { strictLeader } from '../happenings/strictLeader'
import {
  arrayCodec,
  type Codec,
  codecApi,
  intCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { EntityID } from '../model/EntityID'
import { Score } from '../model/Event'
import type { Side } from '../model/Incident'
import { dictCodec } from '../store/valueCodecs'
import { MomentKey } from './MomentKey'
import { MomentKind } from './MomentKind'
import type { SportsMoment } from './SportsMoment'
import { ScoreTrail } from './sports/ScoreTrail'

/** An accepted moment id or one of its aliases. */
export const LedgerEntry = codecApi(
  struct({
    id: required(stringCodec),
    eventId: required(stringCodec),
    /** Only on the first entry that names the incident. */
    incidentId: optional(stringCodec),
    /** On an alias learned later: the accepted moment it stands for. */
    momentId: optional(stringCodec),
  }),
)
export type LedgerEntry = TypeOf<typeof LedgerEntry>

export const LedgerRecord = codecApi(
  struct({
    id: required(stringCodec),
    eventKey: required(stringCodec),
    eventId: required(stringCodec),
    kind: required(MomentKind.codec),
    incidentId: optional(stringCodec),
    observedAt: required(isoCodec),
    scoreAfter: optional(Score.codec),
  }),
)
export type LedgerRecord = TypeOf<typeof LedgerRecord>

/** Another id of an accepted moment, learned when the provider gave its incident a new id. */
export interface MomentAlias {
  momentId: string
  aliasMomentId: string
  incidentId: string
}

const stored = struct({
  accepted: withDefault(arrayCodec(LedgerEntry.codec), () => []),
  /** How many moments of a kind each match has had, by "<match id>|<kind>". */
  occurrenceCounts: withDefault(dictCodec(intCodec), (): Record<string, number> => ({})),
  /** Presentations whose scene has started. */
  started: withDefault(arrayCodec(stringCodec), () => []),
  history: withDefault(arrayCodec(LedgerRecord.codec), () => []),
  /** The score trail of each handball match in play. */
  trails: withDefault(dictCodec(ScoreTrail.codec), (): Record<string, ScoreTrail> => ({})),
})

/** The memory that lets every moment happen once, across ticks and restarts. Its lists are oldest first. */
export type MomentLedger = ReturnType<typeof stored.decode> & {
  // What follows can be told from the lists and is never stored.
  acceptedIds: Set<string>
  /** The moment each incident was first accepted as. */
  incidentMoments: Record<string, string>
  startedIds: Set<string>
}

const acceptedCapacity = 2000
const startedCapacity = 500
const historyCapacity = 500
const trailCapacity = 64

const codec: Codec<MomentLedger> = {
  decode(raw) {
    const { accepted, occurrenceCounts, started, history, trails } = stored.decode(raw)
    const ledger = {
      ...MomentLedger.make(),
      occurrenceCounts,
      history: suffix(history, historyCapacity),
      trails,
    }
    for (const entry of suffix(accepted, acceptedCapacity)) {
      if (!ledger.acceptedIds.has(entry.id)) append(ledger, entry)
    }
    for (const id of started) MomentLedger.markStarted(ledger, id)
    trimTrails(ledger)
    return ledger
  },
  encode: stored.encode,
}

export const MomentLedger = {
  ...codecApi(codec),
  acceptedCapacity,

  make: (): MomentLedger => ({
    accepted: [],
    occurrenceCounts: {},
    started: [],
    history: [],
    trails: {},
    acceptedIds: new Set(),
    incidentMoments: {},
    startedIds: new Set(),
  }),

  /** Records a moment; false when it, or one of its aliases, has been accepted before. */
  accept(ledger: MomentLedger, moment: SportsMoment): boolean {
    const { id, eventId, key, incidentId, observedAt, scoreAfter } = moment
    if ([id, ...moment.aliases].some((known) => ledger.acceptedIds.has(known))) return false
    const incident = incidentId !== undefined && { incidentId }
    append(ledger, { id, eventId, ...incident })
    for (const alias of moment.aliases) {
      if (!ledger.acceptedIds.has(alias)) append(ledger, { id: alias, eventId })
    }
    const counter = occurrenceKey(eventId, key.kind)
    ledger.occurrenceCounts[counter] = (lookUp(ledger.occurrenceCounts, counter) ?? 0) + 1
    ledger.history.push({
      id,
      eventKey: MomentKey.eventKey(key),
      eventId,
      kind: key.kind,
      ...incident,
      observedAt,
      ...(scoreAfter && { scoreAfter: { ...scoreAfter } }),
    })
    dropOldest(ledger.history, historyCapacity)
    trimAccepted(ledger)
    return true
  },

  addAlias(ledger: MomentLedger, { momentId, aliasMomentId, incidentId }: MomentAlias): void {
    if (ledger.acceptedIds.has(aliasMomentId)) return
    const accepted = ledger.accepted.find(({ id }) => id === momentId)
    if (!accepted) return
    append(ledger, { id: aliasMomentId, eventId: accepted.eventId, incidentId, momentId })
    trimAccepted(ledger)
  },

  isAccepted: (ledger: MomentLedger, id: string): boolean => ledger.acceptedIds.has(id),

  /** For a happening that may come again, as a score may: its id, or that of its next time. */
  newId(ledger: MomentLedger, id: string): string {
    let next = id
    for (let time = 2; ledger.acceptedIds.has(next); time++) next = `${id}#${time}`
    return next
  },

  /** Its id at the last time that it was accepted. */
  lastId(ledger: MomentLedger, id: string): string | undefined {
    let last: string | undefined
    for (let time = 2, next = id; ledger.acceptedIds.has(next); time++) {
      last = next
      next = `${id}#${time}`
    }
    return last
  },

  /** The moment id that the incident was first accepted as. */
  acceptedId: (ledger: MomentLedger, incidentId: string): string | undefined =>
    lookUp(ledger.incidentMoments, incidentId),

  occurrences: (ledger: MomentLedger, eventId: string, kind: MomentKind): number =>
    lookUp(ledger.occurrenceCounts, occurrenceKey(eventId, kind)) ?? 0,

  markStarted(ledger: MomentLedger, presentationId: string): void {
    if (ledger.startedIds.has(presentationId)) return
    ledger.startedIds.add(presentationId)
    ledger.started.push(presentationId)
    for (const id of dropOldest(ledger.started, startedCapacity)) ledger.startedIds.delete(id)
  },

  trail: (ledger: MomentLedger, eventId: string): ScoreTrail | undefined => lookUp(ledger.trails, eventId),

  setTrail(ledger: MomentLedger, trail: ScoreTrail | undefined, eventId: string): void {
    if (trail) ledger.trails[eventId] = trail
    else delete ledger.trails[eventId]
    trimTrails(ledger)
  },

  /**
   * Who last led the match. What was read from the match's own score goes before any play,
   * since plays can come late and out of order.
   */
  lastLeader(ledger: MomentLedger, eventId: string): Side | undefined {
    let leaderOfPlays: Side | undefined
    for (const record of ledger.history.toReversed()) {
      if (record.eventId !== eventId) continue
      const leader = record.scoreAfter && strictLeader(record.scoreAfter)
      if (!leader) continue
      if (record.incidentId === undefined) return leader
      leaderOfPlays ??= leader
    }
    return leaderOfPlays
  },

  /** Forgets every football match: after a change of data source the old ids name other matches. */
  dropFootball(ledger: MomentLedger): void {
    const { isFootball } = EntityID
    const kept = ledger.accepted.filter(({ eventId }) => !isFootball(eventId))
    ledger.accepted = []
    ledger.acceptedIds = new Set()
    ledger.incidentMoments = {}
    for (const entry of kept) append(ledger, entry)
    for (const counter of Object.keys(ledger.occurrenceCounts)) {
      if (isFootball(counter)) delete ledger.occurrenceCounts[counter]
    }
    ledger.started = ledger.started.filter((id) => !isFootball(id))
    ledger.startedIds = new Set(ledger.started)
    ledger.history = ledger.history.filter(({ eventId }) => !isFootball(eventId))
  },
}

function occurrenceKey(eventId: string, kind: MomentKind): string {
  return `${eventId}|${kind}`
}

/** Adds an entry whose id isn't accepted yet. The first entry of an incident keeps it. */
function append(ledger: MomentLedger, entry: LedgerEntry): void {
  const { incidentId, ...withoutIncident } = entry
  const isFirst = incidentId !== undefined && !Object.hasOwn(ledger.incidentMoments, incidentId)
  if (isFirst) ledger.incidentMoments[incidentId] = entry.momentId ?? entry.id
  ledger.acceptedIds.add(entry.id)
  ledger.accepted.push(isFirst ? entry : withoutIncident)
}

function trimAccepted(ledger: MomentLedger): void {
  const removed = dropOldest(ledger.accepted, acceptedCapacity)
  for (const { id, incidentId } of removed) {
    ledger.acceptedIds.delete(id)
    if (incidentId !== undefined) delete ledger.incidentMoments[incidentId]
  }
  for (const eventId of new Set(removed.map((entry) => entry.eventId))) {
    if (ledger.accepted.some((entry) => entry.eventId === eventId)) continue
    for (const counter of Object.keys(ledger.occurrenceCounts)) {
      if (counter.startsWith(`${eventId}|`)) delete ledger.occurrenceCounts[counter]
    }
  }
}

function trimTrails(ledger: MomentLedger): void {
  const excess = Object.keys(ledger.trails).length - trailCapacity
  if (excess <= 0) return
  const oldestFirst = Object.entries(ledger.trails).sort(
    ([idA, a], [idB, b]) => a.seenAt - b.seenAt || compareStrings(idA, idB),
  )
  for (const [eventId] of oldestFirst.slice(0, excess)) delete ledger.trails[eventId]
}

/** Shortens a list from the front and gives back what left it. */
function dropOldest<T>(list: T[], capacity: number): T[] {
  return list.splice(0, Math.max(0, list.length - capacity))
}
