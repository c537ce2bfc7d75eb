#!/usr/bin/env bash
# Gives a little of the talk with the program $1, as a speaker does: real keys, clicks and turns of the wheel, on a
# display of its own. The notes typed on the way are files named after their slides, and so tell which one was showing.
set -eu
program=$1
for tool in Xvfb xdotool; do
    command -v $tool >/dev/null || { echo "skipped: $tool is not installed"; exit 77; }
done

folder=$(mktemp -d)
notes="$folder/my notes"
export HOME=$folder XDG_RUNTIME_DIR=$folder SPEECHD_ADDRESS=unix_socket:$folder/silence
unset XDG_CONFIG_HOME XDG_DATA_HOME XDG_CACHE_HOME WAYLAND_DISPLAY QT_QPA_PLATFORM
coproc server { exec Xvfb -displayfd 1 -screen 0 1280x800x24 -nolisten tcp -fbdir "$folder" 2>/dev/null; }
host=$server_PID
deck=
trap 'kill $deck $host 2>/dev/null; wait; rm -rf "$folder"' EXIT
read -r display <&"${server[0]}"
export DISPLAY=:$display

# await WHAT COMMAND …: until the command succeeds.
await() {
    local what=$1
    shift
    for _ in $(seq 1200); do
        if "$@"; then return; fi
        sleep 0.05
    done
    echo "waited in vain until $what"
    exit 1
}
# What a part of the screen shows: rows FIRST to LAST, by default all.
picture() { tail -c +$((3233 + 5120 * ${1:-0})) "$folder/Xvfb_screen0" | head -c $((5120 * (${2:-800} - ${1:-0}))) | cksum; }
rests() { local before; before=$(picture "$@"); sleep 0.3; [ "$before" = "$(picture "$@")" ]; }
# turns COMMAND …: waits until the command has changed the top rows, where the sheet of notes names its slide.
turns() {
    await "all stands still" rests 20 60
    local before
    before=$(picture 20 60)
    "$@"
    await "this has turned the page: $*" eval '[ "$before" != "$(picture 20 60)" ]'
}
has_note() { [ "$(cat "$notes"/"$1"-*.txt 2>/dev/null)" = "$2" ]; }
has_ended() { ! kill -0 "$deck" 2>/dev/null; }

start() {
    "$program" --presenter --no-remote --notes "$notes" --slide "$1" &
    deck=$!
    xdotool search --sync --onlyvisible --name "Orvane, presenter" >/dev/null
    await "the slide is there" rests
}

code=0
said=$(env -u DISPLAY "$program" 2>&1) || code=$?
[[ $code = 1 && $said = "Orvane needs a display"* ]] || { echo "without a display, code $code: $said"; exit 1; }

start 2
xdotool mousemove 300 200
xdotool click 3 # back to the second slide
xdotool key Left # to the first
xdotool click 1 # and on again
turns xdotool key n
xdotool type "Smile."
await "the note is saved" has_note 02 "Smile."
xdotool click --repeat 2 1 # through its steps
turns xdotool click 1
xdotool type "Breathe."
xdotool key ctrl+q # before it is saved by itself
await "the program has ended" has_ended
wait "$deck"
has_note 03 "Breathe." || { echo "the last note is lost"; exit 1; }

start 1
turns xdotool key t
turns xdotool key Escape
for _ in $(seq 10); do xdotool key ctrl+plus; done
await "the notes stand still" rests
before=$(picture)
xdotool mousemove 1000 300 click 5
await "the wheel has moved the notes" eval '[ "$before" != "$(picture)" ]'
turns xdotool key n
xdotool type " Slowly."
kill "$deck"
await "the program has ended" has_ended
has_note 02 "Smile. Slowly." || { echo "the note was not there, or the last words are lost"; exit 1; }
