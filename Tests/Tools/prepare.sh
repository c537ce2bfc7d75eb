#!/usr/bin/env bash
# Tests how missing packages get installed for different people. Stand-ins take the place of all that could do it.
set -eu
prepare=$(readlink -f "$(dirname "$0")/../../Tools/prepare.sh")
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cd "$folder"
printf '# a comment\nbash\n\nno-such-package\n' >packages.txt

mkdir tools
for tool in bash comm dpkg-query grep paste sed sh sort; do ln -s "$(command -v $tool)" tools; done
stand_in() { printf '#!/bin/sh\n%s\n' "$2" >"tools/$1" && chmod +x "tools/$1"; }
stand_in id 'echo $USER_ID'
stand_in apt-get 'echo "$*" >>done'
stand_in su 'sh -c "$3"'
installed=$'update -qq\ninstall -qy --no-install-recommends no-such-package'

# try USER_ID SUDO PLACE OUTCOME
try() {
    rm -f done tools/sudo
    case $2 in
        free) stand_in sudo '[ "$1" = -n ] || "$@"' ;;
        asks) stand_in sudo 'case $1 in -n) false ;; -v) true ;; *) "$@" ;; esac' ;;
        refuses) stand_in sudo false ;;
    esac
    local as_them="PATH='$PWD/tools' USER_ID=$1 bash -c" outcome=installs
    local start="$as_them \". '$prepare'; install_packages\""
    if [ "$3" = terminal ]; then SHELL=/bin/sh script -qec "$start" /dev/null; else sh -c "$start"; fi </dev/null >said 2>&1 || {
        outcome=prints
        [ -e done ] || PATH=$PWD/tools sh -c "$(tail -n 1 said | tr -d '\r')" || true # the line works as it stands
    }
    [ $outcome = "$4" ] && [ "$(cat done)" = "$installed" ] || { echo "wrong for: $*"; cat said; exit 1; }
}

try 0    none    pipe     installs
try 1000 free    pipe     installs
try 1000 asks    terminal installs
try 1000 asks    pipe     prints
try 1000 refuses terminal prints
try 1000 none    terminal installs
try 1000 none    pipe     prints
