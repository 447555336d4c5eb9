# What ./play and ./test share: installs the missing Debian packages and builds the program.
# Every step looks first, so that a second run takes no time.

build=build/release

fail() {
    printf '%s\n' "$@" >&2
    exit 1
}

install_packages() {
    if ! dpkg-query -W dpkg >/dev/null 2>&1; then  # other systems may have it as a tool, but not as their own package
        [ -x $build/velkin-run ] || echo "This is neither Debian nor Ubuntu: tools/packages lists what you need to install"
        return 0
    fi
    local missing by_hand as_root=() log
    missing=$(missing_packages)
    [ -n "$missing" ] || return 0

    if [ $EUID != 0 ]; then
        by_hand="apt-get update && apt-get install $missing"
        command -v sudo >/dev/null ||
            fail "Packages are missing, and there is no sudo to install them. Run as root:" "$by_hand"
        sudo true || fail "Packages are missing, and sudo refused to install them. Run as root:" "$by_hand"
        as_root=(sudo)
    fi
    echo "Installing $missing"
    log=$(mktemp)
    # An update may fail for a source that none of these packages need: the installation decides. It waits while a PC
    # that was switched on a moment ago brings itself up to date, and removes nothing that is in the way.
    "${as_root[@]}" apt-get update >"$log" 2>&1 </dev/null
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive \
        apt-get -o DPkg::Lock::Timeout=600 install -y --no-remove --no-install-recommends $missing \
        >>"$log" 2>&1 </dev/null ||
        fail "$(grep '^E:' "$log" | head -n 3)" "The packages could not be installed. All that apt-get said is in $log."
    rm "$log"
}

missing_packages() {
    local -x LC_ALL=C  # sort and comm agree on one order
    comm -23 <(sed 's/ *#.*//; /^$/d' tools/packages | sort) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u) | paste -sd ' '
}

# Started with sudo, only the installation runs as root: what is built and saved belongs to the user.
return_to_user() {
    if [ $EUID = 0 ] && [ "${SUDO_UID:-0}" != 0 ] && [ "$(stat -c %u .)" = "$SUDO_UID" ]; then
        exec sudo -H -u "$SUDO_USER" XDG_RUNTIME_DIR="/run/user/$SUDO_UID" "$PWD/${0##*/}" "$@"
    fi
}

# Builds all, or only what is named. Leaves the compiler's messages in $build/build.log.
build_program() {
    local log=$build/build.log cache lock
    mkdir -p $build 2>/dev/null && [ -w $build ] || fail "You may not write to $PWD, where the program is built."
    case $PWD in
    *['";#$<>']*) fail "CMake cannot build in $PWD: give its folders names without \" ; # < > and \$" ;;
    esac
    # Where it may not write, as without a home, ccache would stop the build.
    if cache=$(ccache --get-config cache_dir 2>/dev/null) && ! { mkdir -p "$cache" && [ -w "$cache" ]; } 2>/dev/null; then
        export CCACHE_DISABLE=1
    fi
    # Two that build here at once would spoil each other's files.
    exec {lock}>$build/lock
    flock -n $lock || { echo "Somebody is building here already: waiting"; flock $lock; }
    if ! last_build_serves; then
        echo "Building; the first time takes some minutes"
        cmake --preset release --fresh >"$log" 2>&1 || fail "$(cat "$log")" \
            "The build could not be set up. It takes a system as new as Debian 12 or Ubuntu 24.04, and all that" \
            "tools/packages lists."
    fi
    # What was written shortly before the power went is empty now, and ninja would take it for whole.
    find $build/CMakeFiles $build/velkin-run -type f -size 0 -delete 2>/dev/null
    ninja -C $build "$@" 2>&1 | tee "$log" | show_progress
    [ "${PIPESTATUS[0]}" = 0 ] || fail "The build failed."
    exec {lock}>&-
}

# Whether ninja can go on from the last build. It would notice neither that the folder was moved or copied, as CMake
# notes full paths, nor that the system has other libraries now, as packages keep the old dates of their files.
last_build_serves() {
    [ -f $build/build.ninja ] && grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" $build/CMakeCache.txt &&
        grep -qxF "IMGUI_VERSION:INTERNAL=$(pkg-config --modversion imgui)" $build/CMakeCache.txt &&
        ! ldd $build/velkin-run 2>/dev/null | grep -q 'not found'
}

# Progress stays on one line of a terminal and is left out elsewhere; the compiler's messages always show.
show_progress() {
    local line
    while IFS= read -r line; do
        case $line in
        '['*/*']'*) [ ! -t 1 ] || printf '\r\033[K%.*s' "${COLUMNS:-80}" "$line" ;;
        'ninja: '* | '-- '*) ;;
        *) printf '%s\n' "$line" ;;
        esac
    done
    [ ! -t 1 ] || printf '\r\033[K'
}
