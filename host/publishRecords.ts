import { app } from './app'
import { answer } from './desktop/Desktop'
import { platform } from './platform'
import { followRecords, records } from './records'

/** The name of the display's own property that says what `records.text()` says, for programs that look on. */
const propertyName = '_TALLYFIN_RECORDS'

export async function publishRecords(): Promise<void> {
  await app.whenReady()
  const { X, root, atoms } = platform().desktop
  const property = await answer<number>((reply) => X.InternAtom(false, propertyName, reply))
  const publish = (text: string) =>
    X.ChangeProperty(0, root, property, atoms.UTF8_STRING, 8, Buffer.from(text))
  followRecords(publish)
  publish(records.text())
}
