/*
 * Makes share links for matches and copies their pictures to the clipboard. Both build a share
 * context first; a picture then waits briefly for the two crests and hands the card to shareCards.
 * Copies run one after another, chained through the last one asked for, so two pictures do not
 * compete for the clipboard. A share is counted when a link exists or a copy has succeeded.
 */
import { withoutUndefined } from '../../../core/base/values'
import type { Event } from '../../../core/model/Event'
import { settingsTimeZone } from '../../../core/settings/settingsTimeZone'
import { ArtworkPolicy } from '../../../core/theme/ArtworkPolicy'
import { ShareContext } from '../../../core/ui/match/ShareContext'
import { crestDataUrl } from '../../../shared/ShareCardJob'
import type { ApiContext } from '../ApiContext'

/** Seconds that a card waits for a crest. Without it, the side shows the sport's glyph. */
const crestWait = 2

interface Copy {
  readonly eventId: string
  readonly isCopied: Promise<boolean>
}

/** Hands out the links and the pictures of matches. */
export class MatchSharing {
  /** The last picture asked for, until it is copied. */
  private last?: Copy

  constructor(private readonly context: Pick<ApiContext, 'env' | 'shareCards' | 'log'>) {}

  link(match: Event): string | undefined {
    const share = this.share(match)
    if (share) this.context.env.metrics.recordShareCreated(share.card.sport)
    return share?.url
  }

  /** A second press joins the copy under way; another match's picture is copied after it. */
  copyCard(match: Event): Promise<boolean> {
    const before = this.last
    // Only the latest copy can be joined. With presses for A, B and A again, the third is a new
    // copy that waits for B.
    if (before?.eventId === match.id) return before.isCopied
    const isCopied = (async () => {
      // The catch keeps a failed copy of another match from failing this one. Whoever asked for
      // the earlier copy still gets its error.
      await before?.isCopied.catch(() => {})
      return this.draw(match)
    })()
    const copy = { eventId: match.id, isCopied }
    this.last = copy
    const end = () => {
      // If another match was asked for meanwhile, last already points to that copy and must stay,
      // or a second press for it would start a copy anew.
      if (this.last === copy) this.last = undefined
    }
    // Handling both outcomes clears last after a failure too, so the same match can be tried
    // again. It also keeps this side chain from ending in an unhandled rejection; the caller holds
    // isCopied itself.
    isCopied.then(end, end)
    return isCopied
  }

  /** Made anew for each share, which has an id of its own. */
  private share(event: Event): ShareContext | undefined {
    const { env } = this.context
    const { state, serverBaseURL: base } = env
    const { settings } = env.settingsStore
    // The context can be undefined, as for a match without two sides; callers must handle that.
    return ShareContext.make({
      event,
      base,
      shareId: env.seams.newId(),
      renderer: state.registry.renderer(event.sport),
      colours: state.colours(event),
      artworkKinds: ArtworkPolicy.kinds(state.artworkKinds, settings.showArtwork),
      timeZone: settingsTimeZone(settings, () => env.system.timeZone),
    })
  }

  private async draw(match: Event): Promise<boolean> {
    const { env, shareCards, log } = this.context
    try {
      const share = this.share(match)
      if (!share || !shareCards) {
        log(
          `Copy as image: nothing to copy (share context ${heldOrNone(share)}, clipboard ${heldOrNone(shareCards)}).`,
        )
        return false
      }
      const { card, homeCrestPath, awayCrestPath } = share
      // Both crests load side by side, so the card waits about two seconds at most, not four.
      const [homeCrest, awayCrest] = await Promise.all([this.crest(homeCrestPath), this.crest(awayCrestPath)])
      log(`Copy as image: crests ${heldOrNone(homeCrest)} and ${heldOrNone(awayCrest)}.`)
      if (!(await shareCards.copy(withoutUndefined({ card, homeCrest, awayCrest })))) {
        log('Copy as image: the card was not copied.')
        return false
      }
      env.metrics.recordShareCreated(card.sport)
      return true
    } catch (error) {
      log(`Copy as image failed: ${error}`)
      // Thrown on after logging, so the caller can tell an error from the plain false of a card
      // that was not copied.
      throw error
    }
  }

  private async crest(path: string | undefined): Promise<string | undefined> {
    if (path === undefined) return undefined
    const { artworkLoader, lifetime } = this.context.env
    // Starts as a function that does nothing, because the compiler cannot see that the promise
    // below runs its callback at once and replaces it.
    let cancel = () => {}
    const late = new Promise<undefined>((resolve) => {
      cancel = lifetime.schedule(crestWait, () => resolve(undefined))
    })
    try {
      // If the timer wins, the race gives undefined and the card goes on without the crest. The
      // load itself is not stopped; its result is merely ignored.
      return crestDataUrl(await Promise.race([artworkLoader.image(path), late]))
    } catch {
      return undefined
    } finally {
      // Takes the timer back when the image came first or failed, so none is left running.
      cancel()
    }
  }
}

function heldOrNone(value: unknown): string {
  return value === undefined ? 'none' : 'held'
}
