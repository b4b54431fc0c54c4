import { BrowseCopy } from '../../../core/ui/browse/BrowseCopy'
import { VisuallyHidden } from './VisuallyHidden'

/** Tells a screen reader what a search found, once it has ended. It must be there before, or nobody hears it. */
export function ResultCount({ count }: { count: number | undefined }) {
  return (
    <VisuallyHidden>
      <span role="status">{count ? BrowseCopy.resultCount(count) : ''}</span>
    </VisuallyHidden>
  )
}
