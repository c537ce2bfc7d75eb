#!/usr/bin/env bash
# Tests the program $1: it draws itself without a screen, and says so when it cannot write.
set -eu
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

"$1" --picture "$folder/gallery.png"
[ "$(head -c 4 "$folder/gallery.png" | tail -c 3)" = PNG ]

"$1" --page studio --dark --right-to-left --picture "$folder/studio.png"
mkdir "$folder/texts"
echo 'a needle' >"$folder/texts/hay.txt"
for text in needle nothing; do
    "$1" --page tree --search $text "$folder/texts" --picture "$folder/$text.png"
done
if cmp -s "$folder/needle.png" "$folder/nothing.png"; then
    echo "the tree does not show what was found"
    exit 1
fi

code=0
"$1" --picture "$folder/missing/gallery.png" 2>"$folder/error" || code=$?
if [ $code != 1 ] || ! grep -q 'cannot write' "$folder/error"; then
    echo "code $code, and it says:"
    cat "$folder/error"
    exit 1
fi
