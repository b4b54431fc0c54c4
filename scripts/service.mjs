// Runs the local service from the source: npm run service -- --seed derby --speed 20
import { ensureBuilt } from './build.mjs'
import { ensurePackages } from './packages.mjs'

await ensurePackages()
await ensureBuilt('service')
await import('../out/service/start.js')
