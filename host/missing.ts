const told = new Set<string>()

/** Says once that an app relies on something which this runtime lacks. */
export function warnOfMissing(what: string): void {
  if (told.has(what)) return
  told.add(what)
  console.warn(`This runtime has no ${what}.`)
}
