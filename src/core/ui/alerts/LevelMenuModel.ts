/*
 * Builds the menus from which a person picks an alert level for a team, a player, a competition, a
 * sport or the whole app. Each menu is plain data: a label for the closed menu and items with
 * their ticks and help. A follow's level in force is worked out first, then its stored alert kinds
 * are compared with those of that level. If they differ, the menu reads "Custom" and ticks
 * nothing.
 */
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedPlayer } from '../../follows/FollowedPlayer'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { AlertLevel, allAlertLevel } from '../../model/AlertLevel'
import { AlertLevelBook } from '../../model/AlertLevelBook'
import { CompetitionAlerting, isCustom } from '../../model/CompetitionAlerting'
import { AlertLevelCopy } from './AlertLevelCopy'

export interface LevelMenuItem {
  /**
   * Equal to `level` on an item that sets one. The other two ids stand for having no level.
   */
  id: 'inherit' | 'notchOnly' | AlertLevel
  title: string
  help: string
  isTicked: boolean
  /** Sets no level. */
  isInherit: boolean
  level?: AlertLevel
}

/** A menu of alert levels, drawn alike wherever one stands. */
export interface LevelMenu {
  /** What the closed menu reads. */
  label: string
  items: LevelMenuItem[]
}

/**
 * Taken out of their object, so these functions must not rely on `this`.
 */
const { detail, line, name } = AlertLevelCopy

export const LevelMenuModel = {
  /** `sportName` as it stands inside a sentence. */
  team(
    follow: FollowedTeam,
    book: AlertLevelBook,
    sportName: string,
    inheritTitle = `Same as your ${sportName} teams`,
  ): LevelMenu {
    const level = FollowedTeam.effectiveLevel(follow, book)
    // Judged by the stored kinds alone. A level that changes without its kinds being rewritten
    // would therefore turn the follow into a custom one, which is why `AlertLevelEditor` updates
    // both.
    const hasOwnKinds = isCustom(follow.alertKinds, AlertLevel.teamAlertKinds(level, follow.sport))
    return followMenu(follow, level, hasOwnKinds, book, inheritTitle, (each) => detail(each, follow.sport))
  },

  /** The sentences about a sport describe a team's alerts, so a player's menu has the general ones. */
  player(follow: FollowedPlayer, book: AlertLevelBook, sportName: string): LevelMenu {
    const level = FollowedPlayer.effectiveLevel(follow, book)
    const hasOwnKinds = isCustom(follow.alertKinds, AlertLevel.playerAlertKinds(level, follow.sport))
    return followMenu(follow, level, hasOwnKinds, book, `Same as your ${sportName} players`, line)
  },

  competition(follow: FollowedCompetition, book: AlertLevelBook): LevelMenu {
    const { sport, level } = follow
    // Having no level is not enough: a competition with alerts for all its matches has no level
    // either, yet reads "Custom".
    const isNotchOnly = CompetitionAlerting.isNotchOnly(FollowedCompetition.alerting(follow))
    const notchOnly: LevelMenuItem = {
      id: 'notchOnly',
      title: AlertLevelCopy.notchOnly,
      help: AlertLevelCopy.notchOnlyDetail(CompetitionAlerting.notchOnlyLevel(sport, book), sport),
      isTicked: isNotchOnly,
      isInherit: true,
    }
    // Without a level this label is reached only by a competition with alerts of its own. No item
    // is ticked then, as undefined equals no level.
    const ownLabel = level === undefined ? AlertLevelCopy.custom : name(level)
    return {
      label: isNotchOnly ? notchOnly.title : ownLabel,
      items: [notchOnly, ...levelItems(level, (each) => detail(each, sport))],
    }
  },

  /** A row of Settings: the app's default, or with an inherit title a sport's level. */
  setting(current: AlertLevel | undefined, fallback: AlertLevel, inheritTitle?: string): LevelMenu {
    // The app's default has nothing to inherit from, so its menu gets no such item.
    const inherit =
      inheritTitle === undefined
        ? []
        : [inheritItem(inheritTitle, fallback, line(fallback), current === undefined)]
    // The label falls back but the tick does not. A sport without a level reads "Big moments" when
    // closed, while its tick stands on the inherit item.
    return { label: name(current ?? fallback), items: [...inherit, ...levelItems(current, line)] }
  },

  // Goes by the label and not by the level, so a custom follow whose level is silent does not
  // count: it still has alerts.
  isSilent: ({ label }: LevelMenu): boolean => label === name('silent'),
}

function followMenu(
  { sport, level: own }: FollowedTeam | FollowedPlayer,
  level: AlertLevel,
  hasOwnKinds: boolean,
  book: AlertLevelBook,
  inheritTitle: string,
  help: (level: AlertLevel) => string,
): LevelMenu {
  // What the follow would take without a level of its own. It can differ from `level`, the one in
  // force.
  const inherited = AlertLevelBook.level(book, sport)
  // A custom follow has no ticked item to explain it, so the first item's help does.
  const inheritHelp = hasOwnKinds ? AlertLevelCopy.customHelp(level) : help(inherited)
  return {
    label: hasOwnKinds ? AlertLevelCopy.custom : name(level),
    items: [
      inheritItem(inheritTitle, inherited, inheritHelp, own === undefined && !hasOwnKinds),
      ...levelItems(hasOwnKinds ? undefined : own, help),
    ],
  }
}

/**
 * The title names the level that would be inherited even while another is chosen, as in "Same as
 * your football teams (Start and result)".
 */
function inheritItem(title: string, level: AlertLevel, help: string, isTicked: boolean): LevelMenuItem {
  return { id: 'inherit', title: `${title} (${name(level)})`, help, isTicked, isInherit: true }
}

function levelItems(ticked: AlertLevel | undefined, help: (level: AlertLevel) => string): LevelMenuItem[] {
  return allAlertLevel.map((level) => ({
    id: level,
    title: name(level),
    help: help(level),
    isTicked: level === ticked,
    isInherit: false,
    level,
  }))
}
