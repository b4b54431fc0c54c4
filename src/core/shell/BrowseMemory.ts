import type { Sport } from '../model/Sport'
import type { SearchScope } from '../nicknames/SearchScope'

/** What Browse shows, kept for this launch. */
export class BrowseMemory {
  /** The sports whose live section is expanded. */
  readonly liveExpanded = new Set<Sport>()
  private choices = {
    sport: 'football' as Sport,
    scope: 'teams' as SearchScope,
    query: '',
    sportChosen: false,
  }

  constructor(private readonly onChange: () => void) {}

  get sport(): Sport {
    return this.choices.sport
  }
  set sport(sport: Sport) {
    this.write({ sport, sportChosen: true })
  }

  /** Whether the person asked for the sport. */
  get sportChosen(): boolean {
    return this.choices.sportChosen
  }

  get scope(): SearchScope {
    return this.choices.scope
  }
  set scope(scope: SearchScope) {
    this.write({ scope })
  }

  get query(): string {
    return this.choices.query
  }
  set query(query: string) {
    this.write({ query })
  }

  /** Shows a sport that the person didn't ask for. */
  showDefault(sport: Sport): void {
    this.write({ sport, sportChosen: false })
  }

  private write(changes: Partial<typeof this.choices>): void {
    this.choices = { ...this.choices, ...changes }
    this.onChange()
  }
}
