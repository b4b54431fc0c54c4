/** An angle from +x toward +y: a positive one turns clockwise on the screen. */
export interface Angle {
  readonly radians: number
}

export const Angle = {
  zero: { radians: 0 } as Angle,
  radians: (radians: number): Angle => ({ radians }),
  degrees: (degrees: number): Angle => ({ radians: (degrees * Math.PI) / 180 }),
  inDegrees: ({ radians }: Angle): number => (radians * 180) / Math.PI,
}
