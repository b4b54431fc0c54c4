/*
 * Draws the app's shell around a Following page, with a picture of the caption buttons beside it.
 * The chosen section and the search text are held here and handed back to the shell, while the
 * page inside stays the same whatever is chosen. The reminders and their toggle come from the
 * caller and go through to the week rows unchanged.
 */
import { useState } from 'react'
import { InfoBar } from '../../components/InfoBar'
import { LiveChip } from '../../components/live/LiveChip'
import { SectionHeader } from '../../components/SectionHeader'
import { AppShell } from '../../components/shell/AppShell'
import type { Section } from '../../components/shell/ShellCopy'
import { arsenalChelsea, gironaSevilla, madridBarcelona, naviFaze } from '../samples'
import { nothing } from './nothing'
import { Tiles } from './Tiles'
import { type Reminders, WeekRows } from './WeekRows'

/** The main window as it opens, at the page's width. */
export function WindowSketch(reminders: Reminders) {
  // Moves the shell's selection only; the title and the content are fixed.
  const [selected, setSelected] = useState<Section>('following')
  const [search, setSearch] = useState('')
  return (
    <div className="gx-window" data-testid="gallery-window">
      <AppShell
        selected={selected}
        onNavigate={setSelected}
        title="Following"
        search={search}
        onSearchChange={setSearch}
        banner={<InfoBar {...matchNight} onClose={nothing} />}
      >
        <FollowingPage {...reminders} />
      </AppShell>
      <CaptionButtons />
    </div>
  )
}

/**
 * InfoBars spreads this too, so the banner here and the informational bar there share their words.
 */
export const matchNight = {
  title: 'Match night',
  message: 'Four of your matches are live. Tallyfin keeps your PC awake until the last one ends.',
}

/**
 * Nothing counts the matches: "4 live" and the "Four" in `matchNight` are plain text and must be
 * kept in step with the four tiles by hand.
 */
function FollowingPage(reminders: Reminders) {
  return (
    <div className="gx-page">
      <section aria-labelledby="following-live">
        <SectionHeader id="following-live" title="Live now" aside={<LiveChip>4 live</LiveChip>} />
        <Tiles matches={[arsenalChelsea, naviFaze, gironaSevilla, madridBarcelona]} />
      </section>
      <section aria-labelledby="following-week">
        <SectionHeader id="following-week" title="My Week" action={{ label: 'See all', onClick: nothing }} />
        <WeekRows keys={['ars-lee', 'navi-ts', 'che-mci']} {...reminders} />
      </section>
    </div>
  )
}

/** What the system draws into the title bar. */
function CaptionButtons() {
  // A line, a rounded square and a cross in a ten by ten box. They are pictures without handlers,
  // hence hidden from assistive technology. The path text is the React key, so no two may be the
  // same.
  return (
    <div className="gx-caption" aria-hidden="true">
      {[
        'M0 5.5h10',
        'M2 .5h6Q9.5.5 9.5 2v6q0 1.5-1.5 1.5H2Q.5 9.5.5 8V2Q.5.5 2 .5z',
        'm.5.5 9 9m0-9-9 9',
      ].map((glyph) => (
        <svg key={glyph} viewBox="0 0 10 10" aria-hidden="true">
          <path d={glyph} />
        </svg>
      ))}
    </div>
  )
}
