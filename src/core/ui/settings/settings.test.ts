/*
 * Checks the wording the settings show and the rules behind the size slider. Most tests call a
 * copy function with small literal inputs and compare the finished sentence, so a change of
 * wording has to be made here too. The texts vary with the platform, the sports served and the
 * kind of feedback. The last test feeds picks and answers through sizePick in turn, since what it
 * shows depends on their order.
 */
import { expect, it, test } from 'vitest'
import { lookUp } from '../../base/lookUp'
import { DigestSettings } from '../../settings/DigestSettings'
import type { IslandDisplayChoice } from '../../settings/IslandDisplayChoice'
import { AboutCopy } from './AboutCopy'
import { DigestSettingsText } from './DigestSettingsText'
import { FeedbackCopy } from './FeedbackCopy'
import type { FeedbackKind } from './FeedbackKind'
import { IslandDisplayOptions } from './IslandDisplayOptions'
import { SettingsCopy, settingsCopyFor } from './SettingsCopy'
import { type SizePick, sizePick } from './sizePick'

it('says when the digests come', () => {
  // Times are minutes after midnight: 1110 is 18 × 60 + 30, so 18:30 or 6:30 PM, and 0 is
  // midnight. Day 1 is Sunday.
  const evening = { weeklyDay: 1, weeklyMinute: 1110, overnightMinute: 0 }
  const on = { weeklyEnabled: true, overnightEnabled: true }
  const summary = (digests: Partial<DigestSettings>, clock?: 'twelveHour') =>
    DigestSettingsText.summary({ ...DigestSettings.make(), ...digests }, clock)
  // The first row shows the default times. The last sets times but switches nothing on, so it
  // reads "Off" only while both digests are off by default.
  expect([
    summary(on),
    summary({ ...on, ...evening }, 'twelveHour'),
    summary({ ...evening, weeklyEnabled: true }),
    summary({ ...evening, overnightEnabled: true }),
    summary(evening),
  ]).toEqual([
    'Mondays at 09:00, overnight at 08:00',
    'Sundays at 6:30 PM, overnight at 12:00 AM',
    'Sundays at 18:30',
    'Overnight at 00:00',
    'Off',
  ])
  // Days run from 1 for Sunday to 7 for Saturday; 0 and 8 lie outside and fall back to Monday.
  expect([0, 1, 7, 8].map(DigestSettingsText.dayName)).toEqual(['Monday', 'Sunday', 'Saturday', 'Monday'])
})

it('speaks of a computer on Linux and says everything else alike', () => {
  const linux = settingsCopyFor('linux')
  const differing = Object.entries(linux).filter(([name, word]) => word !== lookUp(SettingsCopy, name))
  // The order is that of the keys in the copy, and the list is complete: another text that differs
  // on Linux has to be added here.
  expect(differing.map(([name]) => name)).toEqual([
    'keepAwakeForAlarms',
    'keepAwakeCaption',
    'timeSensitive',
    'scoreBarShortcutTaken',
    'scenesLine',
  ])
  expect(linux.keepAwakeCaption).toBe(
    'A computer that is asleep or shut cannot ring. Keep it awake and open.',
  )
  // A dot between blanks parts the facts of a match, and nothing else.
  expect(SettingsCopy.all().filter((text) => text === '' || text.includes(' · '))).toEqual([])
  // An empty list would pass the check above as well, so this one proves that there are texts in
  // it.
  expect(SettingsCopy.all()).toContain('Mute Rugby union reminders and alerts')
})

it('names the source of each sport that is served, and of no other', () => {
  expect(AboutCopy.dataSources(undefined, ['football', 'esports'])).toBe(
    'Football data from API-Football. Esports data from PandaScore.',
  )
  // With 2 as the first argument football moves to another source. Sports that share a source
  // share a sentence, and esports comes last although it was passed second.
  expect(AboutCopy.dataSources(2, ['football', 'esports', 'basketball', 'rugby', 'tennis'])).toBe(
    'Football, basketball and rugby union data from Highlightly. Tennis data from BALLDONTLIE (not official ATP, WTA or Formula 1 data). Esports data from PandaScore.',
  )
})

it('tells whoever writes what else is sent', () => {
  const details = { appVersion: '1.2.0', build: '1', model: 'X1', hasNotch: false, installId: 'i' }
  const crash: FeedbackKind = { kind: 'crash', crash: { reportDate: 0, crashedAt: 0 } }
  // The competition is a blank, which the prompt below treats as none.
  const derby = { kind: 'derby', home: 'Ajax', away: 'Feyenoord', competition: ' ' } as const
  expect(FeedbackCopy.note(crash, { ...details, macOS: '11 (10.0.22631)' })).toBe(
    "Tallyfin also sends its version (1.2.0, build 1), your Windows version (11 (10.0.22631)), your PC's model (X1), and a random ID. It also sends the time of the crash and its type.",
  )
  // The field macOS carries the system's version on each platform; the platform decides whether
  // the sentence says Windows and PC or Linux and computer.
  expect(FeedbackCopy.note(derby, { ...details, macOS: 'Debian', platform: 'linux' })).toContain(
    "your Linux version (Debian), your computer's model (X1), and a random ID. It also sends the match.",
  )
  expect([FeedbackCopy.headline(derby), FeedbackCopy.prompt(derby)]).toEqual([
    'Suggest a derby: Ajax v Feyenoord',
    'Tell us about the rivalry, if you like.',
  ])
  expect(FeedbackCopy.prompt({ ...derby, competition: 'Cup' })).toMatch(/^Cup\. Tell us/)
})

it('offers each display once, also the chosen one while it is away', () => {
  const displays = ['a', '', 'b', 'c'].map((id) => ({ id, name: 'Display' }))
  const labels = (stored: IslandDisplayChoice) =>
    IslandDisplayOptions.options(displays, stored).map(({ label }) => label)
  // Displays with the same name are numbered from the second on, so that they can be told apart.
  const connected = ['Automatic', 'Display', 'Display (2)', 'Display (3)']
  expect(labels({ kind: 'automatic' })).toEqual(connected)
  expect(labels({ kind: 'display', id: 'tv', name: 'TV' })).toEqual([...connected, 'TV (not available)'])
  // It has another name by now.
  const renamed = { kind: 'display', id: 'b', name: 'Old' } as const
  // Index 2 is display b, after "Automatic" and a. It is found by its id: the label takes the
  // present name, while the choice stays equal to the stored one.
  expect(IslandDisplayOptions.options(displays, renamed)[2]).toEqual({
    choice: renamed,
    label: 'Display (2)',
  })
})

test('the size slider stays where the hand left it until the bar has caught up', () => {
  /** What shows after each scale that comes back, 0 standing for a drawing without news. */
  const shown = (picks: number[], answers: number[]) => {
    let pick = picks.reduce<SizePick | undefined>(sizePick.picked, undefined)
    let chosen = 1
    return answers.map((answer) => {
      const next = answer || chosen
      // This has to run before chosen is overwritten, because the third argument tells whether the
      // scale differs from the one of the drawing before.
      pick = sizePick.afterChosen(pick, next, next !== chosen)
      chosen = next
      return sizePick.shownSize(pick, chosen)
    })
  }
  // The answers 1.1 and 1.2 are echoes of earlier picks, so 1.3 stays on show. Once 1.3 itself has
  // come back nothing is waited for, and 0.8 shows at once.
  expect(shown([1.1, 1.2, 1.3], [0, 1.1, 1.2, 1.3, 0.8])).toEqual([1.3, 1.3, 1.3, 1.3, 0.8])
  expect(shown([1.1, 1], [1.1, 1, 1.5])).toEqual([1, 1, 1.5])
  // Another hand is on the bar's own corner.
  expect(shown([1.1, 1.2], [1.1, 1.45])).toEqual([1.2, 1.45])
  // The bar has this size, and answers nothing.
  expect(shown([1], [0, 1.2])).toEqual([1, 1.2])
  // An answer that equals the last pick settles it, although 1.2 was sent before it.
  expect(sizePick.settles({ last: 1.1, sent: [1.2, 1.1] }, 1.1)).toBe(true)
})
