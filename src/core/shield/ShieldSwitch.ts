/** What turning a "Watch later" or "Hide results" switch does. */
export const ShieldSwitch = {
  turning: (on: boolean): { kind: 'store'; on: boolean } => ({ kind: 'store', on }),
}
