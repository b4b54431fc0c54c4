/*
 * Filters lists of hosts through both rules and expects no exceptions, so a failure shows the very
 * hosts that were misjudged.
 */
import { expect, test } from 'vitest'
import { isLocalNetworkHost, isLoopbackHost } from './localNetwork'

const local = [
  '',
  'printer',
  'tv.local',
  'nas.home.arpa.',
  '127.0.0.1',
  '192.168.1.10',
  '100.64.0.1',
  '169.254.3.4',
  '172.31.0.1',
  '192.0.0.8',
  '198.19.0.1',
  '239.1.1.1',
  '[fd00::1]',
  '[fe80::1]',
  '[fec0::1]',
  '[ff02::1]',
  '[::]',
  '[::1]',
  '[::ffff:a00:1]',
  '[::ffff:10.0.0.1]',
  '[::ffff:0:a00:1]',
  '[2002:c0a8:101::]',
  '[64:ff9b:1::5]',
  '[64:ff9b::a00:1]',
  // None of these is an IPv6 address.
  '[1::2::3]',
  '[1:2:3:4:5:6:7:8:9]',
  '[12345::1]',
  '[::ffff:10.0.0.999]',
]
const elsewhere = [
  'example.com',
  'local.example.com',
  '100.128.0.1',
  '172.32.0.1',
  '198.20.0.1',
  '223.255.255.255',
  '[2001:db8::1]',
  '[64:ff9b::808:808]',
  '[2002:808:808::]',
]

test('hosts of this computer and of the network around it', () => {
  expect(local.filter((host) => !isLocalNetworkHost(host))).toEqual([])
  expect(elsewhere.filter(isLocalNetworkHost)).toEqual([])
})

test('hosts of this computer', () => {
  const loopback = ['localhost', 'a.LOCALHOST.', '[::1]', '0.0.0.0', '127.9.9.9', '[::ffff:7f00:1]']
  expect(loopback.filter((host) => !isLoopbackHost(host))).toEqual([])
  expect(['192.168.1.1', 'localhost.example.com', '127.example.com'].filter(isLoopbackHost)).toEqual([])
})
