import { parseArgs } from 'node:util'
import { LocalService } from './LocalService'

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8787' },
    seed: { type: 'string' },
    speed: { type: 'string', default: '1' },
  },
})

try {
  const service = await LocalService.start({
    port: Number(values.port),
    speed: Number(values.speed),
    ...(values.seed !== undefined && { seed: values.seed }),
  })
  console.log(`The local service answers at ${service.url}`)
} catch (failure) {
  if ((failure as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw failure
  console.log(`Port ${values.port} is taken, most likely by a local service that runs already.`)
  process.exitCode = 1
}
