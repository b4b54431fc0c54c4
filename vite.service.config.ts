import { builtinModules } from 'node:module'
import { defineConfig } from 'vite'

/** The local service as one file that Node.js runs. */
export default defineConfig({
  build: {
    outDir: 'out/service',
    target: 'node20',
    minify: false,
    lib: { entry: 'service/start.ts', formats: ['es'], fileName: () => 'start.js' },
    rolldownOptions: { external: [...builtinModules, /^node:/] },
  },
})
