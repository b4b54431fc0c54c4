/*
 * Turns a snapshot and one match into what the alarm and match night menu items need: their
 * present state and the callbacks that change it. The callbacks only send requests over the bridge
 * and alter nothing here, so a new state shows once `alarmOf` is called with a later snapshot.
 */
import { AlarmMenuModel } from '../../../../core/alarm/AlarmMenuModel'
import type { Event } from '../../../../core/model/Event'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { AlarmSwitchProps } from '../../components/menus/AlarmSwitchItem'
import type { MatchNightProps } from '../../components/menus/MatchNightItem'
import { api, send } from '../bridge'
import { effectiveOf, followsOf } from '../snapshot/rebuild'
import { zoneOf } from '../system/useTimeZone'

/** How a match stands with its alarm and with match night, and what changes them. */
export function alarmOf(snapshot: AppSnapshot, match: Event, now: number, systemTimeZone: string) {
  const settings = effectiveOf(snapshot.settings)
  const follows = followsOf(snapshot.follows).active
  const zone = zoneOf(snapshot, systemTimeZone)
  const alarm = AlarmMenuModel.alarm(match, settings, follows, now, zone)
  const night = settings.matchNight
  // With no match night running this compares undefined with the id and gives false.
  const partOfMatchNight = night?.eventId === match.id

  const alarmSwitch: AlarmSwitchProps = {
    state: AlarmMenuModel.switchState(alarm, partOfMatchNight),
    onArm: (lead) => send(api.match.armAlarm(match.id, lead)),
    onDisarm: () => send(api.match.disarmAlarm(match.id)),
  }
  const matchNight: MatchNightProps = {
    isOn: partOfMatchNight,
    onStart: () => send(api.match.startMatchNight(match.id)),
    // Stopping names no match, since the settings hold a single match night.
    onStop: () => send(api.match.stopMatchNight()),
    openStream: night?.openStream ?? false,
    // This too acts on the running match night, whichever match it belongs to.
    onSetOpenStream: (on) => send(api.match.setMatchNightOpenStream(on)),
  }
  return { alarm, partOfMatchNight, alarmSwitch, matchNight }
}
