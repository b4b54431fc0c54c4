/** What the pages may call, area by area. */
export type ApiAreas = Readonly<Record<string, Readonly<Record<string, unknown>>>>

type ApiFunction = (...args: unknown[]) => unknown

/** Calls the function that a path such as "follows.followTeam" names, and answers its result. */
export async function invokeApi(api: ApiAreas, path: unknown, args: unknown): Promise<unknown> {
  const found = resolveApiCall(api, path)
  if (!found) {
    throw new Error(
      `Tallyfin has no function ${typeof path === 'string' ? path.slice(0, 80) : 'of that name'}.`,
    )
  }
  if (!Array.isArray(args)) throw new Error('The arguments of an API call must be a list.')
  return found.run.apply(found.area, args)
}

/** Only the areas' own functions are ever reached, by their exact names. */
export function resolveApiCall(api: ApiAreas, path: unknown): { area: object; run: ApiFunction } | undefined {
  if (typeof path !== 'string') return undefined
  const names = path.split('.')
  const [areaName, name] = names
  if (names.length !== 2 || !areaName || !name || !names.every(isIdentifier)) return undefined
  const area = Object.hasOwn(api, areaName) ? api[areaName] : undefined
  if (typeof area !== 'object' || area === null || Array.isArray(area)) return undefined
  const run = Object.hasOwn(area, name) ? area[name] : undefined
  return typeof run === 'function' ? { area, run: run as ApiFunction } : undefined
}

function isIdentifier(text: string): boolean {
  return /^[A-Za-z_$][\w$]*$/.test(text)
}
