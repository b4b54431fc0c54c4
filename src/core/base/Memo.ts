/** Keeps the answers of a pure function. When full it is emptied whole, which costs nothing per hit. */
export class Memo<K extends string | number, V> {
  private readonly answers = new Map<K, V>()
  private readonly limit: number

  constructor(limit: number) {
    this.limit = Math.max(1, limit)
  }

  get count(): number {
    return this.answers.size
  }

  value(key: K, make: () => V): V {
    const kept = this.answers.get(key)
    if (kept !== undefined || this.answers.has(key)) return kept as V
    const made = make()
    if (this.answers.size >= this.limit) this.answers.clear()
    this.answers.set(key, made)
    return made
  }
}
