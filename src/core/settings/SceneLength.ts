/** How long each scene plays, in seconds. */
export const SceneLength = {
  choices: [3, 4, 5, 6, 8, 10, 12, 15] as readonly number[],
  standard: 5,

  /** Halfway between two choices, the shorter one. */
  nearestChoice: (seconds: number): number =>
    SceneLength.choices.reduce((best, choice) =>
      Math.abs(choice - seconds) < Math.abs(best - seconds) ? choice : best,
    ),
}
