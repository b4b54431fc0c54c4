/** `TZ` may name the zone by its file, which the runtime takes for UTC. Without `TZ` it finds the system's by itself. */
export function nameTimeZone(env: { TZ?: string | undefined }): void {
  const { TZ = '' } = env
  if (!/^:?\//.test(TZ)) return
  const [, name] = TZ.split('/zoneinfo/')
  if (name) env.TZ = name
  else delete env.TZ
}
