#!/usr/bin/env bash
# Shows the talk with the program $1 on desktops that answer late or change their scale. Further arguments pick trials.
# Needs the packages that .ci/run installs for it.
set -eu
program=$(readlink -f "$1")
shift
trials=${*:-late_frame drop_of_scale late_manager}
unset XDG_CONFIG_HOME XDG_DATA_HOME XDG_CACHE_HOME XDG_CURRENT_DESKTOP DISPLAY WAYLAND_DISPLAY "${!QT_@}"
export DBUS_SESSION_BUS_ADDRESS=disabled: LC_ALL=C.UTF-8

# within SECONDS COMMAND …: until the command succeeds.
within() {
    local end=$((SECONDS + $1))
    shift
    until "$@"; do
        [ $SECONDS -lt $end ] || return 1
        sleep 0.05
    done
}
# await WHAT COMMAND …
await() {
    within 120 "${@:2}" && return
    echo "waited in vain until $1"
    tail -n 10 ./*.log
    exit 1
}
# What asks a desktop would wait for ever for one that is stuck.
ask() { timeout 120 "$@"; }

# start LOG COMMAND …: it runs until the trial ends.
start() {
    "${@:2}" </dev/null >"$1.log" 2>&1 &
    started="$! $started"
}
clean_up() {
    for process in $started; do
        kill "$process" && kill -CONT "$process" || true
        within 10 eval '! kill -0 $process' || kill -KILL "$process" || true
    done 2>/dev/null
    rm -rf "$folder"
}

# start_compositor SCALE. Sway refuses to run as root; the program stays with us, for others may not reach its folder.
start_compositor() {
    local as_user=()
    mkdir -m 700 sway
    printf '%s\n' "xwayland disable" "swaybg_command -" "output * resolution 1920x1080 scale $1" >sway/config
    if [ "$(id -u)" = 0 ]; then
        chmod 711 .
        chown -R 65534 sway
        as_user=(setpriv --reuid=65534 --regid=65534 --clear-groups)
    fi
    export SWAYSOCK=$folder/sway/commands
    start sway "${as_user[@]}" env -i PATH=/usr/bin HOME="$folder/sway" XDG_RUNTIME_DIR="$folder/sway" \
        SWAYSOCK="$SWAYSOCK" WLR_BACKENDS=headless WLR_RENDERER=pixman sway --config sway/config
    compositor=$!
    await "the compositor answers" eval 'ask swaymsg --type get_version &>/dev/null'
    WAYLAND_DISPLAY=$(find "$folder/sway" -type s -name 'wayland-*')
    export WAYLAND_DISPLAY QT_QPA_PLATFORM=wayland
}
picture() { ask grim -t ppm -; }
has_changed() { [ "$(picture | cksum)" != "$1" ]; }
# More often than frames that were already on their way can explain.
keeps_moving() { for _ in $(seq 8); do await "$1" has_changed "$(picture | cksum)"; done; }
has_white_corner() { [ "$(picture | tail -c 1 | od -An -tu1)" -gt 200 ]; }
has_stopped_waiting() { grep -E "handleUpdate|frame callback in time" orvane.log | tail -n 1 | grep -q "in time"; }

late_frame() {
    start_compositor 1
    QT_LOGGING_RULES=qt.qpa.wayland.backingstore.debug=true start orvane "$program" --slide 19 # moves for ever
    keeps_moving "the slide moves"
    kill -STOP "$compositor"
    within 30 has_stopped_waiting || true # should Qt not say so, the frame is late enough by then
    kill -CONT "$compositor"
    keeps_moving "the slide moves on after a late frame"
}

drop_of_scale() {
    start_compositor 2
    start orvane "$program" --slide 9 # is white
    await "the slide fills the screen" has_white_corner
    ask swaymsg --quiet output '*' scale 1
    await "the slide fills the screen at the new scale" has_white_corner
}

has_focus() { window=$(ask xdotool getactivewindow 2>/dev/null); }
has_property() { ask xprop -id "$window" "$1" | grep -q "$2"; }
size() { ask xdotool getwindowgeometry "$window" | sed -n 's/ *Geometry: //p'; }
has_size() { [ "$(size)" = "$1" ]; }
# The manager does what it is asked in order, so it has done all else once it has made one more desktop.
let_manager_catch_up() {
    local count=$(($(ask xdotool get_num_desktops) + 1))
    ask xdotool set_num_desktops $count
    await "the manager has caught up" eval '[ "$(ask xdotool get_num_desktops)" = $count ]'
}

late_manager() {
    start server Xvfb -displayfd 3 -screen 0 1280x800x24 -nolisten tcp -noreset -r 3>display # -r: keys do not repeat
    await "the display is there" grep -q . display
    export DISPLAY=:$(cat display) QT_QPA_PLATFORM=xcb
    start openbox openbox --sm-disable --startup "touch $folder/managed"
    local manager=$! window before
    await "the manager is there" test -e managed
    start orvane "$program" --windowed
    await "the window has the focus" has_focus
    let_manager_catch_up
    before=$(size)

    kill -STOP $manager
    ask xdotool key F11
    within 30 has_property WM_NORMAL_HINTS "specified size: 1280 by 800" || true # the program has helped itself
    kill -CONT $manager
    let_manager_catch_up
    await "the window is full screen" has_property _NET_WM_STATE FULLSCREEN
    await "the window fills the screen" has_size 1280x800
    ask xdotool key F11
    await "the window has its old size" has_size "$before"
}

for trial in $trials; do
    (
        folder=$(mktemp -d -p /tmp) # where the compositor's user can reach it
        started=
        trap clean_up EXIT
        cd "$folder"
        export HOME=$folder XDG_RUNTIME_DIR=$folder
        $trial
    )
    echo "The talk holds: ${trial//_/ }."
done
