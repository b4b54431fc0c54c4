/** A build constant: while false, the switch starts on everywhere. */
const consentRequiredInEUAndUK: boolean = false

const regions: ReadonlySet<string> = new Set(
  'AT BE BG CY CZ DE DK EE ES FI FR GR HR HU IE IT LT LU LV MT NL PL PT RO SE SI SK GB'.split(' '),
)

/** How the switch "Share anonymous usage data" starts. */
export const UsageDataDefault = {
  isOn: (region: string | undefined, consentRequired = consentRequiredInEUAndUK): boolean =>
    !consentRequired || region === undefined || !regions.has(region.toUpperCase()),
}
