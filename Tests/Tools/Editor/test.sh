#!/usr/bin/env bash
# Tests the program $1: steps edit and draw without a screen, undo gives the file back, and a bad step is refused.
set -eu
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

printf 'int a;\r\n/* b */\r\n' >"$folder/in.cpp"
"$1" "$folder/in.cpp" --do 'line 2' --do 'keys end return' --do 'type caf' --do 'compose ´' --do 'commit é' \
    --do "text $folder/edited" --do "picture $folder/editor.png" --do state \
    --do 'keys cmd+a delete cmd+z cmd+z' --do "text $folder/undone" >"$folder/state"
printf 'int a;\r\n/* b */\r\ncafé\r\n' | cmp - "$folder/edited"
cmp "$folder/in.cpp" "$folder/undone"
grep -q '"selection":\[21,0\]' "$folder/state"
[ "$(head -c 4 "$folder/editor.png" | tail -c 3)" = PNG ]

# The caret steps over a fold, and the fold follows an edit above it.
"$1" --do 'line 4' --do 'fold 3' --do 'keys right' --do state --do 'keys cmd+home return' --do state >"$folder/state"
head -n 1 "$folder/state" | grep -q '"folds":\[\[3,11\]\],"selection":\[303,0\]'
tail -n 1 "$folder/state" | grep -q '"folds":\[\[4,12\]\]'

for step in dance 'fold 1' 'keys cmd+nothing' 'click 5' 'line 0'; do
    code=0
    "$1" --do "$step" 2>/dev/null || code=$?
    [ $code = 2 ] || { echo "\"$step\" gives code $code"; exit 1; }
done
