import { ApiEmitter } from './ApiEmitter'

/** From now on every member of the object throws, but `isDestroyed` and those that every emitter has. */
export function markDestroyed(object: object): void {
  const fail = () => {
    throw new TypeError('Object has been destroyed')
  }
  let shape = Object.getPrototypeOf(object)
  while (shape !== ApiEmitter.prototype) {
    for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(shape))) {
      if (name === 'constructor' || name === 'isDestroyed') continue
      Object.defineProperty(object, name, typeof value === 'function' ? { value: fail } : { get: fail })
    }
    shape = Object.getPrototypeOf(shape)
  }
}
