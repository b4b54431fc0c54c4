import type { Random } from '../../../service/season/Random'
import { SECOND } from '../../core/time/iso'
import type { SyncStage } from '../SyncStage'
import type { Fortnight } from './Fortnight'

/** A network that is hardly one. */
export interface Journey {
  /** Seconds that an answer takes, at least and at most. */
  answers: readonly [number, number]
  /** The share of the connections that break. */
  breaks?: number
  /** Seconds after which the network goes, and after which it is back. */
  gaps?: number
}

export const broken = new Error('The connection broke')

/** The program runs by itself until an instant. Gives back when the service said how things stood. */
export async function travel(
  { answers, breaks = 0, gaps }: Journey,
  until: number,
  stage: SyncStage,
  fortnight: Fortnight,
  random: Random,
): Promise<number[]> {
  const { service, clock, engine, snapshot } = stage
  const looks: number[] = []
  let answeredAt = 0
  let timesLost = 0

  const answer = async (asked: string) => {
    const lostBefore = timesLost
    await clock.sleeper.sleep(random.whole(...answers), 0)
    const isLost = !engine.isOnline || timesLost > lostBefore || clock.now() >= until
    if (isLost || random.chance(breaks)) throw broken
    fortnight.serve(service, clock.now())
    service.beforeAnswer(asked)
    service.beforeAnswer = answer
    if (asked.startsWith('live')) answeredAt = clock.now()
  }
  service.beforeAnswer = answer
  Object.assign(service, { failures: {}, generation: 1 })

  let takenAt = snapshot.state.lastLiveTickAt
  engine.onTickCompleted = () => {
    const { lastLiveTickAt } = snapshot.state
    if (lastLiveTickAt !== takenAt) looks.push(answeredAt)
    takenAt = lastLiveTickAt
  }
  const comeAndGo = (seconds: number) =>
    clock.schedule(seconds, () => {
      if (clock.now() >= until) return
      if (engine.isOnline) timesLost += 1
      engine.handleOnlineChange(!engine.isOnline)
      comeAndGo(seconds)
    })
  if (gaps !== undefined) comeAndGo(gaps)
  engine.start()
  while (clock.now() < until) {
    await stage.settle()
    clock.advance(Math.max(0, clock.due[0]! - clock.now()) / SECOND)
  }
  engine.handleOnlineChange(true)
  engine.stop()
  return looks
}
