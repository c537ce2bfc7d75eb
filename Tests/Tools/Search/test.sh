#!/usr/bin/env bash
# Tests the program $1: it prints the outline of what it finds, and says by its code whether there was anything.
set -eu
search=$1
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
mkdir -p "$folder/in/src"
printf 'one Word\r\nno\nword, word\n' >"$folder/in/src/a.txt"
printf 'word\n' >"$folder/in/left.log"
printf '*.log\n' >"$folder/in/.gitignore"

expect() {
    local expected=$1 code=0
    shift
    "$search" "$@" >"$folder/out" 2>"$folder/error" || code=$?
    if [ "$code: $(cat "$folder/out")" != "$expected" ]; then
        echo "brovik-search $*: code $code, and it says:"
        cat "$folder/out" "$folder/error"
        exit 1
    fi
}

expect $'0: src/\n  a.txt\n    1: one Word\n    3: word, word' word "$folder/in"
expect $'0: src/\n  a.txt\n    3: word, word\nleft.log\n  1: word' --all --case --regex '^w..d' "$folder/in"
expect '1: ' wor --word-end "$folder/in"
expect '2: ' --regex '(' "$folder/in"
expect '2: ' word "$folder/missing"
expect '2: ' word
