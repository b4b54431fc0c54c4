import { adminScenes } from './esports/admin/adminScenes'
import { cod } from './esports/cod'
import { cs2 } from './esports/cs2'
import { dota2 } from './esports/dota2'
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

/** Every pack by its folder. What no pack draws plays as words alone. */
export const scenePacks: Readonly<Record<string, ScenePack>> = {
  shared,
  'football/goals': footballGoals,
  'football/cards': footballCards,
  'football/phases': footballPhases,
  'football/interruptions': footballInterruptions,
  'football/lineups': footballLineups,
  'teamSport/shared': teamSportShared,
  'teamSport/admin': teamSportAdmin,
  'teamSport/basketball': basketball,
  'teamSport/americanFootball': americanFootball,
  'teamSport/iceHockey': iceHockey,
  'teamSport/cricket': cricket,
  'teamSport/rugby': rugby,
  'teamSport/handball': handball,
  'esports/admin': {
    // Drawn round the emblem of each title.
    scenes: adminScenes([cs2, lol, dota2, valorant, r6, mlbb, kog, overwatch, sc2, rocketLeague, cod, eafc]),
  },
  'esports/cod': cod,
  'esports/cs2': cs2,
  'esports/dota2': dota2,
  'esports/eafc': eafc,
  'esports/kog': kog,
  'esports/lol': lol,
  'esports/mlbb': mlbb,
  'esports/overwatch': overwatch,
  'esports/r6': r6,
  'esports/rocketLeague': rocketLeague,
  'esports/sc2': sc2,
  'esports/valorant': valorant,
}
