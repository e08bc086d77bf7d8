# What play and test need beside the .NET SDK. Sourced by both; installs what is missing where it may,
# otherwise says exactly what to install.

missing=()

# needs COMMAND PACKAGE...
needs_command() {
    command -v "$1" >/dev/null 2>&1 || missing+=("${@:2}")
}

# needs_library FILE PACKAGE: only Linux has to be asked; the other systems bring theirs.
needs_library() {
    [ "$(uname)" = Linux ] || return 0
    # No pipe: a reader that stops at its first find would make the writer fail.
    [[ "$(/sbin/ldconfig -p 2>/dev/null)" == *"$1"* ]] || missing+=("$2")
}

install_missing() {
    [ ${#missing[@]} -eq 0 ] && return
    local as_root=()
    [ "$(id -u)" -eq 0 ] || as_root=(sudo -n)
    if command -v apt-get >/dev/null 2>&1 && "${as_root[@]}" true 2>/dev/null; then
        echo "Installing ${missing[*]} ..."
        if "${as_root[@]}" apt-get update -qq >/dev/null &&
            DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null; then
            missing=()
            return
        fi
    fi
    if command -v apt-get >/dev/null 2>&1; then
        echo "Please run this, and start again: sudo apt-get install --no-install-recommends ${missing[*]}" >&2
    else
        echo "Please install these packages (Debian's names) and start again: ${missing[*]}" >&2
    fi
    exit 1
}

# wants_browser: only a test needs one, which is skipped where none can be had.
wants_browser() {
    local name
    for name in google-chrome google-chrome-stable microsoft-edge chromium chromium-browser; do
        command -v "$name" >/dev/null 2>&1 && return
    done
    [ "$(uname)" = Linux ] || return 0
    missing=(chromium)
    (install_missing) || echo "Without it, pages inside the game are not tested." >&2
    missing=()
}

# Many have only a runtime, or an older SDK, neither of which builds the game.
if [[ $'\n'"$(dotnet --list-sdks 2>/dev/null)" != *$'\n'[1-9][0-9]* ]]; then
    echo "Please install the .NET SDK 10 or newer first: it builds the game. https://dotnet.microsoft.com says how." >&2
    exit 1
fi
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# What was built finds .NET by itself only in the usual folder, not where its install script, Snap or Homebrew put it.
if [ -z "${DOTNET_ROOT:-}" ]; then
    DOTNET_ROOT="$(dotnet --list-runtimes | sed -n 's|^Microsoft\.NETCore\.App .*\[\(.*\)/shared/.*|\1|p' | tail -n 1)"
    export DOTNET_ROOT
fi

# The pictures and fonts come as npm packages.
needs_command node nodejs
needs_command npm npm

# The window draws with OpenGL and speaks to the X server.
needs_library libGL.so.1 libgl1
needs_library libX11.so.6 libx11-6
needs_library libXext.so.6 libxext6
needs_library libXcursor.so.1 libxcursor1
needs_library libXi.so.6 libxi6
needs_library libXrandr.so.2 libxrandr2
