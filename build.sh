#!/usr/bin/env bash
# Installs the Debian packages that are missing and builds a preset: ./build.sh [PRESET] [TARGET...]
# The presets are release, debug, asan, tsan and clang (CMakePresets.json).
set -euo pipefail
cd "$(dirname "$0")"
preset=${1:-release}
[ $# -gt 0 ] && shift

.ci/install

# A folder that was set up by older presets, or before the project was moved or copied, is set up anew.
home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null || true)
if ! [ "$home" -ef . ] || ! cmp -s CMakePresets.json "build/$preset/CMakePresets.json"; then
    rm -f "build/$preset/CMakePresets.json"  # so that it is tried again when it fails
    cmake --fresh --preset "$preset"
    cp CMakePresets.json "build/$preset/"
fi
# A machine that is busy already gets no more work on top.
cmake --build --preset "$preset" ${*:+--target "$@"} -- -l "$(($(nproc) * 3 / 2))"
