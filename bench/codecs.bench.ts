/*
 * Compares five ways to read one live answer. `JSON.parse alone` starts from the text and is the
 * first line of the table; the others start from data already parsed, so their times leave parsing
 * out.
 */
import * as v from 'valibot'
import { z } from 'zod'
import { Event } from '../src/core/model/Event'
import { KnownSportRows } from '../src/core/model/lists'
import { valibotEvents } from './eventInValibot'
import { zodEvents } from './eventInZod'
import { liveAnswer } from './liveAnswer'
import { measure, report } from './measure'

const text = liveAnswer()
const { data } = JSON.parse(text) as { data: unknown[] }
const events = KnownSportRows.codec(Event.codec, 'Event')

/**
 * Built before the global setting below, which the second set of schemas is built under; swapping
 * the order would make both run alike.
 */
const zodWithEval = zodEvents()
// How zod runs in a page, whose security policy forbids it to generate code.
z.config({ jitless: true })
const zodWithoutEval = zodEvents()

const contenders = {
  'JSON.parse alone': () => (JSON.parse(text) as { data: unknown[] }).data,
  'this codec': () => events.decode(data),
  zod: () => zodWithEval.parse(data),
  'zod without eval': () => zodWithoutEval.parse(data),
  valibot: () => v.parse(valibotEvents, data),
}

for (const [name, read] of Object.entries(contenders)) {
  const { length } = read()
  // The row readers drop what they can't read without an error, and a contender that drops rows
  // would look fast.
  if (length !== data.length) throw new Error(`${name} read ${length} of ${data.length} matches`)
}

const size = (text.length / 1024 / 1024).toFixed(1)
report(`Reading a live answer of ${data.length} matches (${size} MB)`, measure(contenders))
