/*
 * Lays out an esports match: its maps or the note that hides them, then rewards and streams. Only
 * the maps depend on the detail flag here; the replay link asks its own question with the settings
 * in force and the follows. Every part takes the same model, and opening the stream window is sent
 * over the bridge by event id, with the address left to the other end.
 */
import { Link } from '@fluentui/react-components'
import { PictureInPicture16Regular } from '@fluentui/react-icons/svg/picture-in-picture'
import { useId } from 'react'
import { LiveStatsText } from '../../../../../core/content/LiveStatsText'
import { SeriesPips } from '../../../../../core/content/SeriesPips'
import { WatchTarget } from '../../../../../core/model/WatchTarget'
import { EsportsRenderer } from '../../../../../core/renderers/EsportsRenderer'
import { ShieldCopy } from '../../../../../core/shield/ShieldCopy'
import { MatchViewLogic, StreamAction } from '../../../../../core/stream/MatchViewLogic'
import { MatchColours } from '../../../../../core/theme/MatchColours'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { StreamList, StreamRow } from '../../../../../core/ui/match/StreamList'
import { api, send } from '../../../app/bridge'
import type { MatchModel } from '../matchModel'
import { MapRows } from '../parts/MapRows'
import { HiddenNote, names } from './details'
import { WatchLine } from './ExternalLink'
import { Section } from './Section'
import styles from './sections.module.css'
import { Rewards } from './watching'

export function EsportsSections({ model }: { model: MatchModel }) {
  return (
    <>
      {model.showsDetail ? <Maps model={model} /> : <HiddenNote model={model} />}
      <Rewards model={model} />
      <Stream model={model} />
    </>
  )
}

/**
 * Joins two views of the same series: the pips give the rows and colours, the event's segments
 * give the winners' names.
 */
function Maps({ model }: { model: MatchModel }) {
  const { event, renderer, colours } = model
  const pips = SeriesPips.model(event, renderer, MatchColours.pipColours(colours), false, true)
  // Without pips the whole section goes, title included.
  if (pips.length === 0) return null
  const sides = names(model)
  // Keyed by segment index, which MapRows looks up by pip id, so the two numberings must agree. A
  // segment with index 2 won by home gives 2 with the home name; one without a winner adds no
  // entry, and its row gets no hidden words.
  const winners = Object.fromEntries(
    event.segments.flatMap(({ index, winnerSide }) => (winnerSide ? [[index, sides[winnerSide]]] : [])),
  )
  const word = EsportsRenderer.segmentWord(event.title)
  return (
    <Section title={MatchPageCopy.maps(word, LiveStatsText.hasKills(event))}>
      <MapRows pips={pips} winners={winners} />
    </Section>
  )
}

/**
 * The section is drawn even without a target, with a note that there is no stream. The link to the
 * stream window depends on the target, while the replay and the further streams are shown or left
 * out on their own terms.
 */
function Stream({ model }: { model: MatchModel }) {
  const { event, region, locale } = model
  const target = WatchTarget.make(event, region, locale)
  return (
    <Section title={MatchPageCopy.stream}>
      <div className={styles.lines}>
        <ReplayLink model={model} />
        {target ? (
          <>
            <WatchLine url={target.url}>{WatchTarget.title(target)}</WatchLine>
            <OpenInTallyfin model={model} />
          </>
        ) : (
          <p className={styles.note}>{MatchPageCopy.noStream}</p>
        )}
        <MoreStreams model={model} />
        {MatchViewLogic.showsLiveNumbersNote(event) && (
          <p className={styles.note}>{MatchPageCopy.liveNumbers}</p>
        )}
      </div>
    </Section>
  )
}

/** The recording of a match that the person still wants to watch. */
function ReplayLink({ model: { event, effective, follows, now, state } }: { model: MatchModel }) {
  // The replay depends on the settings, all follows and the time, as well as on the replays known
  // at that time. Without an address neither the link nor its note is drawn.
  const url = MatchViewLogic.replayURL(event, effective, follows.all, now, state.replaysAt(now))
  return (
    url && (
      <>
        <WatchLine url={url}>{ShieldCopy.replayOnTwitch}</WatchLine>
        <p className={styles.hint}>{ShieldCopy.replayNote}</p>
      </>
    )
  )
}

/** The stream in a window of the program's own. */
function OpenInTallyfin({ model: { event, snapshot, now } }: { model: MatchModel }) {
  const hintId = useId()
  // No action means there is nothing to open at this time. The window must also be able to play
  // streams, or the link isn't drawn at all.
  const action = MatchViewLogic.openStream(event, now)
  if (!action || !snapshot.streamWindow.playsStreams) return null
  // A hint both disables the link and explains why beneath it. Without one the link works, and
  // aria-describedby is left off so that it doesn't point to an absent element.
  const hint = StreamAction.hint(action)
  return (
    <>
      <Link
        as="button"
        disabled={hint !== undefined}
        aria-describedby={hint && hintId}
        onClick={() => send(api.match.openStream(event.id))}
      >
        <span className={styles.iconLine}>
          <PictureInPicture16Regular />
          {MatchPageCopy.openStream}
        </span>
      </Link>
      {hint && (
        <p id={hintId} className={styles.hint}>
          {hint}
        </p>
      )}
    </>
  )
}

function MoreStreams({ model: { event, locale } }: { model: MatchModel }) {
  // Checked first so that the subheading never stands alone. Each row's id is its key, and a
  // costream is marked after its name.
  const rows = StreamList.moreFor(event, locale)
  if (rows.length === 0) return null
  return (
    <>
      <h3 className={styles.subheading}>{MatchPageCopy.moreStreams}</h3>
      {rows.map((row) => (
        <WatchLine key={StreamRow.id(row)} url={row.url}>
          {StreamRow.name(row)}
          {row.isCostream && <span className={styles.muted}>{StreamRow.costreamMark}</span>}
        </WatchLine>
      ))}
    </>
  )
}
