#!/usr/bin/env bash
# Builds the host that Documentation/BrovikKit.md shows, as part of a project that makes it hard (see Awkward.cmake), and
# runs a copy of it when the build is gone. With a folder $1, builds there and keeps it.
set -euo pipefail
here=$(readlink -f "$(dirname "$0")")
root=$here/../..
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
host=${1:-$folder/host}

listing() { awk -v start='```'"$1" '$0 == "```" { shows = 0 } shows; $0 == start { shows = 1 }' "$root/Documentation/BrovikKit.md"; }
mkdir -p "$host/tools"
listing cmake >"$host/CMakeLists.txt"
listing cpp >"$host/main.cpp"
ln -sfn "$(readlink -f "$root")" "$host/orvane"

# Its pkg-config knows nothing of FFmpeg.
cat >"$host/tools/pkg-config" <<'END'
#!/bin/sh
case "$*" in *libav* | *libsw*) exit 1 ;; esac
exec pkg-config "$@"
END
chmod +x "$host/tools/pkg-config"

cmake -S "$host" -B "$host/build" -G Ninja --log-level=WARNING --no-warn-unused-cli \
    -D CMAKE_PROJECT_Host_INCLUDE="$here/Awkward.cmake" -D PKG_CONFIG_EXECUTABLE="$host/tools/pkg-config"
cmake --build "$host/build" -- --quiet

cp "$host/build/host" "$folder/copy"
rm -rf "$folder/host"
HOME=$folder XDG_RUNTIME_DIR=$folder QT_QPA_PLATFORM=offscreen timeout 120 "$folder/copy"
echo "The host works."
