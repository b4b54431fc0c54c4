// Loaded by the app's own `import ... from 'electron'`.
import { app } from './app'
import { obeyParent } from './driven'
import * as electron from './electron'
import { addProcessFacts } from './processFacts'
import { publishRecords } from './publishRecords'
import { start } from './start'

export * from './electron'

addProcessFacts()
obeyParent(electron)
void publishRecords()
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => app.quit())

// The app's main module is evaluated first: it may name its data folder, or find that it already runs.
setImmediate(() => {
  start().catch((error: Error) => {
    console.error(error.message)
    process.exit(1)
  })
})
