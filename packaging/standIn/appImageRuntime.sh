#!/bin/sh
# The head of an AppImage that unpacks what follows in place of mounting it.
APPIMAGE=$(readlink -f "$0")
folder=$(mktemp -d)
APPDIR=$folder/mounted
unsquashfs -quiet -no-progress -offset 4096 -dest "$APPDIR" "$APPIMAGE" >/dev/null || exit 1
export APPIMAGE APPDIR
"$APPDIR/AppRun" "$@"
code=$?
rm -rf "$folder"
exit $code
