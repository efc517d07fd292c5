#!/usr/bin/env bash
# Installs the Debian packages that are missing and builds a preset: ./build.sh [release|debug|asan|tsan] [TARGET...]
set -euo pipefail
cd "$(dirname "$0")"
preset=${1:-release}
[ $# -gt 0 ] && shift

mapfile -t packages < <(grep -v '^#' packages.txt)
installed=$'\n'$(dpkg-query -W -f '${Package} ${Status}\n' "${packages[@]}" 2>/dev/null || true)
missing=()
for package in "${packages[@]}"; do
    [[ $installed == *$'\n'"$package install ok installed"* ]] || missing+=("$package")
done
if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing: ${missing[*]}"
    as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -q
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "${missing[@]}"
fi

# A folder that was set up by older presets is set up anew.
if ! cmp -s CMakePresets.json "build/$preset/CMakePresets.json"; then
    cmake --preset "$preset"
    cp CMakePresets.json "build/$preset/"
fi
# What ./play compiled in spite of a warning doesn't pass for checked.
if [ -z "${TOLERATED:-}" ] && [ -f "build/$preset/tolerated" ]; then
    xargs -d '\n' rm -f "build/$preset/tolerated" <"build/$preset/tolerated"
fi
# A machine that is busy already gets no more work on top.
cmake --build --preset "$preset" ${*:+--target "$@"} -- -l "$(($(nproc) * 3 / 2))"
