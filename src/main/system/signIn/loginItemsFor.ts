import type { LoginItemService } from '../../../core/desktop/LoginItemService'
import { type BuildFlavour, flavourRules } from '../../launch/flavour'

interface LoginItemMakers {
  runKey: () => LoginItemService
  manifestTask: () => LoginItemService
  linuxAutostart?: () => LoginItemService
}

/** The keeper of the start at sign-in that goes with how the program was installed. */
export function loginItemsFor(flavour: BuildFlavour, makers: LoginItemMakers): LoginItemService {
  const make = makers[flavourRules(flavour).startWithWindows] ?? makers.runKey
  return make()
}
