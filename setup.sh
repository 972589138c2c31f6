# Sourced by ./play and ./test: installs what a bare Debian lacks.
# Other systems name and place these files differently: there it only says what is needed, and the game looks for itself.
is_debian() { [ -f /etc/debian_version ]; }

# Arguments: packages, each with a file that proves it is there.
need() {
    is_debian || return 0
    missing=""
    while [ $# -gt 0 ]; do
        # shellcheck disable=SC2086
        ls $2 >/dev/null 2>&1 || missing="$missing $1"
        shift 2
    done
    [ -z "$missing" ] && return 0
    if [ "$(id -u)" = 0 ] && command -v apt-get >/dev/null; then
        echo "Installing$missing"
        apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
    else
        echo "Please install:$missing   (apt-get install$missing)" >&2
        exit 1
    fi
}

command -v dotnet >/dev/null || { echo "Please install the .NET 10 SDK." >&2; exit 1; }

# What root builds, nobody else can build again.
if [ -n "$(find out src tests -user 0 ! -writable -print 2>/dev/null | head -n 1)" ]; then
    echo "Vyr was started as root here, and files that it must write belong to root since. To get them back:" >&2
    echo "    sudo chown -R $(id -un) '$PWD'" >&2
    exit 1
fi

if ! is_debian && [ ! -d out/pack ]; then
    echo "This is not Debian, so nothing is installed for you. Vyr needs OpenGL 3.3, LuaJIT, LPeg for Lua 5.1, and the fonts Noto Sans,"
    echo "Noto Sans Thai and Droid Sans Fallback; on Linux also the X11 and ALSA libraries. Going on."
fi

lib='/usr/lib/*-linux-gnu'
need libluajit-5.1-2 "$lib/libluajit-5.1.so.2" \
    lua-lpeg "$lib/liblua5.1-lpeg.so.2" \
    fonts-noto-core /usr/share/fonts/truetype/noto/NotoSans-Regular.ttf \
    fonts-droid-fallback /usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf \
    libgl1 "$lib/libGL.so.1" \
    libgl1-mesa-dri "$lib/dri" \
    libx11-6 "$lib/libX11.so.6" \
    libxrandr2 "$lib/libXrandr.so.2" \
    libxcursor1 "$lib/libXcursor.so.1" \
    libxi6 "$lib/libXi.so.6" \
    libxss1 "$lib/libXss.so.1" \
    libasound2 "$lib/libasound.so.2"

# One build at a time. Programs that stay, such as the compiler's server, must not inherit the lock (9>&-).
wait_for_turn() {
    mkdir -p out
    exec 9>out/lock
    if command -v flock >/dev/null && ! flock -n 9; then
        echo "Another start is still building. Waiting for it."
        flock 9
    fi
}

# Lists of the files that the program and the content pack were made from, and of what the pack consists of. While all of these are as they
# were, ./play neither builds nor packs. Shaders and materials are part of the program, too.
code="src tests content/Shaders content/Materials Directory.Build.props Directory.Build.targets Directory.Packages.props global.json play"
packed=out/packed made=out/made
files() {
    folders=$1
    shift
    # shellcheck disable=SC2086
    find $folders \( -name bin -o -name obj \) -prune -o -type f "$@" -print | LC_ALL=C sort
}
