import { resolve } from 'node:path'
import { defineConfig } from 'vitest/config'
import { scripts } from './vite.host.config.ts'

export default defineConfig({
  plugins: [scripts()],
  // What a test imports may import the runtime, whose own package only works inside it.
  resolve: { alias: [{ find: /^electron$/, replacement: resolve('host/electron.ts') }] },
  test: {
    // A busy machine is no failure.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 60_000, interval: 20 } },
    include: [
      'src/**/*.test.{ts,tsx}',
      'host/**/*.test.ts',
      'service/**/*.test.ts',
      '{scripts,packaging}/**/*.test.mjs',
    ],
  },
})
