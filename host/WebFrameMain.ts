/** What the main process knows about a page's frame. */
export class WebFrameMain {
  url = ''
  name = ''
  detached = false
  readonly frames: WebFrameMain[] = []

  constructor(
    public frameToken: string,
    readonly parent: WebFrameMain | null,
  ) {
    parent?.frames.push(this)
  }

  get top(): WebFrameMain {
    return this.parent?.top ?? this
  }

  get origin(): string {
    const origin = URL.canParse(this.url) ? new URL(this.url).origin : 'null'
    // `URL` gives the string `null` as the origin of a file address, so those are answered apart.
    // An address that can't be parsed gives `null` too.
    return this.url.startsWith('file:') ? 'file://' : origin
  }

  get framesInSubtree(): WebFrameMain[] {
    // Each frame comes before its children, and this one first.
    return [this, ...this.frames.flatMap((frame) => frame.framesInSubtree)]
  }

  isDestroyed(): boolean {
    return this.detached
  }
}
