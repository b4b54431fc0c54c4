import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'

/** The offer to report the last crash. */
export function crashApi({ crashOffer }: Pick<ApiContext, 'crashOffer'>): ApiHandlers['crash'] {
  return {
    offer: () => crashOffer?.offer() ?? { waitMs: 0 },
    settle: () => crashOffer?.settle(),
  }
}
