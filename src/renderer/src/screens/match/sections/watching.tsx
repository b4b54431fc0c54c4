/*
 * Draws the two sections that a page shows even when its scores are hidden: where to watch, and
 * the rewards for watching. Both work out their content from the model on each render and draw
 * nothing when there is none. Links go out through ExternalLink.
 */
import { RewardCampaign } from '../../../../../core/model/RewardCampaign'
import { WatchTarget } from '../../../../../core/model/WatchTarget'
import { RewardCopy } from '../../../../../core/rewards/RewardCopy'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import type { MatchModel } from '../matchModel'
import { ExternalLink, WatchLine } from './ExternalLink'
import { Section } from './Section'
import styles from './sections.module.css'

// What every sport may have, and never tells the score.

export function WhereToWatch({ model: { event, region, locale } }: { model: MatchModel }) {
  // The region and locale take part in the choice, so the same event can lead to different targets
  // for different people.
  const target = WatchTarget.make(event, region, locale)
  return (
    target && (
      <Section title={MatchPageCopy.whereToWatch}>
        <WatchLine url={target.url}>{WatchTarget.title(target)}</WatchLine>
      </Section>
    )
  )
}

/** What a platform gives for watching the match. */
export function Rewards({ model: { event, state, zone, now } }: { model: MatchModel }) {
  // The end is exclusive: a campaign is gone once now equals endsAt.
  const campaigns = state.rewards.filter(
    (campaign) => RewardCampaign.covers(campaign, event) && now < campaign.endsAt,
  )
  if (campaigns.length === 0) return null
  return (
    <Section title={MatchPageCopy.rewards}>
      <ul className={styles.lines}>
        {campaigns.map((campaign) => {
          // A campaign may yield no usable address; its line then stands without a link. The label
          // carries the campaign's title, as the visible word is the same on every row.
          const url = RewardCampaign.sourceURL(campaign)
          return (
            <li key={campaign.id}>
              {RewardCopy.rowLine(campaign, zone)}{' '}
              {url && (
                <ExternalLink url={url} label={MatchPageCopy.detailsFor(campaign.title)}>
                  {MatchPageCopy.details}
                </ExternalLink>
              )}
            </li>
          )
        })}
      </ul>
    </Section>
  )
}
