import { Emitter } from '../base/Emitter'
import { sameValue } from '../base/values'
import type { Sport } from '../model/Sport'
import type { SearchScope } from '../nicknames/SearchScope'
import { BrowseMemory } from './BrowseMemory'
import { Route, type TabRoute } from './Route'
import type { ScreenLabel } from './ScreenLabel'
import { SportOrder } from './SportOrder'

export interface SearchRequest {
  readonly query: string
  readonly sport: Sport
  readonly scope: SearchScope
}

/** Where the main window is: a tab, the screens pushed over it, and what they have been asked to do once. */
export class Router {
  readonly browse = new BrowseMemory(() => this.changes.emit())
  /** The one sport My Week shows, if it shows only one. */
  weekSport?: Sport

  private readonly changes = new Emitter()
  private selected: TabRoute = { kind: 'following' }
  private pushed: readonly Route[] = []
  private labels: ReadonlyMap<string, ScreenLabel> = new Map()
  private requests: {
    weekFocus?: number | undefined
    recentFocus?: boolean | undefined
    weekTopFocus?: boolean | undefined
    search?: SearchRequest | undefined
  } = {}

  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  get tab(): TabRoute {
    return this.selected
  }

  /** The pushed screens, oldest first; never a tab. */
  get stack(): readonly Route[] {
    return this.pushed
  }

  get current(): Route {
    return this.pushed.at(-1) ?? this.selected
  }

  get canGoBack(): boolean {
    return this.pushed.length > 0
  }

  select(route: Route): void {
    if (Route.isTab(route)) {
      this.selected = route
      this.setStack([])
    } else this.push(route)
  }

  push(route: Route): void {
    const top = this.pushed.at(-1)
    if (Route.isTab(route)) this.select(route)
    else if (!top || !Route.equals(top, route)) this.setStack([...this.pushed, route])
  }

  back(): void {
    if (this.canGoBack) this.setStack(this.pushed.slice(0, -1))
  }

  /** Goes where the program was asked to go: a tab, or one screen alone over the tab. */
  show(route: Route): void {
    if (Route.isTab(route)) this.select(route)
    else this.setStack([route])
  }

  /** The labels that pushed screens have reported, by route key. */
  get screenLabels(): ReadonlyMap<string, ScreenLabel> {
    return this.labels
  }

  /** Keeps a pushed screen's label, or forgets it. Only a change is told, since it redraws the title bar. */
  remember(label: ScreenLabel | undefined, route: Route): void {
    const key = Route.key(route)
    if (sameValue(this.labels.get(key), label)) return
    if (label && !this.pushed.some((pushed) => Route.key(pushed) === key)) return
    const labels = new Map(this.labels)
    if (label) labels.set(key, label)
    else labels.delete(key)
    this.labels = labels
    this.changes.emit()
  }

  /** Asks the Following tab to scroll My Week to an instant; without one the tab opens as it is. */
  focusWeek(time?: number): void {
    this.requests.weekFocus = time
    this.select({ kind: 'following' })
  }

  takeWeekFocus(): number | undefined {
    return this.take('weekFocus')
  }

  focusRecent(): void {
    this.requests.recentFocus = true
    this.select({ kind: 'following' })
  }

  takeRecentFocus(): boolean {
    return this.take('recentFocus') ?? false
  }

  focusWeekTop(): void {
    this.requests.weekTopFocus = true
    this.select({ kind: 'following' })
  }

  takeWeekTopFocus(): boolean {
    return this.take('weekTopFocus') ?? false
  }

  search(request: SearchRequest): void {
    this.requests.search = request
    this.select({ kind: 'browse' })
  }

  get searchRequest(): SearchRequest | undefined {
    return this.requests.search
  }

  takeSearchRequest(): SearchRequest | undefined {
    return this.take('search')
  }

  findTeams(sport: Sport): void {
    this.browse.sport = sport
    this.browse.scope = 'teams'
    this.browse.query = ''
    this.select({ kind: 'browse' })
  }

  /** Browse follows the favourites until the person picks a sport there. */
  followFavourites(served: readonly Sport[], favourites: readonly Sport[]): void {
    const { sport, sportChosen } = this.browse
    const wanted = SportOrder.browseSport(sport, sportChosen, served, favourites)
    if (wanted !== sport) this.browse.showDefault(wanted)
  }

  private setStack(stack: readonly Route[]): void {
    this.pushed = stack
    const keys = new Set(stack.map(Route.key))
    if ([...this.labels.keys()].some((key) => !keys.has(key))) {
      this.labels = new Map([...this.labels].filter(([key]) => keys.has(key)))
    }
    this.changes.emit()
  }

  /** A request is answered once; asking when there is none tells nobody. */
  private take<Key extends keyof typeof this.requests>(key: Key): (typeof this.requests)[Key] {
    const request = this.requests[key]
    if (request === undefined) return undefined
    this.requests[key] = undefined
    this.changes.emit()
    return request
  }
}
