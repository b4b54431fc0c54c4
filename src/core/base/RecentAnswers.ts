/** Keeps the last few answers of a function whose input is itself large, such as a whole catalogue. */
export class RecentAnswers<Input, Answer> {
  private readonly pairs: { input: Input; answer: Answer }[] = []
  private readonly capacity: number
  private readonly same: (a: Input, b: Input) => boolean

  constructor(capacity = 4, same: (a: Input, b: Input) => boolean = Object.is) {
    this.capacity = Math.max(1, capacity)
    this.same = same
  }

  value(input: Input, make: () => Answer): Answer {
    const kept = this.pairs.findLast((pair) => this.same(pair.input, input))
    if (kept) return kept.answer
    const answer = make()
    this.pairs.push({ input, answer })
    if (this.pairs.length > this.capacity) this.pairs.splice(0, this.pairs.length - this.capacity)
    return answer
  }
}
