/*
 * Holds the words of the first run, as constants where they are fixed and as functions where they
 * depend on a step, a name or a choice. The base table is worded for Windows, and a smaller one
 * has the entries that read differently on Linux. A page gets its table from `onboardingCopyFor`,
 * which brings the two together for its platform. The lines about the score bar and notifications
 * are chosen from the user's choice together with the alert level, and the order of the checks
 * decides which of the two wins.
 */
import { AlertLevel } from '../../model/AlertLevel'
import type { ScoresChoice } from '../../settings/ScoresChoice'
import { type CopyPlatform, withPlatformWords } from '../../text/copyPlatform'
import { AlertLevelCopy } from '../alerts/AlertLevelCopy'
import type { BarChoice } from '../settings/BarChoice'

/**
 * One point on the welcome page: a glyph with a short title and a sentence.
 */
export interface WelcomeRow {
  /** The name of the glyph that the page draws. */
  symbol: string
  title: string
  line: string
}

/** Every word of the first-run flow, written for Windows. Settings shows some of them too. */
export const OnboardingCopy = {
  // The frame.
  getStarted: 'Get started',
  next: 'Next',
  back: 'Back',
  done: 'Done',
  skip: 'Skip',
  // Both numbers go in unchanged, so a caller that counts from 0 has to add 1 to get "Step 1 of
  // 5".
  stepLabel: (step: number, total: number): string => `Step ${step} of ${total}`,

  // Welcome.
  welcomeHeadline: 'Live scores and reminders for the teams you follow.',
  welcomeStillLabel:
    'A preview of Tallyfin on a PC: a score plate in the score bar, and a toast announcing a goal.',
  stillToastTitle: 'Goal, Arsenal',
  stillToastBody: "Arsenal 1, Chelsea 0. Tolvane, 67'.",
  // Each call builds a new list, so a caller that changes its own doesn't touch another's.
  welcomeRows: (): WelcomeRow[] => [
    {
      symbol: 'menubar.rectangle',
      title: 'Live score on your screen',
      line: 'A small bar shows the score at each big moment.',
    },
    {
      symbol: 'arrow.triangle.2.circlepath',
      title: 'Reminders before each match',
      line: 'If a match moves, your reminder moves with it.',
    },
    { symbol: 'hand.raised', title: 'No account', line: 'No sign-up, no ads, no betting.' },
  ],

  // Sports.
  sportsTitle: 'What do you follow?',
  sportsStepLine: 'Pick your sports, favourite first.',

  // Follow.
  followTitle: 'Follow your teams',
  followLine: 'You get their matches and a reminder before each one.',
  competitionsLabel: 'Competitions',
  competitionsLine: 'On the score bar only. For alerts, open it under Competitions.',
  popularOrgs: 'Popular orgs',
  loadingCompetitions: 'Loading competitions…',
  searching: 'Searching…',
  searchUnreachable: "Tallyfin can't reach the server right now. Try again in a moment.",

  // The week.
  weekTitle: 'Your week',
  weekMovesLine: 'If a match moves, this list and your reminders move with it.',
  weekLoading: 'Finding your matches…',
  weekEmpty: 'Nothing in the next 7 days for what you follow. You can add more any time.',
  weekUnavailable: "Can't reach the server right now. Your week will appear in the Following tab.",
  weekNothing: 'Nothing followed yet. Go back to pick teams, or carry on and add them later.',
  backToFollow: 'Back to Follow',
  /** For screen readers. */
  changeTimeZoneLabel: 'Change time zone',

  // Calm.
  calmTitle: 'How many alerts do you want?',
  calmLine: 'Pick a level. You can change it for any team later.',
  suggested: 'Suggested',
  yourTeams: 'Your teams',
  sameAsAbove: 'Same as above',
  justRemindMeLevelNote: 'Just remind me is on, so goals and results stay hidden whatever the level.',
  // The name goes in as it is, so this needs the sport's display name: "Football" gives "For
  // Football:".
  calmSportLabel: (sportName: string): string => `For ${sportName}:`,

  // Alerts: the score bar and the reminder.
  alertsTitle: 'Your settings',
  alertsLine: 'You can change all of this later in Settings.',
  barShowsTitle: 'Score bar',
  barMoments: 'For big moments',
  barMomentsLine: 'Shows for the start, goals and breaks, then leaves.',
  barAlways: 'For the whole match',
  barAlwaysLine: 'Stays while your match is live.',
  barAnimations: 'Only for animations',
  barAnimationsLine: 'Shows only while a goal animation plays.',
  barOff: 'Off',
  barOffLine: 'Scores stay in the system tray.',
  /** When the score bar shows for what is followed at this level. */
  barLine(choice: BarChoice, level: AlertLevel): string {
    // These two choices read the same at any level, so they are settled before the level is looked
    // at. The lines are read from `OnboardingCopy` by name, not through `this`: the method works
    // when passed on by itself, but a platform's own wording of these lines wouldn't show up here.
    if (choice === 'always') return OnboardingCopy.barAlwaysLine
    if (choice === 'off') return OnboardingCopy.barOffLine
    // What is left depends on scenes. A level that plays none keeps the bar hidden under either
    // choice, and the sentence names that level so that the reader knows what to change.
    if (!AlertLevel.playsScenes(level)) return `Stays hidden with ${AlertLevelCopy.name(level)}.`
    const isAnimations = choice === 'animations'
    // The shared lines speak of goals, which don't fit a level of just the start and the result.
    // That level has its own pair below: with 'animations' it reads "Shows only while it plays the
    // start or the result."
    if (level !== 'startAndResult') {
      return isAnimations ? OnboardingCopy.barAnimationsLine : OnboardingCopy.barMomentsLine
    }
    return isAnimations
      ? 'Shows only while it plays the start or the result.'
      : 'Shows for the start, breaks and the result, then leaves.'
  },
  barShowsCaption: 'It hides while an app is full screen. Right-click it for more.',
  /** In a Wayland session. */
  barStaysCaption: "Some full-screen apps can't be noticed here. Right-click the score bar to hide it.",
  barPictureScore: 'ARS 2–1 CHE',
  reminderTitle: 'Remind me before each match',
  severalLeadsNote: 'Your default has several reminders. Picking one here replaces them.',

  // Alerts: everything else.
  notificationsTitle: 'Notifications',
  // Without a level the words are those for 'bigMoments', which promise reminders and goals.
  notificationsLine(choice: ScoresChoice, level: AlertLevel = 'bigMoments'): string {
    // This has to come first: at 'silent' not even reminders arrive, so 'justRemindMe' must not
    // get to promise them.
    if (level === 'silent') return 'No reminders or alerts come for what you follow.'
    // The choice to hide scores outweighs a louder level: 'justRemindMe' with 'startAndResult'
    // still speaks of reminders alone.
    if (level === 'remindersOnly' || choice === 'justRemindMe') return 'Reminders come as notifications.'
    return level === 'startAndResult'
      ? 'Reminders, the start and the result come as notifications.'
      : 'Reminders and goals come as notifications.'
  },
  notificationsOff: 'Notifications are off',
  notificationsOffLine: 'Turn them on in Windows Settings.',
  sendTestAlert: 'Send a test alert',
  testAlertSent: 'Sent. If you do not see it, turn on notifications for Tallyfin in Windows Settings.',
  testAlertTitle: 'Tallyfin test alert',
  testAlertBody: 'This is how your alerts will reach you.',
  scoresTitle: 'Scores',
  liveWithMe: 'Live with me',
  liveWithMeLine: 'Scores and goals as they happen.',
  justRemindMe: 'Just remind me',
  justRemindMeLine: 'Reminders only. No scores anywhere.',
  scoresSettingsCaption:
    'Applies to the score bar, the system tray, lists, the match screen and alerts. Alerts already delivered stay in the notification centre.',
  kindsHiddenNote: 'Goal, card and result alerts are off while scores are hidden.',
  shareUsageTitle: 'Share anonymous usage data',
  shareUsageLine: 'Which features and sports you use, and when, with a random ID. No account, no IP address.',
  openAtLoginLine: 'So reminders still come after a restart.',
  startOnSignInTitle: 'Start Tallyfin when I sign in',
  startOnSignInNeedsApproval:
    'Windows has this turned off. You can turn it on in Windows Settings, under Apps, then Startup.',
  startOnSignInUnavailable: 'This copy of Tallyfin is not installed, so it cannot start with Windows.',
  startOnSignInFailed: 'Windows would not change this just now. You can set it later in Settings.',
  trayLine: 'Tallyfin keeps running in the system tray after you close its window.',
}

/**
 * Just the entries that name Windows, its tray or its toasts, or otherwise read differently on
 * Linux. The type takes its keys from `OnboardingCopy`, so a misspelt one doesn't compile, but an
 * entry left out here is no error. Whoever adds a sentence about Windows above has to think of
 * this table too.
 */
export const OnboardingLinuxWords: Partial<typeof OnboardingCopy> = {
  welcomeStillLabel:
    'A preview of Tallyfin on a computer: a score plate in the score bar, and a notification announcing a goal.',
  scoresSettingsCaption:
    'Applies to the score bar, the system tray, lists, the match screen and alerts. Alerts already delivered stay in your notification list.',
  notificationsOffLine: "Turn them on in your system's settings.",
  testAlertSent: "Sent. If you do not see it, turn on notifications for Tallyfin in your system's settings.",
  trayLine: 'Tallyfin keeps running after you close its window.',
  startOnSignInNeedsApproval:
    "Your system has this turned off. You can turn it on in your system's settings.",
  startOnSignInUnavailable: 'This copy of Tallyfin is not installed, so it cannot start when you sign in.',
  startOnSignInFailed: 'Tallyfin could not change this just now. You can set it later in Settings.',
}

/**
 * Without a platform the Windows words are used. The result has the type of the full table, so
 * pages can read any entry without asking whether Linux has its own.
 */
export const onboardingCopyFor = (platform: CopyPlatform = 'windows'): typeof OnboardingCopy =>
  withPlatformWords(platform, OnboardingCopy, OnboardingLinuxWords)
