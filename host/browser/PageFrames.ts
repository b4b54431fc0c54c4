/*
 * Keeps the tree of a page's frames in step with what the browser reports, and carries messages
 * between the app and the scripts in those frames. start() has to come first: it registers the
 * main frame under its id, and an attached frame whose parent is unknown is ignored. The page's
 * session and the sessions of frames in other processes get the same listeners and fill the same
 * two maps. A 'hello' from a document creates the receiver that post() later sends through, while
 * other messages leave through the hooks.
 */
import { deflateRawSync } from 'node:zlib'
import type { FromPage, ToPage } from '../pageMessages'
import { fromText, toText } from '../structuredText'
import { WebFrameMain } from '../WebFrameMain'
import type { Session } from './Chromium'
import { type ConsoleMessage, followConsole } from './consoleMessages'
import { bindingName } from './DocumentScripts'

interface FrameFacts {
  id: string
  parentId?: string
  url: string
  urlFragment?: string
  name?: string
}

/**
 * When isPacked is true, the text is the base64 form of raw deflated data, and the receiving side
 * has to unpack it first.
 */
type Receive = (text: string, isPacked: boolean) => void

/** Of a text, from which on the browser is sooner told of it packed. */
const packedLength = 100_000

/**
 * A page's frames, and the lines to the scripts in them. Frames of other sites run in processes of
 * their own and have sessions of their own.
 */
export class PageFrames {
  readonly main = new WebFrameMain('', null)
  private readonly frames = new Map<string, WebFrameMain>()
  /** Each frame's receiver, once its document has said hello. */
  private readonly receivers = new Map<WebFrameMain, Promise<Receive>>()

  constructor(
    private readonly hooks: {
      /** Called with the session of each frame that runs in a process of its own. */
      prepare: (session: Session) => void
      message: (frame: WebFrameMain | null, message: FromPage) => void
      console: (frame: WebFrameMain, message: ConsoleMessage) => void
      navigated: (frame: WebFrameMain) => void
      navigatedInPage: (frame: WebFrameMain) => void
    },
  ) {}

  start(session: Session, mainId: string): void {
    this.main.frameToken = mainId
    this.frames.set(mainId, this.main)
    this.follow(session)
  }

  frame(id: string): WebFrameMain | undefined {
    return this.frames.get(id)
  }

  private follow(session: Session): void {
    // Kept for each session apart, because two processes may give their contexts the same numbers.
    const contexts = new Map<number, string>()
    session.on<{ frameId: string; parentFrameId: string }>(
      'Page.frameAttached',
      ({ frameId, parentFrameId }) => {
        const parent = this.frames.get(parentFrameId)
        // A frame that is already known keeps its object, and with it its receiver, when it is
        // announced again.
        if (parent && !this.frames.has(frameId)) this.frames.set(frameId, new WebFrameMain(frameId, parent))
      },
    )
    session.on<{ frame: FrameFacts }>('Page.frameNavigated', ({ frame: facts }) => {
      const frame = this.frames.get(facts.id)
      if (!frame) return
      // The browser reports the fragment apart from the address: "/x" and "#b" become "/x#b".
      frame.url = facts.url + (facts.urlFragment ?? '')
      frame.name = facts.name ?? ''
      // The new document has none of the old one's child frames. splice(0) empties the list and
      // hands over what it held, so the loop runs on a list of its own.
      for (const child of frame.frames.splice(0)) this.forget(child)
      this.hooks.navigated(frame)
    })
    session.on<{ frameId: string; url: string }>('Page.navigatedWithinDocument', ({ frameId, url }) => {
      const frame = this.frames.get(frameId)
      if (!frame) return
      frame.url = url
      this.hooks.navigatedInPage(frame)
    })
    session.on<{ frameId: string; reason: string }>('Page.frameDetached', ({ frameId, reason }) => {
      const frame = this.frames.get(frameId)
      // A frame that moves to another process is the same frame.
      if (!frame || reason === 'swap') return
      // The main frame has no parent. The empty list then makes the splice do nothing.
      const siblings = frame.parent?.frames ?? []
      siblings.splice(siblings.indexOf(frame), 1)
      this.forget(frame)
    })
    session.on<{ context: { id: number; auxData: { frameId: string; isDefault: boolean } } }>(
      'Runtime.executionContextCreated',
      ({ context }) => contexts.set(context.id, context.auxData.frameId),
    )
    session.on('Runtime.executionContextsCleared', () => contexts.clear())
    session.on<{ executionContextId: number }>(
      'Runtime.executionContextDestroyed',
      ({ executionContextId }) => contexts.delete(executionContextId),
    )
    // A message without a context, or from one that is no longer known, is counted as the main
    // frame's.
    followConsole(session, (contextId, message) =>
      this.hooks.console(this.frames.get(contexts.get(contextId ?? 0) ?? '') ?? this.main, message),
    )
    session.on<{ executionContextId: number; payload: string }>(
      'Runtime.bindingCalled',
      ({ executionContextId, payload }) => {
        // Unlike console messages, these get null when the context is unknown, so the hook can
        // tell that the sender wasn't found.
        const frame = this.frames.get(contexts.get(executionContextId) ?? '') ?? null
        const message = fromText(payload) as FromPage
        if (message[0] === 'hello') this.meet(session, frame, executionContextId)
        else this.hooks.message(frame, message)
      },
    )
    session.on<{ sessionId: string }>('Target.attachedToTarget', ({ sessionId }) => {
      // The order matters: the listeners and whatever prepare() sets up have to be in place before
      // the held target may run, or its first contexts and its hello could be missed. As follow()
      // also listens for targets attached to the inner session, frames nested deeper are handled
      // the same way.
      const inner = session.sibling(sessionId)
      this.follow(inner)
      this.hooks.prepare(inner)
      inner.tell('Runtime.runIfWaitingForDebugger')
    })
  }

  /** Messages to one frame keep their order. A frame without a bridge script hears nothing. */
  post(frame: WebFrameMain, ...message: ToPage): void {
    const receiver = this.receivers.get(frame)
    if (!receiver) return
    // The text is made at once, so later changes to the message's objects don't reach the page.
    const text = toText(message)
    // A text of 99,999 characters goes as it is, one of 100,000 is packed. Level 1 favours speed
    // over size, and base64 is needed because the line travels inside JSON.
    const isPacked = text.length >= packedLength
    const line = isPacked ? deflateRawSync(text, { level: 1 }).toString('base64') : text
    // Callbacks on one promise run in the order they were added, which keeps the messages in order
    // even while the receiver is still being fetched. If fetching it failed, the message is
    // dropped.
    receiver.then((receive) => receive(line, isPacked)).catch(() => {})
  }

  /**
   * Takes the page's receiving function out of its global and deletes that global, so code that
   * runs later in this context doesn't find it there. The browser answers with a handle to the
   * function, not a copy, and each post() calls through that handle.
   */
  private meet(session: Session, frame: WebFrameMain | null, contextId: number): void {
    if (!frame) return
    const receiver = session
      .send<{ result: { objectId: string } }>('Runtime.evaluate', {
        contextId,
        expression: `(() => { const take = globalThis.${bindingName}; delete globalThis.${bindingName}; return take })()`,
      })
      .then(
        ({ result: { objectId } }): Receive =>
          (text, isPacked) => {
            // The handle becomes "this" of the small wrapper, which is how it can call the
            // function. The text goes as an argument and so needs no quoting as code.
            session.tell('Runtime.callFunctionOn', {
              objectId,
              functionDeclaration: 'function (text, isPacked) { this(text, isPacked) }',
              arguments: [{ value: text }, { value: isPacked }],
              userGesture: false,
            })
          },
      )
    // Without this a failed evaluation would be an unhandled rejection whenever no post() is
    // waiting for it.
    receiver.catch(() => {})
    // The promise itself is stored, so a post() made before the browser answers waits instead of
    // being lost. A later hello from the same frame replaces it.
    this.receivers.set(frame, receiver)
  }

  /**
   * Drops the frame and everything below it from both maps. The parent's list is left alone here:
   * callers take the frame out of it first, so that no list changes while it is being walked.
   */
  private forget(frame: WebFrameMain): void {
    frame.detached = true
    this.frames.delete(frame.frameToken)
    this.receivers.delete(frame)
    for (const child of frame.frames) this.forget(child)
  }
}
