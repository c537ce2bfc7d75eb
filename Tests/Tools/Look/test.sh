#!/usr/bin/env bash
# Tests the program $1: it answers wrong words with one line and code 2, and a moment is always the same picture.
set -eu
look=$1
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

refuses() {
    local code=0
    "$look" "$@" >"$folder/out" 2>"$folder/error" || code=$?
    if [ $code != 2 ] || [ "$(wc -l <"$folder/error")" != 1 ] || [ -s "$folder/out" ]; then
        echo "orvane-look $*: code $code, and it says:"
        cat "$folder/error"
        exit 1
    fi
}

refuses
refuses dance
refuses samples
refuses samples "$folder/a.png" b.png
refuses samples --loud "$folder/a.png"
refuses samples "$folder/missing/a.png"
refuses still nothing "$folder/a.png"

"$look" samples "$folder/a.png"
"$look" samples "$folder/b.png"
cmp "$folder/a.png" "$folder/b.png"
