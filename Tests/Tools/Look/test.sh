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
refuses film cold-open "$folder/a.avi"
refuses film cold-open "$folder/a.gif" --fps 60
refuses film cold-open "$folder/missing/a.mp4"

# The pictures and clips that come with the program are found, and a film can be made of them.
mkdir "$folder/none"
for id in history cold-open; do
    film=(film $id --fps 1 --seconds 2 --size 320x180)
    "$look" "${film[@]}" "$folder/with.gif" 2>/dev/null
    "$look" "${film[@]}" "$folder/without.gif" --assets "$folder/none" 2>/dev/null
    if cmp -s "$folder/with.gif" "$folder/without.gif"; then
        echo "$id looks the same without the pictures"
        exit 1
    fi
done

"$look" samples "$folder/a.png"
"$look" samples "$folder/b.png"
cmp "$folder/a.png" "$folder/b.png"
