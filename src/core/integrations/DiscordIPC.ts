import { isObject } from '../json/codec'
import { writeSorted } from '../json/writeSorted'
import type { Presence } from './PresenceText'

export interface DiscordFrame {
  opcode: number
  payload: Uint8Array
  /** The bytes after the frame. */
  rest: Uint8Array
}

const headerLength = 8

/** The frames that the Discord client exchanges with programs on the same computer. */
export const DiscordIPC = {
  handshakeOpcode: 0,
  frameOpcode: 1,
  closeOpcode: 2,
  pingOpcode: 3,
  pongOpcode: 4,

  /** Opcode and length, little-endian, and the payload. */
  frame(opcode: number, payload: Uint8Array): Uint8Array {
    const bytes = new Uint8Array(headerLength + payload.length)
    const header = new DataView(bytes.buffer)
    header.setUint32(0, opcode, true)
    header.setUint32(4, payload.length, true)
    bytes.set(payload, headerLength)
    return bytes
  },

  handshake: (applicationId: string): Uint8Array =>
    jsonFrame(DiscordIPC.handshakeOpcode, { v: 1, client_id: applicationId }),

  /** Without a presence, clears what is shown. */
  setActivity(presence: Presence | undefined, pid: number, nonce: string): Uint8Array {
    const activity = presence && {
      details: presence.details,
      state: presence.state,
      timestamps: { start: presence.startMs },
    }
    return jsonFrame(DiscordIPC.frameOpcode, {
      cmd: 'SET_ACTIVITY',
      args: { pid, activity: activity ?? null },
      nonce,
    })
  },

  /** The first frame, once all of it is there. */
  parse(bytes: Uint8Array): DiscordFrame | undefined {
    if (bytes.length < headerLength) return undefined
    const header = new DataView(bytes.buffer, bytes.byteOffset, headerLength)
    const end = headerLength + header.getUint32(4, true)
    if (bytes.length < end) return undefined
    return {
      opcode: header.getUint32(0, true),
      payload: bytes.subarray(headerLength, end),
      rest: bytes.subarray(end),
    }
  },

  /** Whether the payload says that the client has accepted the handshake. */
  isReady(payload: Uint8Array): boolean {
    try {
      const message: unknown = JSON.parse(new TextDecoder().decode(payload))
      return isObject(message) && message.evt === 'READY'
    } catch {
      return false
    }
  },
}

function jsonFrame(opcode: number, payload: unknown): Uint8Array {
  return DiscordIPC.frame(opcode, new TextEncoder().encode(writeSorted(payload)))
}
