/*
 * Picks the sections of a match page by sport. The sport is first reduced to a section kind, and
 * the table below maps each kind to a component that takes the whole model. Sports made of periods
 * share the component at the end of the file.
 */
import type { ComponentType } from 'react'
import { MatchSections, type SectionKind } from '../../../../../core/ui/match/MatchSections'
import type { MatchModel } from '../matchModel'
import { BaseballSections } from './BaseballSections'
import { CricketSections } from './CricketSections'
import { HiddenNote, Periods, Plays } from './details'
import { EsportsSections } from './EsportsSections'
import { FootballSections } from './FootballSections'
import { Formula1Sections } from './Formula1Sections'
import { TennisSections } from './TennisSections'
import { WhereToWatch } from './watching'

type Sections = ComponentType<{ model: MatchModel }>

/**
 * The Record type makes a new SectionKind fail to compile until it has an entry.
 * PeriodSportSections can be named before its place in the file because function declarations are
 * hoisted; a const arrow there would throw on load.
 */
const sections: Record<SectionKind, Sections> = {
  football: FootballSections,
  periodSport: PeriodSportSections,
  esports: EsportsSections,
  cricket: CricketSections,
  tennis: TennisSections,
  formula1: Formula1Sections,
  baseball: BaseballSections,
}

/** What stands under the hero, by the match's sport. */
export function MatchSectionsFor({ model }: { model: MatchModel }) {
  const SectionsOfSport = sections[MatchSections.of(model.event.sport)]
  return <SectionsOfSport model={model} />
}

function PeriodSportSections({ model }: { model: MatchModel }) {
  return (
    <>
      <WhereToWatch model={model} />
      {model.showsDetail ? (
        <>
          <Periods model={model} />
          <Plays model={model} />
        </>
      ) : (
        <HiddenNote model={model} />
      )}
    </>
  )
}
