/*
 * Words a viewing-reward campaign twice: as the title and body of a notification, and as a row on
 * the match page, which needs the zone in which its last day is counted.
 */
import { type RewardCampaign, RewardPlatform } from '../model/RewardCampaign'
import type { AlertCopy } from '../renderers/SportRenderer'
import { RenderText } from '../text/RenderText'
import { SECOND } from '../time/iso'

export const RewardCopy = {
  notification(campaign: RewardCampaign, competitionName: string): AlertCopy {
    const { title, platform, linking, watchMinutes, regions = [] } = campaign
    const parts = [
      platform !== 'other' && RewardPlatform.name(platform),
      linking,
      watchMinutes !== undefined && `watch ${watchMinutes} min`,
      competitionName,
      RewardCopy.regionsPhrase(regions),
    ]
    // The filter drops false, undefined and an empty competition name, so no separator stands
    // alone; 0 minutes would still read "watch 0 min".
    return { title: `Rewards open: ${title}`, body: parts.filter(Boolean).join(' · ') }
  },

  /** "DE, FR and GB only" */
  regionsPhrase(codes: readonly string[]): string | undefined {
    if (codes.length === 0) return undefined
    // A single code leaves this empty: DE gives "DE only", without an "and".
    const others = codes.slice(0, -1).join(', ')
    return `${others === '' ? '' : `${others} and `}${codes.at(-1)} only`
  },

  /** A campaign on the match page. One that ends at midnight runs until the day before. */
  rowLine({ title, platform, endsAt }: RewardCampaign, timeZone: string): string {
    const lastDay = RenderText.day(endsAt - SECOND, timeZone)
    return `${title} · until ${lastDay} · ${RewardPlatform.name(platform)}`
  },
}
