// Ends a command where Node.js is too old for the packages: `npm` would leave some of them out without a word. An old
// one has to be able to read this.
const { engines } = require('../package.json')

const { node } = process.versions
if (!suits(node, engines.node)) {
  const newest = engines.node.split('>=')[1]
  console.error(`Tallyfin needs Node.js ${newest} or newer, and this is ${node}.`)
  process.exit(1)
}

/** Whether a version is in a range like "^20.19 || >=22.12". */
function suits(version, range) {
  return range.split('||').some((part) => {
    const [, sign, least] = /(\^|>=)\s*([\d.]+)/.exec(part)
    const isNewEnough = version.localeCompare(least, 'en', { numeric: true }) >= 0
    return isNewEnough && (sign === '>=' || version.split('.')[0] === least.split('.')[0])
  })
}

module.exports = { suits }
