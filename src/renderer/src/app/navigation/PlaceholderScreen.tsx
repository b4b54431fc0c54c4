import { Text } from '@fluentui/react-components'

/** Stands where this build has no screen for a route. */
export function PlaceholderScreen() {
  return <Text>This page is not in this build of Tallyfin yet.</Text>
}
