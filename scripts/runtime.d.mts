/**
 * Types for TypeScript callers; `undefined` means that no program is there.
 */
export function programIn(folder?: string): string | undefined
export function switchesFor(program: string): string[]
