/** What a call that the main process refused has to say. */
export function wordsOf(refusal: unknown): string {
  return refusal instanceof Error ? refusal.message : String(refusal)
}
