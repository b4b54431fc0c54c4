/** A module built, with all it imports, into one expression that gives its exports. */
declare module '*?script' {
  const source: string
  export default source
}
