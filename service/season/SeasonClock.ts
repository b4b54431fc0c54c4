/** From here on a faster clock runs ahead. */
const origin = Date.UTC(2026, 0, 5)

/** A time of the season, and when the clock shows it. */
interface Mark {
  readonly season: number
  readonly clock: number
}

/**
 * The time of the season, which is the clock's own at speed 1. At speed 20 a match is played in six minutes, and
 * there are twenty times as many of them; what is served is always told in the clock's time.
 */
export class SeasonClock {
  constructor(
    private readonly clock: () => number,
    private readonly speed: number,
    private readonly mark: Mark = { season: origin, clock: origin },
  ) {}

  get now(): number {
    return this.ofSeason(this.clock())
  }

  ofSeason(instant: number): number {
    return this.mark.season + (instant - this.mark.clock) * this.speed
  }

  ofClock(time: number): number {
    return Math.round(this.mark.clock + (time - this.mark.season) / this.speed)
  }
}
