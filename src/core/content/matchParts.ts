import type { ArtworkKind } from '../model/Artwork'
import type { Event } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { code } from '../renderers/matchNames'
import type { SportRenderer } from '../renderers/SportRenderer'
import { ArtworkSlot } from '../theme/ArtworkSlot'
import type { MatchColours } from '../theme/MatchColours'
import { contentCompetitionLine } from './islandWords'

/** What a content is made from. */
export interface MatchSource {
  event: Event
  /** The renderer of the match's sport. */
  renderer: SportRenderer
  colours: MatchColours
  /** The kinds of artwork in force. */
  artworkKinds: ReadonlySet<ArtworkKind>
  now: number
}

/** Who plays, and what: the same in every phase, with scores shown or hidden. */
export function matchParts({ event, renderer, colours, artworkKinds }: MatchSource) {
  const { id, sport, title, home, away } = event
  const typeName = renderer.typeName(title)
  const crest = (participant?: ParticipantRef) =>
    ArtworkSlot.path(participant?.artwork?.badge, 'teams', artworkKinds)
  return {
    eventId: id,
    sport,
    ...(sport === 'formula-1' ? session(event) : sides(event, renderer)),
    homeCrest: crest(home),
    awayCrest: crest(away),
    homeColour: colours.homeBlock,
    awayColour: colours.awayBlock,
    competitionLine: contentCompetitionLine(event, typeName),
    title: title || undefined,
    typeName,
  }
}

function sides({ home, away }: Event, renderer: SportRenderer) {
  return {
    homeCode: code(home, renderer),
    awayCode: code(away, renderer),
    homeName: renderer.displayName(home),
    awayName: renderer.displayName(away),
  }
}

/** A session of Formula 1 has no sides: "F1" and "RACE" stand on the blocks. */
function session({ round }: Event) {
  return {
    homeCode: 'F1',
    awayCode: Formula1Renderer.sessionCode(round),
    homeName: Formula1Renderer.sessionName(round),
    awayName: '',
  }
}
