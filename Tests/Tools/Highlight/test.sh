#!/usr/bin/env bash
# Tests the program $1: it counts what is in a file, and goes on after one that it cannot read.
set -eu
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

printf 'if 1:\r\n    pass\n' >"$folder/a.py"
cp "$1" "$folder/copy" # it has its languages wherever it lies
code=0
"$folder/copy" "$folder/missing.c" "$folder/a.py" >"$folder/out" 2>"$folder/error" || code=$?
if [ $code != 1 ] || ! grep -q 'missing.c' "$folder/error" || ! grep -q 'a.py (Python): 3 lines, 3 runs, ' "$folder/out"; then
    echo "code $code, and it says:"
    cat "$folder/out" "$folder/error"
    exit 1
fi
