import type { Fixture } from '../../../service/season/Calendar'
import { AlertComposer } from '../../core/alerts/AlertComposer'
import type { AlertKind } from '../../core/model/AlertKind'
import { type Event, Phase } from '../../core/model/Event'
import { Formula1Renderer } from '../../core/renderers/Formula1Renderer'
import { RendererRegistry } from '../../core/renderers/RendererRegistry'
import { MINUTE, SECOND } from '../../core/time/iso'
import { hasResult } from './Fortnight'
import type { Heard } from './Resident'
import { awayAfter, listsReadEvery, type Witness, wordsOf } from './Witness'

const registry = new RendererRegistry()
/** How long after an answer its news may take: the next answers may fail. */
const patience = 12 * MINUTE
/** The matches of a day are read every quarter of an hour. */
const dayReadEvery = 15 * MINUTE

/** The start or the result of a match, when it truly came. */
interface Happening {
  fixture: Fixture
  what: 'start' | 'result'
  at: number
  /** When the program first heard from the service afterwards, and when it last had before. */
  seenAt: number
  lookedAt: number
  /** The match as it was then. */
  match: Event
}

const kinds: Record<Happening['what'], readonly AlertKind[]> = {
  start: ['kickoff', 'matchLive', 'start'],
  result: ['fullTime', 'seriesResult', 'final'],
}

/** Why something isn't told on purpose. */
const silences: Record<string, (happening: Happening, witness: Witness) => boolean> = {
  'a hidden result is kept': ({ what, match }, witness) => what === 'result' && witness.isHidden(match),
  'what happens in quiet hours is never told': ({ seenAt }, witness) => witness.isQuiet(seenAt),
  'the first answer of all has nothing to be compared with': ({ seenAt }, { looks }) => seenAt === looks[0],
  'a match that is over when it is first seen has a result and no start': ({ what, match }) =>
    what === 'start' && match.status.phase === 'finished',
  'the start of a hidden match is no news after an absence': ({ what, match, seenAt, lookedAt }, witness) =>
    what === 'start' && witness.isHidden(match) && seenAt - lookedAt > 10 * MINUTE,
  'of practice nothing is told': ({ match }) =>
    match.sport === 'formula-1' && Formula1Renderer.isPractice(match.round),
  'sides decided just before the match are learned too late': ({ lookedAt, match }) =>
    match.sidesDecidedAt !== undefined && lookedAt < match.sidesDecidedAt + listsReadEvery,
  'a match brought forward by a day at short notice is learned too late': ({ fixture }, witness) =>
    !witness.isExpected(fixture),
  'a match brought forward while nobody was there to learn of it passes unseen': (
    { fixture, seenAt, lookedAt },
    witness,
  ) => seenAt - lookedAt > awayAfter && witness.at(lookedAt - dayReadEvery, fixture).startTime > seenAt,
}

/** The starts and results that the person should have heard of. */
export function missedHappenings(fixture: Fixture, witness: Witness): string[] {
  return happenings(fixture, witness)
    .filter((happening) => !isTold(happening, witness))
    .filter((happening) => !Object.values(silences).some((isKept) => isKept(happening, witness)))
    .map(({ what, at }) => `its ${what} at ${wordsOf(at)} wasn't told`)
}

function happenings(fixture: Fixture, witness: Witness): Happening[] {
  const story = witness.fortnight.story(fixture)
  const first = (isIt: (match: Event) => boolean) => {
    let at = story.find(({ copy }) => isIt(copy))?.at
    // To the second in which the program may have looked.
    while (at !== undefined && isIt(witness.at(at - 5 * SECOND, fixture))) at -= 5 * SECOND
    return at
  }
  const times = { start: first(({ status }) => Phase.isInPlay(status.phase)), result: first(hasResult) }
  return (['start', 'result'] as const).flatMap((what) => {
    const at = times[what]
    const look = at === undefined ? undefined : witness.lookFrom(at)
    return look ? [{ fixture, what, at: at!, ...look, match: witness.at(look.seenAt, fixture) }] : []
  })
}

/** By itself, or in the summary after an absence. */
function isTold({ what, at, seenAt, fixture }: Happening, witness: Witness): boolean {
  return witness.heard.some((heard) => {
    if (heard.at < at - MINUTE || heard.at > seenAt + patience) return false
    const { identifier } = heard.alert
    return (
      kinds[what].some((kind) => identifier.startsWith(`${fixture.id}:${kind}:`)) ||
      isSummedUp(fixture, heard, witness)
    )
  })
}

/** Whether it is the summary after an absence, and says how the match stood, or had stood when the answer came. */
function isSummedUp(fixture: Fixture, { at, alert }: Heard, witness: Witness): boolean {
  const lines = [at, witness.learnedAt(at)].map((instant) => {
    const copy = witness.at(instant, fixture)
    return AlertComposer.awayLine(copy, registry)
  })
  return alert.identifier.startsWith('away:') && lines.some((line) => alert.body.includes(line))
}
