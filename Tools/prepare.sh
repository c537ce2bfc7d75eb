# Shared by ./run, ./test and .ci/run: installs missing packages and builds. Source it from the project's root.
set -euo pipefail

say() { printf '\033[1m%s\033[0m\n' "$*" >&2; }

# install_packages [PACKAGE …]: installs those that are missing, or says how to. By default those of packages.txt.
install_packages() {
    local wanted missing
    if [ $# = 0 ]; then wanted=$(grep -v '^#' packages.txt); else wanted=$(printf '%s\n' "$@"); fi
    missing=$(comm -23 <(sort -u <<<"$wanted" | sed '/^$/d') \
        <(dpkg-query -W -f='${db:Status-Abbrev}${Package}\n' $wanted 2>/dev/null | sed -n 's/^ii *//p' | sort -u))
    [ -n "$missing" ] || return 0
    missing=$(paste -sd ' ' <<<"$missing")
    say "These packages are missing: $missing"
    local line="apt-get update -qq; DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends $missing"
    if [ "$(id -u)" = 0 ]; then
        sh -c "$line" >&2
    elif may_sudo; then
        sudo sh -c "$line" >&2
    elif [ -t 0 ] && ! command -v sudo >/dev/null && say "Installing them takes root's password." && su - -c "$line" >&2; then
        return
    else
        say "Install them with this line, then start again:"
        if [ ! -t 0 ] && command -v sudo >/dev/null; then echo "sudo sh -c '$line'"; else echo "su - -c '$line'"; fi >&2
        exit 1
    fi
}

# On a terminal, sudo may ask for the password.
may_sudo() {
    command -v sudo >/dev/null && { sudo -n true 2>/dev/null || { [ -t 0 ] && sudo -v; }; }
}

# build PRESET [TARGET …]: configures build folder PRESET once, then builds.
build() {
    local preset=$1
    shift
    if [ ! -f "$preset/build.ninja" ]; then
        say "Preparing $preset/ (the first build takes some minutes)"
        local output
        output=$(cmake --preset "$preset" 2>&1) || { echo "$output" >&2; exit 1; }
    fi
    cmake --build "$preset" ${1:+--target "$@"} >&2
}
