import { Emitter } from '../../../../core/base/Emitter'
import { Route } from '../../../../core/shell/Route'
import { Router } from '../../../../core/shell/Router'
import type { Navigation, NavigationFocus } from '../../../../shared/Navigation'
import type { Section } from '../../components/shell/ShellCopy'

/** Where the main window is: the router's tabs and screens, and Settings in a tab's place. */
export class WindowNavigator {
  readonly router = new Router()
  private readonly changes = new Emitter()
  private settingsShown = false
  private version = 0

  constructor() {
    this.router.onChange(() => this.changed())
  }

  readonly subscribe = (listener: () => void): (() => void) => this.changes.on(listener)

  get section(): Section {
    return this.settingsShown ? 'settings' : this.router.tab.kind
  }

  get stack(): readonly Route[] {
    return this.router.stack
  }

  get canGoBack(): boolean {
    return this.router.canGoBack
  }

  /** Rises with every change. */
  get revision(): number {
    return this.version
  }

  /** What a click in the navigation pane does. */
  select(section: Section): void {
    this.settingsShown = section === 'settings'
    this.router.select(section === 'settings' ? this.router.tab : { kind: section })
    if (section === 'settings') this.changed()
  }

  /** Puts a page over the one on screen. */
  push(route: Route): void {
    if (route.kind === 'settings') {
      this.select('settings')
    } else {
      if (Route.isTab(route)) this.settingsShown = false
      this.router.push(route)
    }
  }

  readonly back = (): void => this.router.back()

  /** Goes where the main process asks: for a notification, a link, the flyout or the score bar. */
  apply({ how, route, focus }: Navigation): void {
    if (focus) {
      this.settingsShown = false
      this.focus(focus)
      if (route.kind === 'following') return
    }
    if (how === 'push' || route.kind === 'settings') {
      this.push(route)
    } else {
      if (Route.isTab(route)) this.settingsShown = false
      this.router.show(route)
    }
  }

  private focus(focus: NavigationFocus): void {
    if (focus.kind === 'weekTop') this.router.focusWeekTop()
    else if (focus.kind === 'recent') this.router.focusRecent()
    else this.router.focusWeek(focus.time)
  }

  private changed(): void {
    this.version++
    this.changes.emit()
  }
}
