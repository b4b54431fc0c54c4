#!/bin/sh
# The program that people start, where Node.js and the system's Chromium stand in for the runtime.
here=$(dirname "$(readlink -f "$0")")
exec "$here/node" "$here/resources/app" "$@"
