import { mkdirSync, writeFileSync } from 'node:fs'
import { builtinModules } from 'node:module'
import { build, defineConfig, type Plugin } from 'vite'

/** `import source from './x.ts?script'`: the module, with all it imports, as one expression. */
export function scripts(): Plugin {
  return {
    name: 'scripts',
    enforce: 'pre',
    async load(id) {
      if (!id.endsWith('?script')) return
      const built = await build({
        configFile: false,
        logLevel: 'error',
        build: {
          write: false,
          minify: true,
          lib: { entry: id.slice(0, -'?script'.length), formats: ['iife'], name: 'script' },
        },
      })
      const [{ output }] = built as unknown as [{ output: [{ code: string }] }]
      const code = output[0].code.trim().replace(/;$/, '')
      return `export default ${JSON.stringify(`(() => { ${code}; return script })()`)}`
    },
  }
}

/** The stand-in runtime, and the package that makes the built app find it under the name of the real one. */
export default defineConfig({
  plugins: [
    scripts(),
    {
      name: 'electron-package',
      closeBundle() {
        mkdirSync('out/node_modules/electron', { recursive: true })
        writeFileSync('out/node_modules/electron/package.json', '{ "main": "../../host/program.cjs" }\n')
      },
    },
  ],
  build: {
    outDir: 'out/host',
    target: 'node20',
    minify: false,
    lib: { entry: ['host/program.ts', 'host/realRuntime.ts'], formats: ['cjs'] },
    rolldownOptions: { external: ['electron', 'x11', ...builtinModules, /^node:/] },
  },
})
