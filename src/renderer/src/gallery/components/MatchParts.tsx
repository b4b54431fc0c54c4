/*
 * Draws the parts of a match page from samples: a hero plate, follow buttons, the timeline and the
 * table, then two more heroes for other matches. The only state is whether Arsenal is followed.
 */
import { useState } from 'react'
import { FollowButton } from '../../components/FollowButton'
import type { PlateMatch } from '../../components/plate/PlateMatch'
import { ScorePlate } from '../../components/plate/ScorePlate'
import { StandingsTable } from '../../components/rows/StandingsTable'
import { SectionHeader } from '../../components/SectionHeader'
import { Timeline } from '../../components/timeline/Timeline'
import {
  arsenalChelsea,
  arsenalChelseaTimeline,
  arsenalLeeds,
  naviFaze,
  premierLeagueTable,
} from '../samples'
import { nothing } from './nothing'

/** What a match's page is made of. */
export function MatchParts() {
  const [following, setFollowing] = useState(true)
  // Each `aria-labelledby` must equal the id given to the SectionHeader inside it, or the section
  // loses its name. The headings are level 3 because the gallery's Section puts an h2 above them.
  return (
    <>
      <Hero match={arsenalChelsea} />
      <div className="gx-line">
        <FollowButton name="Arsenal" following={following} onToggle={() => setFollowing(!following)} />
        <FollowButton name="Chelsea" following={false} onToggle={nothing} />
      </div>
      <section aria-labelledby="match-timeline">
        <SectionHeader id="match-timeline" level={3} title="Timeline" />
        <Timeline items={arsenalChelseaTimeline} homeName="Arsenal" awayName="Chelsea" />
      </section>
      <section aria-labelledby="match-table">
        <SectionHeader id="match-table" level={3} title="Table" />
        <StandingsTable rows={premierLeagueTable} caption="Premier League table" onOpenTeam={nothing} />
      </section>
      <Hero match={naviFaze} />
      <Hero match={arsenalLeeds} />
    </>
  )
}

/**
 * The handler comes after the spread, so it holds whatever the match carries.
 */
function Hero({ match }: { match: PlateMatch }) {
  return <ScorePlate size="hero" {...match} onOpenTeam={nothing} />
}
