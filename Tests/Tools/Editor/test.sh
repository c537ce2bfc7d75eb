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

# A click on the minimap scrolls the text, and the viewport follows.
"$1" --do 'click 850,300' --do state | grep -Eq '"viewport":(\[1[23][0-9][.,].*\]),"visibleLines":\1'

# The tool applies the edits of the rows view, and takes them back. Rows that are made up cost nothing.
"$1" --rows "$folder/in.cpp" --do 'line 2' --do 'keys delete return end return' --do 'type caf' --do 'compose ´' \
    --do 'commit é' --do "text $folder/edited" --do "keys cmd+a cmd+x$(printf ' cmd+z%.0s' {1..8})" \
    --do "text $folder/undone"
printf 'int a;\r\n/* b */\r\ncafé\r\n' | cmp - "$folder/edited"
cmp "$folder/in.cpp" "$folder/undone"
"$1" --rows --do 'compose ´' # ends while a letter is being composed
"$1" --rows --lines 100000000 --do 'keys end' --do state | grep -q '"visibleLines":\[999999'

# Far down in a long comment the colours are right, whether it was opened by typing or is in the file.
{ echo; seq -f 'int a%g;' 9000; } >"$folder/code.txt"
mkdir "$folder/typed" "$folder/read"
cp "$folder/code.txt" "$folder/typed/a.cpp"
sed '1s|^|/*|' "$folder/code.txt" >"$folder/read/a.cpp"
look=(--size 400x200 --do 'line 5000' --do state --do)
"$1" "$folder/typed/a.cpp" "${look[@]}" "picture $folder/code.png" --do 'line 1' --do 'type /*' \
    "${look[@]:2}" "picture $folder/typed.png" >/dev/null
"$1" "$folder/read/a.cpp" "${look[@]}" "picture $folder/read.png" >/dev/null
cmp "$folder/typed.png" "$folder/read.png"
if cmp -s "$folder/code.png" "$folder/read.png"; then exit 1; fi

for step in dance 'fold 1' 'keys cmd+nothing' 'click 5' 'line 0'; do
    code=0
    "$1" --do "$step" 2>/dev/null || code=$?
    [ $code = 2 ] || { echo "\"$step\" gives code $code"; exit 1; }
done
