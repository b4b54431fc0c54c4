interface Row {
  readonly id: string
}

/** The latest rows that came by, each with its newest copy. */
export class NewestById<T extends Row> {
  private readonly rows = new Map<string, T>()

  constructor(private readonly limit: number) {}

  get(id: string): T | undefined {
    return this.rows.get(id)
  }

  add(row: T): void {
    this.rows.delete(row.id)
    this.rows.set(row.id, row)
    for (const oldest of this.rows.keys()) {
      if (this.rows.size <= this.limit) return
      this.rows.delete(oldest)
    }
  }
}
