import { isCancellation } from './failures'

/** The time from one live answer to the next. */
export interface Spell {
  /** How the service fared in it. Nothing is known of that before the first live question. */
  service?: 'well' | 'down' | 'wellAgain'
}

/**
 * Knows by the live questions when the whole service was down. What failed in such a spell is worth another try as
 * soon as it is over; what fails at other times fails by itself.
 */
export class Outages {
  /** Since the last live answer. */
  spell: Spell = {}

  /** Gives on the answer to a live question, or its failure. */
  async hear<T>(question: Promise<T>): Promise<T> {
    try {
      const answer = await question
      if (this.spell.service === 'down') this.spell.service = 'wellAgain'
      this.spell = { service: 'well' }
      return answer
    } catch (error) {
      if (!isCancellation(error)) this.spell.service = 'down'
      throw error
    }
  }
}
