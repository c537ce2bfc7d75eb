#!/usr/bin/env bash
# Installs the build folder $1, and starts the program as its desktop entry says, with source and build out of reach.
set -eu
build=$1
source=$(readlink -f "$(dirname "$0")/../../..")
unshare --map-root-user --mount true || { echo "skipped: folders cannot be hidden here"; exit 77; }

folder=$(mktemp -d)
deck=
trap 'kill $deck 2>/dev/null || true; wait; rm -rf "$folder"' EXIT
cd "$folder"
prefix="$(pwd -P)/my programs"
cmake --install "$build" --prefix "my programs" --component Unspecified >/dev/null # spares the manifest of a real one
fail() { echo "$1"; exit 1; }

[ -z "$(find "$prefix" -type l)" ] || fail "links were installed"
diff -r --exclude .drawn "$build/share/orvane" "$prefix/share/orvane"
entry=$prefix/share/applications/orvane.desktop
[ -s "$prefix/share/icons/hicolor/48x48/apps/$(sed -n 's/^Icon=//p' "$entry").png" ] || fail "the icon is missing"

# With those for questions, the second slide plays clips. The program loads its decoder only when it has found one.
export HOME=$folder XDG_RUNTIME_DIR=$folder QT_QPA_PLATFORM=offscreen SPEECHD_ADDRESS=unix_socket:$folder/silence
unset XDG_CONFIG_HOME XDG_DATA_HOME XDG_CACHE_HOME FONTCONFIG_FILE
unshare --map-root-user --mount sh -ec "mount -t tmpfs none \"\$1\"; mount -t tmpfs none \"\$2\"
    exec $(sed -n 's/^Exec=//p' "$entry" | head -n 1) --presenter --backup --slide 1" sh "$build" "$source" &
deck=$!
for _ in $(seq 1200); do
    kill -0 $deck 2>/dev/null || fail "the program has ended by itself"
    if grep -qsF "$prefix/lib/orvane/orvane-ffmpeg.so" /proc/$deck/maps; then
        kill $deck
        wait $deck || fail "the program has not ended in good order"
        exit 0
    fi
    sleep 0.05
done
fail "no clip was played"
