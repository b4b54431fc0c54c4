/** Switches for the browser, read when it starts. */
export class CommandLine {
  private readonly switches = new Map<string, string>()

  constructor(args: string[]) {
    for (const arg of args) {
      // Only the first `=` splits: `--a=b=c` gives `a` the value `b=c`, and `--a` alone an empty
      // one. Words without the two dashes are passed over, and a repeated switch keeps its last
      // value.
      const [, name, value = ''] = /^--([^=]+)(?:=(.*))?$/s.exec(arg) ?? []
      if (name) this.switches.set(name, value)
    }
  }

  /**
   * Holds just the switches added in code: `forBrowser` passes these on, not those from the
   * constructor's arguments.
   */
  private readonly appended = new Map<string, string>()

  appendSwitch(name: string, value = ''): void {
    this.switches.set(name, value)
    this.appended.set(name, value)
  }

  appendArgument(_value: string): void {}

  hasSwitch(name: string): boolean {
    return this.switches.has(name)
  }

  getSwitchValue(name: string): string {
    return this.switches.get(name) ?? ''
  }

  removeSwitch(name: string): void {
    this.switches.delete(name)
    this.appended.delete(name)
  }

  /** @internal The display server is always X11 here. */
  get forBrowser(): string[] {
    return [...this.appended]
      .filter(([name]) => name !== 'ozone-platform' && name !== 'user-data-dir')
      .map(([name, value]) => (value ? `--${name}=${value}` : `--${name}`))
  }
}
