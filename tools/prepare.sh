# Shared by ./run and ./test: installs what a fresh Debian machine lacks, and builds.

play_packages="ca-certificates libssl3 libluajit-5.1-2 lua-lpeg lua-socket lua-cjson libegl1 libgl1 libgl1-mesa-dri libasound2 fonts-wqy-microhei"
test_packages="xvfb xauth xdotool"
game_folders="engine generator client practice tools"
ahead=true # compiles to the processor's code, which pays for all but a few tests

# Mesa's software renderer gives memory back to the system in each frame and takes it anew, which more than doubles the time of a frame.
export MALLOC_TRIM_THRESHOLD_=2000000000 MALLOC_MMAP_THRESHOLD_=2000000000
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1 # the SDK would need a library for languages

sdk=$(dotnet --list-sdks 2>/dev/null | tail -n 1) # the newest one: "10.0.401 [folder]"
sdk=${sdk%% *}

# Shows on a terminal how far something is, always on the same line; without words it clears the line.
progress() {
    [ ! -t 1 ] || printf '\r\033[K%s' "$*"
}

fail() {
    progress
    echo "$*" >&2
    exit 1
}

# Runs steps while no other start in this folder does. Neither the game nor anything that a step leaves behind keeps the lock.
alone() (
    if command -v flock >/dev/null && ! flock -n 9; then
        echo "Waiting for another start in this folder"
        flock 9
    fi
    [ -e build/packaged ] || echo "The first start takes a few minutes."
    for step; do
        $step 9>&-
    done
) 9<.

# With "tests", also what the tests with a real window need.
prepare_machine() {
    [[ $sdk == [1-9][0-9].* ]] || fail "The .NET 10 SDK is missing${sdk:+, there is only $sdk}: install it and start again."
    command -v dpkg-query >/dev/null || return 0 # not Debian: the program itself says what it misses
    local wanted=$play_packages missing=""
    [ "${1:-}" = tests ] && wanted="$wanted $test_packages"
    for package in $wanted; do
        [ -e "/usr/share/doc/$package" ] || [ -e "/usr/share/doc/${package}t64" ] || missing="$missing $package"
    done
    [ -n "$missing" ] || return 0
    local as_root=""
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || fail "These packages are missing:$missing. Install them as root: apt-get install$missing"
        as_root="sudo"
    fi
    echo "Installing$missing"
    install $missing 2>/dev/null || { $as_root apt-get update >/dev/null && install $missing; } ||
        fail "These packages could not be installed:$missing. Install them as root: apt-get install$missing"
}

# The sound library has another name from Debian 13 on.
install() {
    local packages=" $* " kind percent what
    ! apt-cache show libasound2t64 >/dev/null 2>&1 || packages=${packages/ libasound2 / libasound2t64 }
    while IFS=: read -r kind _ percent what; do
        [[ $kind != *status ]] || progress "${percent%.*} %: $what"
    done < <($as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends \
        -o DPkg::Lock::Timeout=300 -o APT::Status-Fd=1 $packages)
    progress
    wait $!
}

# What belongs to somebody else, as after a start as root, can be played but not built anew.
check_owner() {
    local foreign
    foreign=$(find "$PWD" -name .git -prune -o -type d ! -writable -print -quit 2>/dev/null) || true
    [ -z "$foreign" ] || fail "$foreign belongs to $(stat -c %U "$foreign"): start as that user, or copy the project into a folder of your own."
}

# Builds projects. No build server stays behind: it would hold a gigabyte while the game runs.
build() {
    check_owner
    echo "Building"
    local project line reasons folders=$game_folders compiler=build/ahead/for-sdk-$sdk
    local -A ready=()
    [[ $1 != *.slnx ]] || folders="*"
    local all=$(find $folders -maxdepth 1 -name "*.csproj" | wc -l)
    progress "0 of $all parts are ready"
    # the compiler that saves the game half of its start; all works without it
    ! $ahead || [ -e "$compiler" ] || ! dotnet restore engine/Engine.csproj -p:Configuration=Release -p:FetchAhead=true -nodeReuse:false >/dev/null 2>&1 ||
        { mkdir -p build/ahead && touch "$compiler"; }
    for project; do
        reasons=""
        while IFS= read -r line; do
            reasons+=$line$'\n'
            [[ $line == *" -> "* ]] || continue
            ready[${line%% -> *}]=yes
            progress "${#ready[@]} of $all parts are ready"
        done < <(dotnet build "$project" -c Release -v m --nologo -nodeReuse:false -p:UseSharedCompilation=false -p:Ahead=$ahead 2>&1)
        wait $! || fail "$(grep -E "error|warning" <<<"$reasons" | sort -u | grep . || echo "$reasons")"$'\n'"The program could not be built; the reasons stand above."
    done
    progress
    mkdir -p build
    ! $ahead || touch build/built
}

# Builds what the game needs, when a source is newer than the last build.
build_game() {
    if [ -e build/built ] && [ -e tools/bin/Release/net10.0/Tools.dll ] && [ -e practice/bin/Release/net10.0/Practice.dll ]; then
        [ -n "$(find Directory.Build.* $game_folders \( -name bin -o -name obj \) -prune -o -newer build/built -print -quit)" ] || return 0
    fi
    build tools/Tools.csproj practice/Practice.csproj
}

# Packs the content when a source or the packer is newer than the last packing.
pack() {
    if [ -e build/packed ] && [ build/packed -nt tools/bin/Release/net10.0/Tools.dll ]; then
        [ -n "$(find content -newer build/packed -print -quit)" ] || return 0
    fi
    check_owner
    echo "Packing the content"
    local result=0
    dotnet tools/bin/Release/net10.0/Tools.dll pack || result=$?
    case $result in
        0) touch build/packed ;;
        2) echo "The game runs all the same." ;; # the next start tells of the mistakes again
        *) fail "The content could not be packed; the reasons stand above." ;;
    esac
}

# Starts the practice server for the game that this script becomes, and sets the options that lead the game to it. It says itself why it
# cannot start.
start_practice() {
    local answer
    exec 3< <(exec dotnet practice/bin/Release/net10.0/Practice.dll --login 0 --gate 0 --common 0 --updates 0 --with $$ --game "$@")
    read -r answer <&3 || { wait $! || exit; exit 1; }
    exec 3<&-
    read -ra practice <<<"$answer"
}
