# Shared by ./run and ./test: installs missing packages and builds. Source it from the project's root.
set -euo pipefail

say() { printf '\033[1m%s\033[0m\n' "$*" >&2; }

# Installs the packages of packages.txt that are missing, or says how to.
install_packages() {
    local wanted missing
    wanted=$(grep -v '^#' packages.txt)
    missing=$(comm -23 <(sort -u <<<"$wanted" | sed '/^$/d') \
        <(dpkg-query -W -f='${db:Status-Abbrev}${Package}\n' $wanted 2>/dev/null | sed -n 's/^ii *//p' | sort -u))
    [ -n "$missing" ] || return 0
    missing=$(tr '\n' ' ' <<<"$missing")
    local as_root=()
    if [ "$(id -u)" != 0 ]; then
        if ! sudo -n true 2>/dev/null; then
            say "Some packages are missing. Install them with this line, then start again:"
            local line="apt-get install --yes --no-install-recommends ${missing% }"
            if command -v sudo >/dev/null; then echo "sudo $line"; else echo "su - -c '$line'"; fi >&2
            exit 1
        fi
        as_root=(sudo -n)
    fi
    say "Installing packages: $missing"
    "${as_root[@]}" apt-get update -qq
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install --yes --no-install-recommends -q $missing >&2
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
