import { defineConfig } from 'vitest/config'
import { programIn } from './scripts/runtime.mjs'

if (process.env.TALLYFIN_RUNTIME === 'electron' && !programIn()) {
  console.error('The Electron runtime is not here yet: `npm start` fetches it.')
  process.exit(1)
}

export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    // Each app is a browser of its own.
    maxWorkers: 4,
    // A busy machine is no failure.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    // A failure is shown where the test stands, not inside the driver.
    onStackTrace: (_error, { file }) => !/\/e2e\/(App|MainProcess|Page)\.ts$/.test(file),
    expect: { poll: { timeout: 60_000, interval: 20 } },
  },
})
