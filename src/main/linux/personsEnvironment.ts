const { env } = process
/** The runtime sets both for its own toolkit. It does so later than this is read, so these are as the person has them. */
const toolkit = ['GDK_BACKEND', 'NO_AT_BRIDGE'].map((name) => [name, env[name]] as const)
const searchPaths = ['LD_LIBRARY_PATH', 'PATH', 'XDG_DATA_DIRS', 'GSETTINGS_SCHEMA_DIR']

/** Runs what starts another program, without what this one has for itself: its toolkit's settings and its AppImage. */
export function inPersonsEnvironment<Result>(run: () => Result): Result {
  const persons = [...toolkit, ...pathsOutside(env.APPDIR?.replace(/\/+$/, ''))]
  const own = persons.map(([name]) => [name, env[name]] as const)
  put(persons)
  try {
    return run()
  } finally {
    put(own)
  }
}

/** The search paths without the folders of the AppImage that is mounted there. */
function pathsOutside(mount: string | undefined) {
  if (!mount) return []
  return searchPaths.map((name) => {
    const others = env[name]?.split(':').filter((folder) => !`${folder}/`.startsWith(`${mount}/`))
    return [name, others?.some(Boolean) ? others.join(':') : undefined] as const
  })
}

function put(values: readonly (readonly [name: string, value: string | undefined])[]): void {
  for (const [name, value] of values) {
    if (value === undefined) delete env[name]
    else env[name] = value
  }
}
