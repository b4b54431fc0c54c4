const searchPaths = ['LD_LIBRARY_PATH', 'PATH', 'XDG_DATA_DIRS', 'GSETTINGS_SCHEMA_DIR']

/** Runs what starts another program, which would otherwise take libraries and data out of this AppImage. */
export function outsideAppImage<Result>(run: () => Result): Result {
  const { env } = process
  const mount = env.APPDIR?.replace(/\/+$/, '')
  if (!mount) return run()
  const before = searchPaths.map((name) => [name, env[name]] as const)
  for (const [name, path] of before) {
    const others = path?.split(':').filter((folder) => !`${folder}/`.startsWith(`${mount}/`))
    if (others?.some(Boolean)) env[name] = others.join(':')
    else delete env[name]
  }
  try {
    return run()
  } finally {
    for (const [name, path] of before) if (path !== undefined) env[name] = path
  }
}
