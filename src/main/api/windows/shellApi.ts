import { isObject } from '../../../core/json/codec'
import type { ApiHandlers, PageRoute } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { id, isSoundName, refuse } from '../checks'

const tabKinds = ['following', 'competitions', 'browse', 'settings'] as const

/** The main window, the flyout, and what leaves the program. */
export function shellApi({ shell }: Pick<ApiContext, 'shell'>): ApiHandlers['shell'] {
  /** The flyout goes first, whatever becomes of the wish. */
  const openFromFlyout = (route: () => PageRoute | undefined) => {
    shell.hideFlyout()
    const wanted = route()
    shell.openApp(wanted && { how: 'show', route: wanted })
  }
  return {
    openApp: (route) =>
      openFromFlyout(() => (route === undefined || route === null ? undefined : pageRoute(route))),
    openSettings: () => openFromFlyout(() => ({ kind: 'settings' })),
    openMatch: (eventId) => openFromFlyout(() => ({ kind: 'event', id: id(eventId) })),

    showFlyout: () => shell.showFlyout(),
    hideFlyout: () => shell.hideFlyout(),
    flyoutHeight(height) {
      if (typeof height === 'number') shell.flyoutHeight(height)
    },

    openExternal: (link) => (typeof link === 'string' ? shell.openExternal(link) : false),
    previewSound(name) {
      if (isSoundName(name)) shell.playSound(name)
    },
  }
}

/** Pages that carry more than an id are the main window's own to open. */
function pageRoute(value: unknown): PageRoute {
  const { kind, id: eventId } = isObject(value) ? value : {}
  if (kind === 'event') return { kind, id: id(eventId) }
  return { kind: tabKinds.find((tab) => tab === kind) ?? refuse('a page it does not know') }
}
