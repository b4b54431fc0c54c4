import { createRequire } from 'node:module'
import { join } from 'node:path'
import { app } from './app'

/** Loads or finds packages that only few runs need, or that another thread loads. */
export const packages = createRequire(join(app.getAppPath(), 'package.json'))
