import { sameValue } from '../../core/base/values'
import type { ForeignFunctions } from './foreignFunctions'

interface ZoneFacts {
  /** Minutes from the zone's own time to UTC. */
  Bias: number
  TimeZoneKeyName: string
  DynamicDaylightTimeDisabled: number
}

const nameUnits = 128

/** The computer's zone, whose changes a running process doesn't hear of by itself. */
export class WindowsTimeZone {
  private readonly read: () => ZoneFacts
  private known: ZoneFacts

  constructor(private readonly native: ForeignFunctions) {
    this.read = factsReader(native)
    this.known = this.read()
  }

  /** The zone's name in the time-zone database, where it is another than at the last look. */
  lookForChange(region: string): string | undefined {
    const facts = this.read()
    if (sameValue(facts, this.known)) return undefined
    this.known = facts
    return fixedZone(facts) ?? databaseName(this.native, facts.TimeZoneKeyName, region)
  }
}

/** For who has the clocks stay as they are all year. */
function fixedZone({ Bias, DynamicDaylightTimeDisabled }: ZoneFacts): string | undefined {
  if (!DynamicDaylightTimeDisabled || Bias % 60 !== 0) return undefined
  return `Etc/GMT${Bias < 0 ? '-' : '+'}${Math.abs(Bias / 60)}`
}

function factsReader(native: ForeignFunctions): () => ZoneFacts {
  const date = native.array('uint16', 8)
  const name = native.array('char16', 32, 'String')
  const information = native.struct({
    Bias: 'int32',
    StandardName: name,
    StandardDate: date,
    StandardBias: 'int32',
    DaylightName: name,
    DaylightDate: date,
    DaylightBias: 'int32',
    TimeZoneKeyName: native.array('char16', nameUnits, 'String'),
    DynamicDaylightTimeDisabled: 'uint8',
  })
  const getInformation = native
    .load('kernel32.dll')
    .func('GetDynamicTimeZoneInformation', 'uint32', [native.out(native.pointer(information))])
  return () => {
    const facts = {} as ZoneFacts
    getInformation(facts)
    const { Bias, TimeZoneKeyName, DynamicDaylightTimeDisabled } = facts
    return { Bias, TimeZoneKeyName, DynamicDaylightTimeDisabled }
  }
}

function databaseName(native: ForeignFunctions, key: string, region: string): string | undefined {
  const getName = native
    .load('icu.dll')
    .func('ucal_getTimeZoneIDForWindowsID', 'int32', [
      'str16',
      'int32',
      'str',
      native.out(native.pointer('uint16')),
      'int32',
      native.inout(native.pointer('int32')),
    ])
  const units = new Uint16Array(nameUnits)
  const length = getName(key, key.length, region, units, nameUnits, [0])
  return String.fromCharCode(...units.subarray(0, length)) || undefined
}
