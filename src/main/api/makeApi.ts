/*
 * Puts together the handlers that pages call, by giving one context to the maker of each area. The
 * areas therefore work on the same stores and state: a match loaded through match can be named by
 * its id in reminders or follows straight afterwards.
 */
import type { ApiHandlers } from '../../shared/RemoteApi'
import type { ApiContext } from './ApiContext'
import { followingApi } from './follows/followingApi'
import { followsApi } from './follows/followsApi'
import { packsApi } from './follows/packsApi'
import { pinsApi } from './follows/pinsApi'
import { remindersApi } from './follows/remindersApi'
import { browseApi } from './pages/browseApi'
import { detailApi } from './pages/detailApi'
import { matchApi } from './pages/matchApi'
import { onboardingApi } from './settings/onboardingApi'
import { quickApi } from './settings/quickApi'
import { settingsApi } from './settings/settingsApi'
import { startupApi } from './settings/startupApi'
import { alarmApi } from './windows/alarmApi'
import { bannersApi } from './windows/bannersApi'
import { barApi } from './windows/barApi'
import { crashApi } from './windows/crashApi'
import { shellApi } from './windows/shellApi'
import { streamApi } from './windows/streamApi'

/** Everything that pages may ask for, area by area. */
export function makeApi(context: ApiContext): ApiHandlers {
  // The declared return type makes the compiler report an area that is left out. Makers run once
  // per makeApi call, so what they create, such as the MatchSharing in matchApi with its copy
  // under way, lasts as long as the returned object.
  return {
    alarm: alarmApi(context),
    follows: followsApi(context),
    pins: pinsApi(context),
    reminders: remindersApi(context),
    following: followingApi(context),
    quick: quickApi(context),
    banners: bannersApi(context),
    detail: detailApi(context),
    shell: shellApi(context),
    bar: barApi(context),
    startup: startupApi(context),
    match: matchApi(context),
    browse: browseApi(context),
    settings: settingsApi(context),
    packs: packsApi(context),
    onboarding: onboardingApi(context),
    crash: crashApi(context),
    stream: streamApi(context),
  }
}
