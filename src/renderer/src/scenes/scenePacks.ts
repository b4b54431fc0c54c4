import { adminScenes } from './esports/admin/adminScenes'
import { cod } from './esports/cod'
import { cs2 } from './esports/cs2'
import { dota2 } from './esports/dota2'
import type { EsportsPack } from './esports/EsportsPack'
import { eafc } from './esports/eafc'
import { kog } from './esports/kog'
import { lol } from './esports/lol'
import { mlbb } from './esports/mlbb'
import { overwatch } from './esports/overwatch'
import { r6 } from './esports/r6'
import { rocketLeague } from './esports/rocketLeague'
import { sc2 } from './esports/sc2'
import { valorant } from './esports/valorant'
import { footballCards } from './football/cards'
import { footballGoals } from './football/goals'
import { footballInterruptions } from './football/interruptions'
import { footballLineups } from './football/lineups'
import { footballPhases } from './football/phases'
import type { ScenePack } from './Scene'
import { shared } from './shared'
import { teamSportAdmin } from './teamSport/admin'
import { americanFootball } from './teamSport/americanFootball'
import { basketball } from './teamSport/basketball'
import { cricket } from './teamSport/cricket'
import { handball } from './teamSport/handball'
import { iceHockey } from './teamSport/iceHockey'
import { rugby } from './teamSport/rugby'
import { teamSportShared } from './teamSport/shared'

/** The titles of esports, each with an emblem for the scenes that all of them share. */
const esportsTitles: Readonly<Record<string, EsportsPack>> = {
  'esports/cs2': cs2,
  'esports/lol': lol,
  'esports/dota2': dota2,
  'esports/valorant': valorant,
  'esports/r6': r6,
  'esports/mlbb': mlbb,
  'esports/kog': kog,
  'esports/overwatch': overwatch,
  'esports/sc2': sc2,
  'esports/rocketLeague': rocketLeague,
  'esports/cod': cod,
  'esports/eafc': eafc,
}

/** Every pack by its folder. What no pack draws plays as words alone. */
export const scenePacks: Readonly<Record<string, ScenePack>> = {
  shared,
  'teamSport/shared': teamSportShared,
  'teamSport/admin': teamSportAdmin,
  'teamSport/americanFootball': americanFootball,
  'teamSport/basketball': basketball,
  'teamSport/cricket': cricket,
  'teamSport/handball': handball,
  'teamSport/iceHockey': iceHockey,
  'teamSport/rugby': rugby,
  'football/goals': footballGoals,
  'football/cards': footballCards,
  'football/phases': footballPhases,
  'football/interruptions': footballInterruptions,
  'football/lineups': footballLineups,
  ...esportsTitles,
  'esports/admin': { scenes: adminScenes(Object.values(esportsTitles)) },
}
