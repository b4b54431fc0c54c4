/** Every channel between the pages and the main process. */
export const Channel = {
  // A page asks, the main process answers.
  systemGet: 'system:get',
  systemChanged: 'system:changed',
  snapshotGet: 'snapshot:get',
  snapshotChanged: 'snapshot:changed',
  call: 'api:call',
  // The main process tells one page.
  navigate: 'navigate',
  barScene: 'bar:scene',
  barCovered: 'bar:covered',
  barChrome: 'bar:chrome',
  barAnnounce: 'bar:announce',
  alarmShow: 'alarm:show',
} as const

export type Channel = (typeof Channel)[keyof typeof Channel]

/** How a request ends on the channel: the transport would put its own words before a failure's message. */
export type Answer = { ok: true; value: unknown } | { ok: false; message: string }
