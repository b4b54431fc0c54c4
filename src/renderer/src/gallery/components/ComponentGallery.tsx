/*
 * Lays out one long page: the window sketch on top, then a section for each family of components,
 * filled with samples. The set of reminders is held here because two lists of rows show it, one in
 * the sketch and one in the section of week rows. Both get the same set and the same `toggle`, so
 * a bell pressed in one changes in the other. State that a single part needs, such as the paused
 * alerts of the flyout, stays in that part.
 */
import { Bookmark16Regular } from '@fluentui/react-icons/svg/bookmark'
import { Clock16Regular } from '@fluentui/react-icons/svg/clock'
import { Star16Regular, Star48Regular } from '@fluentui/react-icons/svg/star'
import { Warning16Regular } from '@fluentui/react-icons/svg/warning'
import { useState } from 'react'
import { Chip } from '../../components/Chip'
import { EmptyState } from '../../components/EmptyState'
import { FlyoutFrame } from '../../components/flyout/FlyoutFrame'
import { LiveChip } from '../../components/live/LiveChip'
import { ScorePlate } from '../../components/plate/ScorePlate'
import {
  arsenalChelsea,
  arsenalLeeds,
  arsenalLeedsCountdown,
  gironaSevilla,
  liverpoolSpurs,
  madridBarcelona,
  naviFaze,
  upcoming,
} from '../samples'
import { BrowseParts } from './BrowseParts'
import { InfoBars } from './InfoBars'
import { MatchParts } from './MatchParts'
import { nothing } from './nothing'
import { ScoreBars } from './ScoreBars'
import { Section } from './Section'
import { SettingsParts } from './SettingsParts'
import { Tiles } from './Tiles'
import { WeekRows } from './WeekRows'
import { WindowSketch } from './WindowSketch'
import './gallery.css'

/** Every shared component in its states, with sample matches. Nothing done here leaves the page. */
export function ComponentGallery() {
  // Holds the keys of rows in WeekRows. 'ars-lee' is in both lists, so the page opens with that
  // match's bell on in two places. The set takes any string, so a misspelt key would compile and
  // switch nothing on.
  const [reminders, setReminders] = useState<ReadonlySet<string>>(new Set(['ars-lee']))
  // Builds a new set each time, since React skips the redraw when it is handed the same object.
  // From {ars-lee}, toggling 'navi-ts' gives {ars-lee, navi-ts}, and toggling 'ars-lee' then
  // leaves {navi-ts}. Working from `before` keeps two quick presses from overwriting each other.
  const toggle = (key: string) =>
    setReminders(
      (before) => new Set(before.has(key) ? [...before].filter((on) => on !== key) : [...before, key]),
    )
  // Each section's `id` also makes its heading's id and its test id. The gallery test finds
  // 'gallery-scorebar' and 'gallery-infobars' that way, so renaming those sections means changing
  // the test too.
  return (
    <div className="gx-gallery" data-testid="gallery">
      <WindowSketch reminders={reminders} toggle={toggle} />
      <div className="gx-document">
        <header>
          <h1 className="gx-title">Tallyfin components</h1>
          <p className="gx-section__note">
            The window above is the Following page at this size. Below it, every part is drawn in its states
            with sample matches.
          </p>
        </header>
        <Section
          id="plates"
          title="Score plates"
          note="These are bar-size plates in every state: live, live in a series, half time, a countdown to kick-off, full time and scores hidden."
        >
          <div className="gx-plates">
            {barPlates.map((match) => (
              <ScorePlate key={match.id} size="bar" {...match} />
            ))}
          </div>
        </Section>
        <Section
          id="scorebar"
          title="Score bar"
          note="Hover shows Watch later, the pin (for big moments; the second bar is kept), Hide and the resize grip. A goal changes the digit; its scene plays in the score bar's own window."
        >
          <ScoreBars />
        </Section>
        <Section id="tiles" title="Live now tiles">
          <Tiles matches={[arsenalChelsea, naviFaze, arsenalLeeds, liverpoolSpurs]} />
        </Section>
        <Section id="flyout" title="Tray flyout">
          <div className="gx-flyout">
            <Flyout />
          </div>
        </Section>
        <Section
          id="rows"
          title="My Week rows"
          note="The rows show matches with a reminder and with a clash, then live, at half time, finished and with the score hidden."
        >
          <WeekRows
            keys={['ars-lee', 'navi-ts', 'ars-che', 'gir-sev', 'liv-tot', 'rma-bar']}
            reminders={reminders}
            toggle={toggle}
          />
        </Section>
        <Section
          id="match"
          title="Match page"
          note="A match page opens with the hero plate, then the timeline and the table."
        >
          <MatchParts />
        </Section>
        <Section id="browse" title="Browse">
          <BrowseParts />
        </Section>
        <Section id="settings" title="Settings">
          <SettingsParts />
        </Section>
        <Section id="infobars" title="Info bars">
          <InfoBars />
        </Section>
        <Section id="chips" title="Chips">
          <Chips />
        </Section>
        <Section id="empty" title="Empty state">
          <div className="gx-card">
            <EmptyState
              icon={<Star48Regular />}
              title="You are not following anything yet."
              description="Follow a team, a player or a competition and its matches appear here."
              action={{ label: 'Browse', onClick: nothing }}
            />
          </div>
        </Section>
      </div>
    </div>
  )
}

/**
 * The order is the one in which the section's note names the states, so a plate added or moved
 * here needs the note changed with it. The match ids serve as React keys and must differ.
 */
const barPlates = [
  arsenalChelsea,
  naviFaze,
  gironaSevilla,
  arsenalLeedsCountdown,
  liverpoolSpurs,
  madridBarcelona,
]

/**
 * A component of its own, so that pausing alerts redraws the flyout and not the whole page.
 */
function Flyout() {
  // The pause makes a round trip: the frame hands the new value to `onPauseChange` and gets it
  // back as `alertsPaused`.
  const [isPaused, setIsPaused] = useState(false)
  return (
    <FlyoutFrame
      live={[arsenalChelsea, naviFaze]}
      upcoming={upcoming}
      alertsPaused={isPaused}
      pausedNote="Alerts are paused for an hour."
      onPauseChange={setIsPaused}
      onOpenApp={nothing}
      onOpenSettings={nothing}
      onOpenMatch={nothing}
    />
  )
}

function Chips() {
  // The live chip appears in each way it can be called here: with no text given, with a minute,
  // and steady for half time.
  return (
    <div className="gx-line">
      <Chip tone="accent" icon={<Warning16Regular />}>
        Clash
      </Chip>
      <Chip icon={<Bookmark16Regular />}>Watch later</Chip>
      <Chip icon={<Clock16Regular />}>Kick-off moved</Chip>
      <Chip icon={<Star16Regular />}>Final</Chip>
      <LiveChip />
      <LiveChip>63'</LiveChip>
      <LiveChip steady>HT</LiveChip>
    </div>
  )
}
