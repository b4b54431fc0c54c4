/**
 * What the person has picked and the main process hasn't answered yet. Until it has, a control stays where the hand
 * left it, however quickly one pick follows another.
 */
export interface WaitingPick<Value> {
  last: Value
  /** What was sent and not yet seen back, the oldest first. */
  sent: readonly Value[]
}

/** The rules of a control whose values are the same as `isSame` says. */
export function pickRules<Value>(isSame: (a: Value, b: Value) => boolean) {
  type Waiting = WaitingPick<Value> | undefined
  return {
    isSame,

    picked: (pick: Waiting, value: Value): WaitingPick<Value> => ({
      last: value,
      sent: [...(pick?.sent ?? []), value],
    }),

    /** What is left of the pick, given the chosen value and whether it has just changed. */
    afterChosen(pick: Waiting, chosen: Value, changed: boolean): Waiting {
      if (!pick) return undefined
      const { last, sent } = pick
      if (!changed) {
        // A value that is in force already is never sent back.
        return sent.length === 1 && isSame(sent[0]!, chosen) ? undefined : pick
      }
      const answered = sent.findIndex((value) => isSame(value, chosen))
      // Another value than any that was sent comes from elsewhere.
      if (answered < 0 || answered === sent.length - 1) return undefined
      return { last, sent: sent.slice(answered + 1) }
    },

    /** Whether the chosen value is what the person wants. Then no answer may be due. */
    settles: (pick: Waiting, chosen: Value): boolean => pick !== undefined && isSame(pick.last, chosen),
  }
}

export type PickRules<Value> = ReturnType<typeof pickRules<Value>>
