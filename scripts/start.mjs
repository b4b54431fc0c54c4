// Starts Tallyfin from the source. What stands after "--" goes to the app: npm start -- --hidden
import { ensureBuilt } from './build.mjs'
import { hasDisplay, launch } from './launch.mjs'
import { ensurePackages } from './packages.mjs'
import { findRuntime } from './runtime.mjs'
import { ensureSystem } from './setup.mjs'

await ensurePackages()
const runtime = await findRuntime({
  // With all else that this machine lacks: a person may have to type it.
  ensureLibraries: (program) =>
    ensureSystem({ needsLibraries: true, needsBrowser: false, needsDisplay: !hasDisplay(program) }),
})
ensureSystem({ needsBrowser: !runtime, needsDisplay: !hasDisplay(runtime) })
await ensureBuilt()
process.exit(await launch(runtime, process.argv.slice(2)))
