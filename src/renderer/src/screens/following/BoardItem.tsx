/*
 * Turns each single item of the board into its heading, notice, shelf or list, picked by the
 * item's kind. What is shown comes from the item itself, with the time, time zone and sources
 * taken from the environment. Nothing is stored here: buttons send a request over the bridge, move
 * to another section or change the filter. Two small helpers give headings and notices the same
 * look throughout.
 */
import { Button } from '@fluentui/react-components'
import type { ReactNode } from 'react'
import { FollowingSections } from '../../../../core/calendar/FollowingSections'
import { WeekAgenda } from '../../../../core/calendar/WeekAgenda'
import { ShieldCopy } from '../../../../core/shield/ShieldCopy'
import { WeekLeague } from '../../../../core/ui/following/WeekLeague'
import { api, send } from '../../app/bridge'
import type { RowEnvironment } from '../../app/match/boardRows'
import { nav } from '../../app/navigation/nav'
import { Footer } from '../../app/remote/Footer'
import { sportName } from '../../app/sportName'
import type { Action } from '../../components/Action'
import { LiveChip } from '../../components/live/LiveChip'
import { SectionHeader } from '../../components/SectionHeader'
import { ViewCopy } from '../../components/ViewCopy'
import styles from './BoardItem.module.css'
import type { SingleItem } from './blocks'
import { FollowingCopy } from './FollowingCopy'
import { ForYouShelf } from './ForYouShelf'
import { FollowedMatches, FollowedMoments, FollowedPlayers } from './followChips'
import { showOnly } from './showOnly'
import { WeekHeader } from './WeekHeader'

interface BoardItemProps {
  item: SingleItem
  environment: RowEnvironment
}

/** Everything on the board that is neither a row nor a plate. */
export function BoardItem({ item, environment }: BoardItemProps) {
  const { sources, now, base } = environment
  // Each case narrows the item to its own kind, which is what lets it read fields such as groups
  // or notice. A new kind needs a case of its own, as there is no default.
  switch (item.kind) {
    case 'refollowLabel':
      return <Label title={FollowingSections.needsRefollowTitle} aside={item.count} />
    case 'refollowNotice':
      // The button only sends the request. The notice stays until the board is built without this
      // item.
      return (
        <Notice
          text={item.notice}
          action={{ label: FollowingCopy.ok, onClick: () => send(api.follows.clearUnmatchedNotice()) }}
        />
      )
    case 'forYou':
      return <ForYouShelf groups={item.groups} sources={sources} base={base} />
    case 'liveLabel':
      // The count is passed as a finished chip and not as a number, so Label leaves its look
      // alone.
      return (
        <Label title={FollowingCopy.liveNow} aside={<LiveChip>{ViewCopy.liveCount(item.count)}</LiveChip>} />
      )
    case 'weekHeader':
      return <WeekHeader inWeek={item.sports} hasRows={item.hasRows} sources={sources} />
    // Says that matches are still being looked for, which differs from a week known to be empty.
    // There is nothing to press meanwhile.
    case 'weekUnread':
      return <Notice text={ViewCopy.findingMatches} />
    case 'weekEmpty':
      return (
        <Notice
          text={FollowingCopy.weekEmpty}
          action={{ label: FollowingCopy.browse, onClick: () => nav.select('browse') }}
        />
      )
    case 'weekAllLive':
      return <Notice text={FollowingCopy.weekAllLive} />
    // The week has matches, but not of the picked sport. Calling showOnly with undefined lifts the
    // filter, so the way out is beside the message that names the sport.
    case 'weekFilteredOut':
      return (
        <Notice
          text={FollowingCopy.weekFilteredOut(sportName(item.sport, sources.state))}
          action={{ label: FollowingCopy.showAll, onClick: () => showOnly(undefined) }}
        />
      )
    case 'day':
      // The title is worked out from the start, the current time and the time zone in the sources,
      // so the same day can be worded differently as time passes. Days are level 3 headings and
      // leagues level 4, which puts a league under its day for screen readers.
      return <h3 className={styles.day}>{WeekAgenda.dayTitle(item.start, now, sources.timeZone)}</h3>
    case 'league':
      return <h4 className={styles.league}>{WeekLeague.heading(item.league)}</h4>
    case 'catchUpLabel':
      return <Label title={ShieldCopy.catchUp} aside={item.count} />
    case 'recentLabel':
      return <Label title={FollowingCopy.recent} />
    case 'playersLabel':
      return <Label title={FollowingCopy.players} />
    case 'players':
      return <FollowedPlayers players={item.players} />
    case 'momentsLabel':
      return <Label title={FollowingCopy.moments} />
    case 'moments':
      return <FollowedMoments moments={item.moments} />
    case 'matchesLabel':
      return <Label title={FollowingCopy.matches} />
    case 'matches':
      return <FollowedMatches matches={item.matches} sources={sources} />
    // The item brings its own list of sources to credit, so the footer does not work them out from
    // the rows above.
    case 'footer':
      return <Footer sources={item.sources} />
  }
}

/** A section's heading, with how much it holds. */
function Label({ title, aside }: { title: string; aside?: ReactNode }) {
  // Only a number gets the count style; a chip or nothing goes through as it is. The check is on
  // the type and not on truth, so a count of 0 would still be shown.
  return (
    <SectionHeader
      title={title}
      aside={typeof aside === 'number' ? <span className={styles.count}>{aside}</span> : aside}
    />
  )
}

/** What a section says in place of rows. */
function Notice({ text, action }: { text: string; action?: Action }) {
  // Without an action there is only the text, as while matches are being found.
  return (
    <div className={styles.notice}>
      <p>{text}</p>
      {action && (
        <Button size="small" onClick={action.onClick}>
          {action.label}
        </Button>
      )}
    </div>
  )
}
