import { builtinModules } from 'node:module'
import { defineConfig } from 'vite'

/** What `npm start` runs beside the app: the local service, and the program's own rules about display servers. */
export default defineConfig({
  build: {
    outDir: 'out/service',
    target: 'node20',
    minify: false,
    lib: {
      entry: { start: 'service/start.ts', displayServers: 'src/main/linux/sourceStart.ts' },
      formats: ['es'],
      fileName: (_format, name) => `${name}.js`,
    },
    rolldownOptions: { external: [...builtinModules, /^node:/] },
  },
})
