/*
 * Supplies the wording of the about section. Most of it is fixed; dataSources composes its credits
 * by grouping the given sports under their data vendors, one sentence each, in the order of
 * allDataVendor.
 */
import type { Sport } from '../../model/Sport'
import { AlertLevelCopy } from '../alerts/AlertLevelCopy'
import { allDataVendor, DataVendor } from '../match/DataVendor'

/** "a, b and c" */
export const andList = AlertLevelCopy.listed

export function capitalised(text: string): string {
  // Spreading goes by code point, so a character stored as two units isn't cut in half. Empty text
  // stays empty.
  const [first = '', ...rest] = text
  return first.toUpperCase() + rest.join('')
}

/** The words about the program itself. */
export const AboutCopy = {
  section: 'About',
  version: (short: string, build: string): string => `Version ${short} (${build})`,
  sendFeedback: 'Send Feedback…',
  privacy: 'Privacy Policy',
  terms: 'Terms of Use',
  refunds: 'Refund Policy',
  acknowledgements: 'Acknowledgements…',
  notAffiliated:
    "Tallyfin isn't affiliated with any club, league, team, player or game publisher. Names and logos belong to their owners.",
  licenceUnavailable: 'Licence text unavailable.',
  /** For screen readers. */
  licenceText: (name: string): string => `${name} licence text`,
  openNotificationSettings: 'Open Notification Settings',
  allowNotifications: 'Allow Notifications',

  /** "Football data from API-Football. Esports data from PandaScore." */
  dataSources: (footballGeneration: number | undefined, sports: readonly Sport[]): string =>
    allDataVendor
      .flatMap((vendor) => {
        // The generation passed in can change which vendor a sport falls under, so the credit
        // follows the source in use.
        const words = sports
          .filter((sport) => DataVendor.of(sport, footballGeneration) === vendor)
          .map(DataVendor.word)
        // A vendor that supplies none of the sports gets no sentence.
        if (words.length === 0) return []
        return [`${capitalised(andList(words))} data from ${DataVendor.lineName(vendor)}.`]
      })
      .join(' '),
}
