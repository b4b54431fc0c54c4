/*
 * Draws a toolbar of round toggle chips, one for each sport that the week can be narrowed to.
 * Which chip is pressed comes from the router's week sport, while muted and favourite sports come
 * from the settings. A click changes the router through showOnly, and the chip's menu can also
 * send a mute over the bridge, whose effect is seen here once the settings change.
 */
import { MenuItem, ToggleButton, Toolbar } from '@fluentui/react-components'
import { SpeakerMute16Filled } from '@fluentui/react-icons/svg/speaker-mute'
import type { Sport } from '../../../../core/model/Sport'
import { SportOrder } from '../../../../core/shell/SportOrder'
import { MyWeekSection } from '../../../../core/ui/following/MyWeekSection'
import { SportChipCopy } from '../../../../core/ui/following/SportChipCopy'
import { api, send } from '../../app/bridge'
import type { FollowingSources } from '../../app/FollowingSources'
import { nav, useNavigation } from '../../app/navigation/nav'
import { sportName } from '../../app/sportName'
import { glyphFor } from '../../components/identity/glyphFor'
import { RowMenu } from '../../components/menus/RowMenu'
import { FollowingCopy } from './FollowingCopy'
import styles from './SportChips.module.css'
import { showOnly } from './showOnly'

interface SportChipsProps {
  /** The sports with matches in the week. */
  inWeek: ReadonlySet<Sport>
  sources: FollowingSources
}

/** Narrows My Week to one sport at a time. A single chip would have nothing to choose from. */
export function SportChips({ inWeek, sources: { state, settings } }: SportChipsProps) {
  // The chip answers at once, also where the week takes a moment to follow.
  useNavigation()
  const { favouriteSports, mutedSports } = settings
  // Undefined while the whole week is shown, in which case no chip is pressed.
  const { weekSport } = nav.router
  const order = SportOrder.ordered(state.servedSports, favouriteSports)
  const sports = MyWeekSection.chipSports(order, inWeek, favouriteSports, mutedSports, weekSport)
  // One sport or none gives no toolbar at all. With football alone the list has length 1 and
  // nothing is drawn, with football and tennis it has 2 and both chips appear.
  if (sports.length < 2) return null
  return (
    <Toolbar className={styles.chips} aria-label={FollowingCopy.sports}>
      {sports.map((sport) => (
        <SportChip
          key={sport}
          sport={sport}
          name={sportName(sport, state)}
          isOn={sport === weekSport}
          isMuted={mutedSports.has(sport)}
        />
      ))}
    </Toolbar>
  )
}

interface SportChipProps {
  sport: Sport
  name: string
  isOn: boolean
  isMuted: boolean
}

function SportChip({ sport, name, isOn, isMuted }: SportChipProps) {
  const Glyph = glyphFor(SportChipCopy.glyph(sport))
  // The mute entry sends the opposite of the present state, so the same entry mutes a sport and
  // brings it back. It keeps no state of its own: the label turns only when isMuted does.
  const menu = (
    <>
      <MenuItem onClick={() => showOnly(sport)}>{SportChipCopy.showOnly(name)}</MenuItem>
      <MenuItem onClick={() => send(api.following.setSportMuted(sport, !isMuted))}>
        {isMuted ? SportChipCopy.unmute(sport) : SportChipCopy.mute(sport)}
      </MenuItem>
    </>
  )
  // A click on the pressed chip passes undefined and so brings back the whole week, a click on
  // another replaces the sport. The menu's first entry differs in that it sets the sport even when
  // the chip is already pressed.
  return (
    <RowMenu items={menu}>
      <ToggleButton
        className={styles.chip}
        shape="circular"
        icon={
          <>
            <Glyph fontSize={20} />
            {isMuted && (
              <span className={styles.muted}>
                <SpeakerMute16Filled fontSize={12} />
              </span>
            )}
          </>
        }
        checked={isOn}
        title={name}
        aria-label={name}
        onClick={() => showOnly(isOn ? undefined : sport)}
      />
    </RowMenu>
  )
}
