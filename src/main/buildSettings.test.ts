/*
 * Pins down how build values and environment variables merge: a packaged run keeps what the build
 * carries, while a development run lets variables override it.
 */
import { expect, it } from 'vitest'
import { localServerBaseURL, resolveBuildSettings } from './buildSettings'

const carried = {
  serverBaseURL: 'https://service.example',
  updateFeedURL: '',
  supportEmail: 'help@service.example',
  discordApplicationID: '',
  crashReportAddress: 'https://crash.example',
}

it('takes what the environment says only in a development run, the crash address never', () => {
  const environment = {
    TALLYFIN_SERVER_BASE_URL: ' http://127.0.0.1:9000 ',
    TALLYFIN_SUPPORT_EMAIL: '',
    TALLYFIN_CRASH_REPORT_ADDRESS: 'https://elsewhere.example',
  }
  expect(resolveBuildSettings(carried, environment, true)).toEqual(carried)
  // The address is trimmed, and a variable that is set but empty still replaces the carried
  // e-mail.
  expect(resolveBuildSettings(carried, environment, false)).toEqual({
    ...carried,
    serverBaseURL: 'http://127.0.0.1:9000',
    supportEmail: '',
  })
})

it('falls back to the development service where a development run has no address', () => {
  const blank = { TALLYFIN_SERVER_BASE_URL: '  ' }
  expect(resolveBuildSettings(carried, blank, false).serverBaseURL).toBe(localServerBaseURL)
  // A packaged run returns before the fallback, so its empty address stays empty.
  expect(resolveBuildSettings({ ...carried, serverBaseURL: '' }, {}, true).serverBaseURL).toBe('')
})
